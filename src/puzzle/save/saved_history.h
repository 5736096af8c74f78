#pragma once
#include "puzzle/model/level_data.h"
#include "puzzle/save/db_connection.h"

namespace puzzle {

// A saved board, by the kind of its level and its number among those.
struct SavedBoard {
  GameType Type = GameType::Default;
  std::int64_t Number = 0;
  bool operator==(const SavedBoard&) const = default;
};

// The way back of saved boards, a row for every move.

// Adds the moves behind the first `known` ones, which are stored already, and drops what was
// undone.
void WriteHistory(DbConnection& db, const SavedBoard& board,
                  const engine::Stack<BoardSnapshot>& history, std::size_t known);

// All of it for a board with so many cells. A damaged one is logged and counts as none: better no
// way back than no board.
engine::Stack<BoardSnapshot> ReadHistory(DbConnection& db, const SavedBoard& board,
                                         std::size_t cellCount);

}  // namespace puzzle
