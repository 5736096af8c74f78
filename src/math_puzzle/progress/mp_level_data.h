#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/fields.h"
#include "math_puzzle/generator/math_puzzle_generator.h"

namespace math_puzzle {

// A level, and how far the player is in it.
struct MpLevelData {
  enum MpFlags : std::uint8_t { Tutorial = 1 };

  int Num = 0;            // its place in the order of levels; -1: the first one, before them
  std::string Code = {};  // it is made from this
  std::string CustomLevelCode = {};  // or it is this one: its cells, its clues, and its size
  std::uint8_t Flags = 0;
  std::vector<std::int16_t> SavedData = {};  // see MathBoard

  bool IsTutorial() const { return Flags & Tutorial; }
  // The player has had it before him.
  bool HasChanges() const { return SavedData.size() > 1; }
  // Nothing where it can't be read, or can't be made.
  std::optional<MpField> Field() const;

  using Described =
      engine::Fields<&MpLevelData::Num, &MpLevelData::Code, &MpLevelData::CustomLevelCode,
                     &MpLevelData::Flags, &MpLevelData::SavedData>;
};

}  // namespace math_puzzle
