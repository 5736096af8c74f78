/*
 * Makes a full board by backtracking. For each house, used holds the digits its cells already
 * have, and it must match the board at every call of Fill.
 */
#include "solved_board.h"

#include "digits.h"

namespace levels {
namespace {

// Fills the empty cell with the fewest choices, in random order, and takes back what leads nowhere.
bool Fill(Grid& board, std::array<Digits, HouseCount>& used, Random& random) {
  int best = -1, fewest = 0;
  for (int cell = 0; cell < CellCount; ++cell) {
    if (board[cell]) continue;
    const auto [row, column, box] = HousesOf(cell);
    const int choices = 9 - CountOf(used[row] | used[column] | used[box]);
    // Chance only breaks ties: 3 choices rank at most 399, 4 at least 400. A cell without any
    // choice comes first and ends this branch at once.
    const int rank = choices * 100 + random.Below(100);
    if (best < 0 || rank < fewest) best = cell, fewest = rank;
  }
  if (best < 0) return true;

  std::array<int, 9> order = {1, 2, 3, 4, 5, 6, 7, 8, 9};
  random.Shuffle(order);
  const auto [row, column, box] = HousesOf(best);
  for (int digit : order) {
    if ((used[row] | used[column] | used[box]) & Only(digit)) continue;
    board[best] = static_cast<std::uint8_t>(digit);
    // The digit is in none of the three, so the toggle adds it and the same toggle below takes it
    // back.
    for (int house : {row, column, box}) used[house] ^= Only(digit);
    if (Fill(board, used, random)) return true;
    for (int house : {row, column, box}) used[house] ^= Only(digit);
  }
  // Otherwise the caller's next try would take this cell for filled.
  board[best] = 0;
  return false;
}

}  // namespace

Grid MakeSolvedBoard(Random& random) {
  Grid board{};
  std::array<Digits, HouseCount> used{};
  Fill(board, used, random);
  return board;
}

}  // namespace levels
