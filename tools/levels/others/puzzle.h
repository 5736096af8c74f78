#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "ties.h"

namespace levels {

// The rules of boards without cages.
enum class Rules { Classic, EvenOdd, GreaterLess, Jigsaw, Kakuro };

// A file of such boards.
struct Batch {
  std::string File;  // below the folder "others"
  Rules Game;
  int Size;                         // cells in a row, and in a column
  int BoxWidth = 0, BoxHeight = 0;  // where there are boxes
};
const std::vector<Batch>& Batches();
inline constexpr int PuzzlesInBatch = 3;  // there to try the boards out

// One of these boards.
struct Puzzle {
  std::vector<int> Solution;  // 0 where a cell takes no digit
  std::vector<bool> Givens;
  // A character for each cell. Of a jigsaw, cells with the same one are a region. Between greater
  // and less, 1 is a sign to the right, 2 one below, and 3 both.
  std::string Marks;
  int Id = 0;
};

// The line "<digits> <0 or 1> <marks> <id>" and back. Digits beyond 9 are letters, 0 is a point.
Puzzle ParsePuzzle(std::string_view line, const Batch& batch);
std::string ToText(const Puzzle& puzzle);
std::vector<Puzzle> ReadPuzzles(const std::string& folder, const Batch& batch);
void WritePuzzles(const std::string& folder, const Batch& batch, const std::vector<Puzzle>& all);

// Runs of cells in a row or a column, between cells without a digit.
std::vector<std::vector<int>> RunsOf(const std::vector<bool>& isCell, int size);
// The rules of a board, and what its givens leave open.
Ties TiesOf(const Puzzle& puzzle, const Batch& batch);
Choices OpenChoices(const Puzzle& puzzle, const Batch& batch);

// Whether its solution is one.
bool KeepsRules(const Puzzle& puzzle, const Batch& batch);
// What is wrong with it, in words: a solution that breaks the rules, or a way there that needs a
// guess. Empty when all is well; then there is no other solution.
std::string FaultOf(const Puzzle& puzzle, const Batch& batch);

}  // namespace levels
