/*
 * Reads, writes and judges the boards without cages. ParsePuzzle turns a line of text into a
 * Puzzle and ToText turns it back. For judging, TiesOf expresses the rules as areas, sums and
 * comparisons, OpenChoices expresses the givens as one set of bits for each cell, and FaultOf lets
 * the Ties reason from both. The solution feeds the rules too: sums, the direction of signs and
 * the parity of cells are read from it.
 */
#include "puzzle.h"

#include <charconv>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace levels {
namespace {

constexpr std::string_view DigitLetters = ".123456789ABCDEFG";

// Returns the text before the first space and shortens the line to what follows it. "12 34" gives
// "12" and leaves "34"; without a space the whole line is the word and nothing is left.
std::string_view CutWord(std::string_view& line) {
  const auto end = std::min(line.find(' '), line.size());
  const auto word = line.substr(0, end);
  line.remove_prefix(std::min(end + 1, line.size()));
  return word;
}

std::string PathOf(const std::string& folder, const Batch& batch) {
  return folder + "/others/" + batch.File;
}

}  // namespace

const std::vector<Batch>& Batches() {
  static const std::vector<Batch> batches = {
      {"classic_easy.txt", Rules::Classic, 9, 3, 3},
      {"classic_fast.txt", Rules::Classic, 6, 3, 2},
      {"classic_giant.txt", Rules::Classic, 16, 4, 4},
      {"even_odd_easy.txt", Rules::EvenOdd, 9, 3, 3},
      {"greater_less_easy.txt", Rules::GreaterLess, 9, 3, 3},
      {"jigsaw_easy.txt", Rules::Jigsaw, 9},
      {"kakuro_easy.txt", Rules::Kakuro, 9},
  };
  return batches;
}

// Text -------------------------------------------------------------------------------------------

Puzzle ParsePuzzle(std::string_view line, const Batch& batch) {
  // The three calls run from left to right, each on what the one before left over. Afterwards the
  // line holds just the id.
  const auto digits = CutWord(line), givens = CutWord(line), marks = CutWord(line);
  const std::size_t count = batch.Size * batch.Size;
  // Only the point and the first letters up to the board's size count as digits, so a board of 6
  // takes ".123456".
  if (digits.size() != count || givens.size() != count || marks.size() != count ||
      digits.find_first_not_of(DigitLetters.substr(0, batch.Size + 1)) != digits.npos)
    throw std::invalid_argument("no board of " + std::to_string(count) + " cells");
  Puzzle puzzle{.Marks = std::string(marks)};
  for (std::size_t i = 0; i < count; ++i) {
    // The place of a letter in the list is its value: a point is 0, A is 10.
    puzzle.Solution.push_back(static_cast<int>(DigitLetters.find(digits[i])));
    puzzle.Givens.push_back(givens[i] == '1');
  }
  const auto [end, error] = std::from_chars(line.data(), line.data() + line.size(), puzzle.Id);
  if (error != std::errc() || end != line.data() + line.size() || puzzle.Id < 1)
    throw std::invalid_argument("expected an id from 1 at the end");
  return puzzle;
}

std::string ToText(const Puzzle& puzzle) {
  std::string digits, givens;
  for (const int digit : puzzle.Solution) digits += DigitLetters[digit];
  for (const bool isGiven : puzzle.Givens) givens += isGiven ? '1' : '0';
  return digits + ' ' + givens + ' ' + puzzle.Marks + ' ' + std::to_string(puzzle.Id);
}

std::vector<Puzzle> ReadPuzzles(const std::string& folder, const Batch& batch) {
  const std::string path = PathOf(folder, batch);
  std::ifstream file(path);
  if (!file) throw std::runtime_error("cannot read " + path);
  std::vector<Puzzle> puzzles;
  for (std::string line; std::getline(file, line);) {
    try {
      puzzles.push_back(ParsePuzzle(line, batch));
    } catch (const std::invalid_argument& error) {
      // Each line before this one gave exactly one puzzle, so their count plus one is the number
      // of the faulty line.
      throw std::runtime_error(path + ", line " + std::to_string(puzzles.size() + 1) + ": " +
                               error.what());
    }
  }
  return puzzles;
}

void WritePuzzles(const std::string& folder, const Batch& batch, const std::vector<Puzzle>& all) {
  std::filesystem::create_directories(folder + "/others");
  std::ofstream file(PathOf(folder, batch));
  for (const Puzzle& puzzle : all) file << ToText(puzzle) << '\n';
  // Flushing before the check brings a late write error to light, which would otherwise pass
  // unnoticed when the file is closed.
  if (!file.flush()) throw std::runtime_error("cannot write " + PathOf(folder, batch));
}

