#pragma once
#include "engine/base/flags.h"
#include "engine/base/type_info.h"

// The words that the whole puzzle shares. Members are stored and sent by number and by name.
namespace puzzle {

// The rules of a level.
enum class GameMode { Classic, Killer, Jigsaw, MoreLess, Kakuro, EvenOdd, MathPuzzle };

// The programme that a level belongs to.
enum class GameType { Default, LiveOps, DailyChallenge, SecretLevel, MathPuzzle };

// Evil came last, so it is not 4.
enum class LevelDifficulty { Undefined = -1, Easy, Medium, Hard, Expert, Fast, Giant, Evil };

// What a cell shows.
enum class CellState {
  Empty,
  Error,     // a digit that is judged wrong
  Ok,        // a digit that is not
  Constant,  // what the player can't change: givens, hints, autocompleted digits
};

// Why the level's clock stands still.
enum class TimerFreezeFactors {
  None = 0,
  GameWindowNotOnTop = 1,
  AdsShown = 2,
  ApplicationPaused = 4,
  ApplicationNotFocused = 8,
};

enum class BoardState { None = 0, AutocompleteAnimation = 1 };

using engine::HasFlagFast, engine::With, engine::Without;

// The place of a cell: x counts columns, y rows, both from the upper left. Arrays hold the cells
// row by row: index = x + y * width.
struct GridPoint {
  int x = 0;
  int y = 0;
  bool operator==(const GridPoint&) const = default;
  using Described = engine::Fields<&GridPoint::x, &GridPoint::y>;
};

// One change of the board, handed to every listener.
class CellChangedMeta {
 public:
  enum class EventType {
    None = 0,
    Undone = 1,
    Hint = 2,
    NonetComplete = 4,
    HLineComplete = 8,
    VLineComplete = 16,
    AllComplete = 32,
    CageComplete = 64,
    Update = 128,  // only to be drawn again: nothing is saved, scored or counted for it
    Autocomplete = 256,
  };

  CellChangedMeta(GridPoint cellPosition, EventType type, GridPoint nonetStart = {},
                  GridPoint nonetEnd = {})
      : Type(type), CellPosition(cellPosition), nonetStart(nonetStart), nonetEnd(nonetEnd) {}

  EventType Type;
  const GridPoint CellPosition;
  const GridPoint nonetStart;  // the cell's box, the end exclusive; zeros where there is none
  const GridPoint nonetEnd;

  void ChangeType(EventType type) { Type = type; }
  bool Has(EventType flag) const { return HasFlagFast(Type, flag); }
};

}  // namespace puzzle
