/*
 * Makes random boards by filling one completely and then fitting the puzzle to it. MakeSolved
 * builds the layout and lets Ties find digits at random. After that a Kakuro has its digits
 * changed until the sums suffice, while the others lose givens as long as no guess is needed.
 * MakePuzzles repeats this on one random stream until enough boards pass FaultOf.
 */
#include "puzzle_maker.h"

#include <algorithm>
#include <bit>
#include <numeric>

namespace levels {
namespace {

// Whether cells with the same mark hang together.
bool IsConnected(const std::string& marks, int size, char mark) {
  // Spreads out from the first cell with the mark, which must occur at least once. The list is
  // both the queue and the result: the loop below walks it while it grows.
  std::vector<int> reached{static_cast<int>(marks.find(mark))};
  std::vector<bool> isKnown(marks.size());
  isKnown[reached[0]] = true;
  for (std::size_t i = 0; i < reached.size(); ++i) {
    const int cell = reached[i], x = cell % size;
    // Left and right need the column check, or the end of one row would touch the start of the
    // next. Above and below are caught by the range check.
    for (const int next :
         {x > 0 ? cell - 1 : -1, x + 1 < size ? cell + 1 : -1, cell - size, cell + size}) {
      if (next < 0 || next >= static_cast<int>(marks.size()) || isKnown[next] ||
          marks[next] != mark)
        continue;
      isKnown[next] = true;
      reached.push_back(next);
    }
  }
  return std::ranges::count(marks, mark) == std::ssize(reached);
}

// Regions that began as boxes and have traded cells with each other.
std::string MakeRegions(int size, Random& random) {
  constexpr int Trades = 60;
  std::string marks;
  for (int i = 0; i < size * size; ++i)
    marks += static_cast<char>('0' + i / size / 3 * 3 + i % size / 3);
  // Only trades that succeed count. A trade swaps two marks, so every region keeps its number of
  // cells.
  for (int trades = 0; trades < Trades;) {
    const int a = random.Below(size * size), b = random.Below(size * size);
    if (marks[a] == marks[b]) continue;
    std::string traded = marks;
    std::swap(traded[a], traded[b]);
    // The old marks still name both regions here; each of them has to hang together after the
    // trade.
    if (!IsConnected(traded, size, marks[a]) || !IsConnected(traded, size, marks[b])) continue;
    marks = std::move(traded);
    ++trades;
  }
  return marks;
}

// Signs between one in four neighbours.
std::string MakeSigns(int size, Random& random) {
  std::string marks;
  for (int i = 0; i < size * size; ++i) {
    // The last column gets no sign to the right and the last row none below, as TiesOf would look
    // for a neighbour beyond the edge.
    const bool isRight = i % size + 1 < size && random.Below(4) == 0;
    const bool isBelow = i / size + 1 < size && random.Below(4) == 0;
    marks += static_cast<char>('0' + isRight + 2 * isBelow);
  }
  return marks;
}

// The cells of a crossword, the same when it is turned upside down. The first row and column are
// border.
std::vector<bool> MakeCrossword(int size, Random& random) {
  while (true) {
    std::vector<bool> isCell(size * size);
    for (int i = 0; i < size * size; ++i) isCell[i] = i % size > 0 && i / size > 0;
    for (int i = 0; i < 10; ++i) {
      const int x = 1 + random.Below(size - 1), y = 1 + random.Below(size - 1);
      // Clears the cell and its partner after half a turn within the inner cells: with size 9,
      // column 2 in row 3 goes together with column 7 in row 6.
      isCell[y * size + x] = isCell[(size - y) * size + size - x] = false;
    }
    const auto runs = RunsOf(isCell, size);
    // Runs have two to five cells. As both directions are looked at, a cell that stands alone in
    // either one spoils the layout, and a new one is drawn.
    const bool isGood =
        std::ranges::all_of(runs, [](const auto& run) { return run.size() > 1 && run.size() < 6; });
    std::string marks;
    for (const bool each : isCell) marks += each ? '1' : '0';
    if (isGood && IsConnected(marks, size, '1')) return isCell;
  }
}

// A board with all its digits, or one without a solution.
Puzzle MakeSolved(const Batch& batch, Random& random) {
  const int size = batch.Size, count = size * size;
  // The 1 is a placeholder for "takes a digit"; TiesOf needs to know where the zeros are before
  // there is a solution.
  Puzzle puzzle{.Solution = std::vector<int>(count, 1), .Givens = std::vector<bool>(count)};
  // Greater and less begins without signs, because their direction would come from the
  // placeholders. They are added at the end, when any choice of signs agrees with the digits.
  puzzle.Marks = batch.Game == Rules::Jigsaw        ? MakeRegions(size, random)
                 : batch.Game == Rules::GreaterLess ? std::string(count, '0')
                                                    : std::string(count, '.');
  if (batch.Game == Rules::Kakuro) {
    const std::vector<bool> isCell = MakeCrossword(size, random);
    std::ranges::copy(isCell, puzzle.Solution.begin());
  }
  Ties ties = TiesOf(puzzle, batch);
  // These sums were added up from placeholders and would rule out real solutions.
  ties.Sums.clear();
  Choices open;
  for (const int digit : puzzle.Solution) open.push_back(digit == 0 ? 1 : ties.AllDigits());
  const auto solved = ties.Solve(open, 1, &random);
  // Happens when the search finds nothing within its limit. The caller knows it by the empty
  // solution.
  if (solved.empty()) return {};
  // Turns the single bit back into its digit: 32 becomes 5, and 1 becomes the 0 of a cell without
  // a digit.
  for (int i = 0; i < count; ++i) puzzle.Solution[i] = std::countr_zero(solved[0][i]);
  if (batch.Game == Rules::GreaterLess) puzzle.Marks = MakeSigns(size, random);
  return puzzle;
}

// How many cells of a crossword reason does not reach.
int CountOpen(const Puzzle& puzzle, const Batch& batch) {
  Choices choices = OpenChoices(puzzle, batch);
  TiesOf(puzzle, batch).Narrow(choices);
  return static_cast<int>(
      std::ranges::count_if(choices, [](auto digits) { return !std::has_single_bit(digits); }));
}

// Tries other digits as long as that leaves fewer cells open.
void Sharpen(Puzzle& puzzle, const Batch& batch, Random& random) {
  constexpr int MostChanges = 3000;
  int open = CountOpen(puzzle, batch);
  for (int i = 0; i < MostChanges && open > 0; ++i) {
    const int cell = random.Below(static_cast<int>(puzzle.Solution.size()));
    if (puzzle.Solution[cell] == 0) continue;
    // The sums need no update, since TiesOf adds them up from the changed solution. The old digit
    // is kept to undo the change.
    const int before = std::exchange(puzzle.Solution[cell], 1 + random.Below(9));
    // Breaking the rules counts as worse than before, so such a change is undone.
    const int now = KeepsRules(puzzle, batch) ? CountOpen(puzzle, batch) : open + 1;
    // An equal count is accepted too, which lets the search move on where no single change helps
    // at once.
    if (now <= open)
      open = now;
    else
      puzzle.Solution[cell] = before;
  }
}

// Takes givens away, two opposite ones at a time, while reason alone still leads to the end.
void TakeGivens(Puzzle& puzzle, const Batch& batch, Random& random) {
  // Worked out once, because the rules depend on the solution and the marks but not on the givens.
  const Ties ties = TiesOf(puzzle, batch);
  const int count = static_cast<int>(puzzle.Solution.size());
  puzzle.Givens.assign(count, true);
  std::vector<int> order(count);
  std::iota(order.begin(), order.end(), 0);
  random.Shuffle(order);
  for (const int cell : order) {
    const std::vector<bool> before = puzzle.Givens;
    // With 81 cells, cell 40 is its own opposite and goes alone.
    puzzle.Givens[cell] = puzzle.Givens[count - 1 - cell] = false;
    if (!ties.IsPlain(OpenChoices(puzzle, batch))) puzzle.Givens = before;
  }
}

}  // namespace

std::vector<Puzzle> MakePuzzles(const Batch& batch, Random random) {
  std::vector<Puzzle> puzzles;
  while (std::ssize(puzzles) < PuzzlesInBatch) {
    Puzzle puzzle = MakeSolved(batch, random);
    if (puzzle.Solution.empty()) continue;
    if (batch.Game == Rules::Kakuro)
      Sharpen(puzzle, batch, random);
    else
      TakeGivens(puzzle, batch, random);
    // Sharpen may run out of changes with cells still open. The next attempt draws on from the
    // same stream and so differs.
    if (!FaultOf(puzzle, batch).empty()) continue;
    puzzle.Id = static_cast<int>(puzzles.size()) + 1;
    puzzles.push_back(std::move(puzzle));
  }
  return puzzles;
}

}  // namespace levels
