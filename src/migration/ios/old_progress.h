#pragma once
#include <array>
#include <filesystem>
#include <memory>
#include <optional>

#include "engine/base/files.h"
#include "puzzle/model/level_data.h"

namespace migration {

struct CellDataDTO {
  int Number = 0;           // 0: empty
  bool IsConstant = false;  // it is given, or a hint has revealed it
  int Notes = 0;            // bit d is note d
};

// A classic board of the earlier iOS edition: a file of its own, without its puzzle.
struct GameProgressDTO {
  static constexpr std::size_t SizeOf = 915;

  static constexpr int TimeUnit = 10'000;  // parts of a second

  std::int64_t Time = 0;              // played, in such parts
  std::array<CellDataDTO, 81> Cells;  // row by row

  // The file of the ordinary level, or of a day's.
  static std::filesystem::path GetProgressPath(const std::filesystem::path& folder,
                                               std::optional<engine::DateTime> day = {});
  static std::optional<GameProgressDTO> Read(const std::filesystem::path& file);
  // Nothing when it is not as long as such a file, or no board.
  static std::optional<GameProgressDTO> FromBytes(const engine::Bytes& bytes);

  // Whether it is a board of this level: another one may have the same number.
  bool IsOf(const puzzle::LevelConfig& level) const;
  // What can't be changed is locked: the puzzle, once it is found, tells what is given of it.
  std::unique_ptr<puzzle::LevelData> ToLevelData() const;
  int TotalNotes() const;
};

}  // namespace migration
