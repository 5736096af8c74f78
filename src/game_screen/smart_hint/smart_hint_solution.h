#pragma once
#include <vector>

#include "puzzle/contract/puzzle_types.h"

namespace game_screen {

// Ways to find the next step. Their names stand in the keys of texts, and are sent.
enum class HintSolution {
  last_free_cell,
  last_remaining_cell,
  last_possible_number,
  incorrect_numbers,
  notes,
  obvious_singles,
  obvious_pairs,
  obvious_triples,
  hidden_singles,
  hidden_pairs,
  pointing_pairs,
  free_cell,
  NONE,
};

// A part of the board.
enum class ZoneType { NONE, CELL, BOX, ROW, COL, ALL };

// The notes that a cell is to have. Sets of digits have bit d for digit d.
struct CellEdits {
  int Cell = 0;  // its index
  int Edits = 0;
};

// A step that was found. Which lists it fills depends on the way it was found.
struct SmartHintSolution {
  HintSolution Type = HintSolution::NONE;
  ZoneType Zone = ZoneType::NONE;  // where it was found
  // The digit; for pairs and triples, but not for a pointing pair, the set of theirs.
  int Num = 0;
  puzzle::GridPoint Cell;  // where the digit belongs; of pairs and triples the first cell

  // The cells that the step is about, or those that prove it.
  std::vector<puzzle::GridPoint> InterestingCells;
  // Of last_remaining_cell: the same cells, by what they keep the digit out of.
  std::vector<puzzle::GridPoint> InterestingRows, InterestingCols, InterestingBoxes;
  // Of pairs and triples: their digits, and all notes of their cells.
  std::vector<int> InterestingNumbers, AllEdits;

  std::vector<CellEdits> CorrectedEdits;  // what to write into the board
  // The notes that each of these cells loses and, of `notes`, gets.
  std::vector<int> WrongEdits, MissingEdits;
};

}  // namespace game_screen
