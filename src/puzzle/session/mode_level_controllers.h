/*
 * Gives each mode a controller type of its own on top of LevelControllerBase. Four of them add no
 * behaviour; the Kakuro and classic ones hook into InitializeInternal. Each type is handed to
 * engine::Know by a variable next to it.
 */
#pragma once
#include "puzzle/session/level_controller.h"

namespace puzzle {

// One for the gameplay scene of each mode.

class KillerLevelController : public LevelControllerBase {
 public:
  using Described = engine::Extends<LevelControllerBase>;
};
// The variable exists for its initializer, which runs the call during static initialization;
// inline keeps it a single one however many sources include the header.
inline const bool KillerLevelControllerKnown = engine::Know<KillerLevelController>();

class JigsawLevelController : public LevelControllerBase {
 public:
  using Described = engine::Extends<LevelControllerBase>;
};
inline const bool JigsawLevelControllerKnown = engine::Know<JigsawLevelController>();

class MoreLessLevelController : public LevelControllerBase {
 public:
  using Described = engine::Extends<LevelControllerBase>;
};
inline const bool MoreLessLevelControllerKnown = engine::Know<MoreLessLevelController>();

class EvenOddLevelController : public LevelControllerBase {
 public:
  using Described = engine::Extends<LevelControllerBase>;
};
inline const bool EvenOddLevelControllerKnown = engine::Know<EvenOddLevelController>();

// Throws std::bad_cast for a board with other rules.
class KakuroLevelController : public LevelControllerBase {
 protected:
  void InitializeInternal() override;

 public:
  using Described = engine::Extends<LevelControllerBase>;
};
inline const bool KakuroLevelControllerKnown = engine::Know<KakuroLevelController>();

// Classic boards finish what is obvious by themselves.
class ClassicLevelController : public LevelControllerBase {
 protected:
  // Hands the board to the autocomplete manager, with the saved version if the save has the same
  // level id.
  void InitializeInternal() override;

 public:
  using Described = engine::Extends<LevelControllerBase>;
};
inline const bool ClassicLevelControllerKnown = engine::Know<ClassicLevelController>();

}  // namespace puzzle
