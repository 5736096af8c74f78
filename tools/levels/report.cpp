/*
 * Builds the collection's README as Markdown and checks a folder against it. Report groups the
 * examined levels by difficulty, one table column each, and functions handed to the table turn a
 * column's levels into the text of a cell. FindFaults builds the same page anew and compares it
 * with the stored one as a whole, so a change to wording or layout here makes the stored page
 * count as out of date.
 */
#include "report.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <iterator>
#include <stdexcept>

#include "others/puzzle.h"

namespace levels {
namespace {

// The text starts right behind the parenthesis, so that the heading is the first line of the page.
// It ends with a line break, which the blank line before the first table builds on.
constexpr const char* Introduction = R"(# Levels

The killer levels of the game as text, one a line:

    <81 solution digits> <81 times 1 for a given, else 0> <81 cage marks> <id>

Cells with the same mark form a cage. `easy.txt` to `evil.txt` are for ordinary play, `daily` is for
the daily challenge, `secret` for the secret levels.

Every level has one solution, even when digits may repeat inside a cage, and is solved without a
guess. Its difficulty is decided by the techniques this takes. Effort adds up all steps, a simple
one being 1. It rises over five levels, then starts anew.

`levels make` writes these files, `levels verify` proves them, `levels explain FILE ID` solves one in
plain words, and `levels report` writes this page.

`others` has three levels for each of the other boards, to try them out: `levels make others` writes
only these. Their form is the same. In place of cages, the marks tell the regions of a jigsaw, or
where there are signs between greater and less: 1 to the right of a cell, 2 below it, 3 both.
)";

std::string Capitalized(std::string text) {
  text[0] = static_cast<char>(text[0] - 'a' + 'A');
  return text;
}

// All levels of one difficulty, from whatever shelf.
std::vector<const Result*> ResultsOf(const Examination& examination, int difficulty) {
  // These point into the examination, which must outlive them and keep its shelves unchanged.
  std::vector<const Result*> results;
  // Examined shelves and Shelves() run in parallel: the same index means the same shelf.
  for (std::size_t shelf = 0; shelf < examination.Shelves.size(); ++shelf)
    if (static_cast<int>(Shelves()[shelf].Grade) == difficulty)
      for (const Result& result : examination.Shelves[shelf]) results.push_back(&result);
  return results;
}

std::string Percent(long part, long whole) {
  // The cell stays blank for a share of nothing, which also keeps a column without levels from
  // dividing by zero.
  if (part == 0 || whole == 0) return "";
  // Counts in half tenths first, so that whole-number division rounds to the nearest tenth: 2 of 3
  // gives 4000 / 3 = 1333, then 1334 / 2 = 667, shown as 66.7 %.
  const long tenths = (part * 2000 / whole + 1) / 2;
  return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10) + " %";
}

// A table with a column for each difficulty.
class Table {
 public:
  using Results = std::vector<const Result*>;

  // The leading line break leaves a blank line before the table, without which Markdown would join
  // it to the table above.
  Table(const Examination& examination, const std::string& title) : _text("\n| " + title + " |") {
    std::string line = "\n|---|";
    for (int difficulty = 0; difficulty < DifficultyCount; ++difficulty) {
      _columns.push_back(ResultsOf(examination, difficulty));
      _text += std::string(" ") + ProfileOf(static_cast<Difficulty>(difficulty)).Name + " |";
      line += "--:|";
    }
    _text += line + "\n";
  }

  void AddRow(const std::string& name, const std::function<std::string(const Results&)>& cell) {
    _text += "| " + name + " |";
    for (const Results& results : _columns) _text += " " + cell(results) + " |";
    _text += "\n";
  }

  // The lowest, middle and highest of a number every level has.
  void AddSpread(const std::string& name, const std::function<int(const Result&)>& number) {
    // The return type is spelled out because the returns differ: a literal for a column without
    // levels, else a string.
    AddRow(name, [&](const Results& results) -> std::string {
      std::vector<int> numbers;
      for (const Result* result : results) numbers.push_back(number(*result));
      if (numbers.empty()) return "";
      std::ranges::sort(numbers);
      // With an even count the middle is the upper of the two middle numbers: of 4, the third.
      return std::to_string(numbers.front()) + " / " + std::to_string(numbers[numbers.size() / 2]) +
             " / " + std::to_string(numbers.back());
    });
  }

  // The part of the levels for which the test holds.
  void AddShare(const std::string& name, const std::function<bool(const Result&)>& test) {
    AddRow(name, [&](const Results& results) {
      return Percent(std::ranges::count_if(results, [&](auto* result) { return test(*result); }),
                     static_cast<long>(results.size()));
    });
  }

  const std::string& Text() const { return _text; }

 private:
  std::string _text;
  std::vector<Results> _columns;
};

std::string SizesTable(const Examination& examination) {
  Table table(examination, "Cells in a cage");
  for (int size = 1; size <= LargestCage; ++size)
    table.AddRow(std::to_string(size), [&](const Table::Results& results) {
      // The share is taken of all cages in the column, so a level with many cages weighs more.
      long count = 0, all = 0;
      for (const Result* result : results)
        for (const Cage& cage : CagesOf(result->Examined)) {
          count += cage.Cells.Count() == size;
          ++all;
        }
      return Percent(count, all);
    });
  return table.Text();
}

}  // namespace

std::string Report(const Examination& examination) {
  Table overview(examination, "Lowest / middle / highest");
  overview.AddRow("Levels", [](const auto& results) { return std::to_string(results.size()); });
  overview.AddSpread("Effort", [](const Result& result) { return result.Effort; });
  overview.AddSpread("Givens", [](const Result& result) { return result.Examined.Givens.Count(); });
  overview.AddSpread("Cages", [](const Result& result) {
    return static_cast<int>(CagesOf(result.Examined).size());
  });

  // The first counts a level under one technique, the second under each one it takes, so the
  // second's columns can add up to more than 100 %.
  Table hardest(examination, "Hardest technique"), used(examination, "Levels that use it");
  for (int technique = 0; technique < TechniqueCount; ++technique) {
    const std::string name = Capitalized(InfoOf(static_cast<Technique>(technique)).Name);
    hardest.AddShare(
        name, [&](const Result& result) { return static_cast<int>(result.Hardest) == technique; });
    used.AddShare(name, [&](const Result& result) { return result.Steps[technique] > 0; });
  }
  return Introduction + overview.Text() + hardest.Text() + used.Text() + SizesTable(examination);
}

namespace {

void ExamineOthers(const std::string& folder, std::vector<std::string>& faults) {
  for (const Batch& batch : Batches()) {
    // The try stands inside the loop, so that a batch that fails to read costs one line in the
    // list and the next ones are still examined.
    try {
      for (const Puzzle& puzzle : ReadPuzzles(folder, batch))
        if (const std::string fault = FaultOf(puzzle, batch); !fault.empty())
          faults.push_back(batch.File + " " + std::to_string(puzzle.Id) + ": " + fault);
    } catch (const std::runtime_error& error) {
      faults.push_back(error.what());
    }
  }
}

}  // namespace

std::vector<std::string> FindFaults(const std::string& folder, int threads) {
  Examination examination = Examine(folder, threads);
  ExamineOthers(folder, examination.Faults);
  std::ifstream file(folder + "/README.md");
  // A missing file reads as empty and so counts as out of date, since the page is never empty.
  const std::string readme{std::istreambuf_iterator<char>(file), {}};
  if (readme != Report(examination)) examination.Faults.push_back("README.md is out of date");
  return examination.Faults;
}

}  // namespace levels
