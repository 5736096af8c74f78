/*
 * Stores the way back of a board as differences between neighbouring snapshots, and gets the
 * snapshots back by laying those differences over an empty board in the order of the moves. A row
 * only makes sense on top of all the rows before it, so writing replaces everything from a given
 * move on, and reading gives either the whole history or an empty one.
 */
#include "puzzle/save/saved_history.h"

#include "core/storage/object_reader.h"
#include "core/storage/object_writer.h"
#include "core/storage/storage_errors.h"
#include "engine/base/log.h"

namespace puzzle {
namespace {

// A row holds the selected cell, and three numbers for every cell that is another than in the row
// before: its index, its digit and its notes. The first row goes by an empty board.
using Changes = std::vector<int>;

BoardSnapshot EmptyBoard(std::size_t cellCount) {
  return {std::vector(cellCount, 0), std::vector(cellCount, 0)};
}

// With cell 4 alone changed, to digit 7 without notes, and (4, 0) selected, this gives {4, 0, 4,
// 7, 0}. Both boards need the same number of cells.
Changes Compare(const BoardSnapshot& before, const BoardSnapshot& board) {
  Changes changes{board.SelectedCellPosition.x, board.SelectedCellPosition.y};
  for (std::size_t i = 0; i < board.Cells.size(); ++i)
    if (board.Cells[i] != before.Cells[i] || board.Edits[i] != before.Edits[i])
      changes.insert(changes.end(), {static_cast<int>(i), board.Cells[i], board.Edits[i]});
  return changes;
}

void Apply(const Changes& changes, BoardSnapshot& board) {
  // Two numbers for the selection and three for each cell leave a remainder of 2. An empty row
  // leaves 0, so it is refused before its first numbers are read.
  if (changes.size() % 3 != 2) throw core::SerializationError("A move lacks a number");
  board.SelectedCellPosition = {changes[0], changes[1]};
  for (std::size_t i = 2; i < changes.size(); i += 3) {
    // The index comes from the stored row, and at() throws when the board has no such cell.
    board.Cells.at(changes[i]) = changes[i + 1];
    board.Edits.at(changes[i]) = changes[i + 2];
  }
}

}  // namespace

void WriteHistory(DbConnection& db, const SavedBoard& board,
                  const engine::Stack<BoardSnapshot>& history, std::size_t known) {
  // This goes before the inserts, as undone moves may have left rows under the same numbers.
  db.Execute("DELETE FROM saved_history WHERE game_type = ? AND board = ? AND move >= ?",
             board.Type, board.Number, known);
  for (std::size_t move = known; move < history.size(); ++move) {
    const BoardSnapshot& now = history[move];
    const Changes changes =
        Compare(move > 0 ? history[move - 1] : EmptyBoard(now.Cells.size()), now);
    db.Execute("INSERT INTO saved_history(game_type, board, move, changes) VALUES(?, ?, ?, ?)",
               board.Type, board.Number, move, core::WriteObject(changes));
  }
}

engine::Stack<BoardSnapshot> ReadHistory(DbConnection& db, const SavedBoard& board,
                                         std::size_t cellCount) {
  engine::Stack<BoardSnapshot> history;
  const auto read = [&] {
    BoardSnapshot now = EmptyBoard(cellCount);
    DbRows rows = db.Select(
        "SELECT move, changes FROM saved_history WHERE game_type = ? AND board = ? ORDER BY move",
        board.Type, board.Number);
    while (rows.Next()) {
      // Rows numbered 0, 1, 3 stop at the 3: its changes were taken against move 2 and would give
      // a wrong board on top of move 1.
      if (rows.Integer(0) != std::ssize(history))
        throw core::SerializationError("A move is missing");
      Apply(core::ReadObject<Changes>(rows.Blob(1)), now);
      history.push_back(now);
    }
  };
  // The boards read before the failure are dropped too.
  if (!engine::Guard("the way back of a saved board", read)) history.clear();
  return history;
}

}  // namespace puzzle