// Rules ------------------------------------------------------------------------------------------

std::vector<std::vector<int>> RunsOf(const std::vector<bool>& isCell, int size) {
  // All rows come first, then all columns, so each cell ends up in two runs. A cell without
  // neighbours in one direction forms a run of one there.
  std::vector<std::vector<int>> runs;
  for (const bool isRow : {true, false})
    for (int line = 0; line < size; ++line)
      for (int i = 0; i < size; ++i) {
        const int cell = isRow ? line * size + i : i * size + line;
        if (!isCell[cell]) continue;
        // The edge of the board or a gap before the cell opens a new run. That also keeps
        // runs.back() from being a run of the line before.
        const bool isFirst = i == 0 || !isCell[isRow ? cell - 1 : cell - size];
        if (isFirst) runs.emplace_back();
        runs.back().push_back(cell);
      }
  return runs;
}

Ties TiesOf(const Puzzle& puzzle, const Batch& batch) {
  const int size = batch.Size, count = size * size;
  std::vector<bool> isCell(count);
  for (int i = 0; i < count; ++i) isCell[i] = puzzle.Solution[i] != 0;
  // On a board without gaps each row and column is one run of full length, which NarrowArea treats
  // as holding every digit.
  Ties ties{.MaxDigit = size, .Areas = RunsOf(isCell, size)};

  if (batch.Game == Rules::Kakuro) {
    for (const auto& run : ties.Areas) {
      ties.Sums.push_back({run});
      for (const int cell : run) ties.Sums.back().Total += puzzle.Solution[cell];
    }
    return ties;
  }
  // One slot for each value of an unsigned char, since a jigsaw's marks serve directly as region
  // numbers. Slots that stay empty are skipped below.
  std::vector<std::vector<int>> regions(256);
  for (int i = 0; i < count; ++i) {
    // On the board of 6 with boxes 3 wide and 2 high, cell 22 lies in row 3 and column 4, which
    // gives 3 / 2 * 6 + 4 / 3 = 7. The numbers have gaps but never clash.
    const int box = batch.BoxWidth == 0
                        ? static_cast<unsigned char>(puzzle.Marks[i])
                        : i / size / batch.BoxHeight * size + i % size / batch.BoxWidth;
    regions[box].push_back(i);
  }
  for (auto& region : regions)
    if (!region.empty()) ties.Areas.push_back(std::move(region));
  if (batch.Game != Rules::GreaterLess) return ties;
  for (int i = 0; i < count; ++i)
    for (const auto& [bit, step] : {std::pair(1, 1), std::pair(2, size)}) {
      if (!((puzzle.Marks[i] - '0') & bit)) continue;
      // The mark says only that there is a sign; the solution decides which way it points. The
      // larger cell goes first in the pair.
      const bool isFalling = puzzle.Solution[i] > puzzle.Solution[i + step];
      ties.Greater.emplace_back(isFalling ? i : i + step, isFalling ? i + step : i);
    }
  return ties;
}

Choices OpenChoices(const Puzzle& puzzle, const Batch& batch) {
  // Bit n stands for digit n: Even has the bits 2 to 16, Odd the bits 1 to 15.
  constexpr std::uint32_t Even = 0x15554, Odd = 0xAAAA;
  // For size 9 this is 1024 - 2, the bits 1 to 9.
  const std::uint32_t all = (2u << batch.Size) - 2;
  Choices choices;
  for (std::size_t i = 0; i < puzzle.Solution.size(); ++i) {
    const int digit = puzzle.Solution[i];
    // A cell without a digit never has another one.
    const bool isKnown = digit == 0 || puzzle.Givens[i];
    const std::uint32_t allowed =
        batch.Game != Rules::EvenOdd ? all : all & (digit % 2 == 0 ? Even : Odd);
    choices.push_back(isKnown ? 1u << digit : allowed);
  }
  return choices;
}

bool KeepsRules(const Puzzle& puzzle, const Batch& batch) {
  Puzzle solved = puzzle;
  // With every cell given, nothing is left to deduce and the reasoning becomes a mere check. Sums
  // and signs come from the solution itself, so it is the areas that show a fault, such as a digit
  // that stands twice.
  solved.Givens.assign(solved.Givens.size(), true);
  return TiesOf(solved, batch).IsPlain(OpenChoices(solved, batch));
}

std::string FaultOf(const Puzzle& puzzle, const Batch& batch) {
  // Asked first, because a broken solution would otherwise be reported as needing a guess.
  if (!KeepsRules(puzzle, batch)) return "its solution breaks the rules";
  return TiesOf(puzzle, batch).IsPlain(OpenChoices(puzzle, batch)) ? "" : "it needs a guess";
}

}  // namespace levels
