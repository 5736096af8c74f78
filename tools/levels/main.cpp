/*
 * Turns the command line into one task and the task's outcome into an exit code. ParseOptions
 * sorts the arguments into command words and settings, and Run picks the task by those words.
 * Failures travel as exceptions up to main, which prints them and returns 2. A task that runs to
 * its end returns 0, or 1 when levels are faulty or reason gets stuck on one.
 */
#include <algorithm>
#include <charconv>
#include <fstream>
#include <iostream>
#include <stdexcept>
#include <thread>

#include "explanation.h"
#include "others/puzzle_maker.h"
#include "report.h"
#include "source_folder.h"

namespace {

using namespace levels;

constexpr const char* Usage = R"(usage: levels COMMAND [--folder DIR] [--seed N] [--threads N]

  make             makes all levels and writes them into the folder, with a report
  make others      makes those of the other boards only
  verify           proves every level in the folder anew
  report           writes the folder's README.md
  explain FILE ID  solves a level step by step
)";

struct Options {
  std::vector<std::string> Words;
  std::string Folder = CAGEGRID_ROOT "/content/levels";
  std::uint64_t Seed = ShippedSeed;
  // The library may answer 0 when it cannot tell the number of cores, hence the lower bound of 1.
  int Threads = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
};

template <class Number>
Number ParseNumber(const std::string& text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text has to be used up, so "12x" is refused as well as "0", an empty text and a
  // number too large for the type.
  if (error != std::errc() || end != text.data() + text.size() || number < 1)
    throw std::invalid_argument("not a number from 1: " + text);
  return number;
}

// Words and options may be mixed in any order, and a repeated option keeps its last value.
Options ParseOptions(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string word = arguments[i];
    const bool isOption = word.starts_with("--");
    // Has to come before the branches below, which step to the next argument without looking
    // whether there is one.
    if (isOption && i + 1 == count) throw std::invalid_argument(word + " needs a value");
    if (!isOption)
      options.Words.push_back(word);
    else if (word == "--folder")
      options.Folder = arguments[++i];
    else if (word == "--seed")
      options.Seed = ParseNumber<std::uint64_t>(arguments[++i]);
    else if (word == "--threads")
      options.Threads = ParseNumber<int>(arguments[++i]);
    else
      throw std::invalid_argument("unknown option " + word);
  }
  return options;
}

int Verify(const Options& options) {
  const std::vector<std::string> faults = FindFaults(options.Folder, options.Threads);
  for (const std::string& fault : faults) std::cout << fault << '\n';
  if (faults.empty()) std::cout << "All levels are sound.\n";
  return faults.empty() ? 0 : 1;
}

int WriteReport(const Options& options) {
  const std::string path = options.Folder + "/README.md";
  std::ofstream file(path);
  file << Report(Examine(options.Folder, options.Threads));
  // Closing writes out what is still buffered, so the check after it also notices a failure at the
  // very end, besides a file that could not be opened.
  file.close();
  if (!file) throw std::runtime_error("cannot write " + path);
  return 0;
}

int MakeOthers(const Options& options) {
  // Each batch gets its own Random from the seed and its place in the list, so it does not depend
  // on how much chance the batches before it used up.
  for (std::size_t i = 0; i < Batches().size(); ++i)
    WritePuzzles(options.Folder, Batches()[i], MakePuzzles(Batches()[i], Random{options.Seed, i}));
  return 0;
}

int Make(const Options& options) {
  MakeOthers(options);
  for (int shelf = 0; shelf < static_cast<int>(Shelves().size()); ++shelf) {
    const std::string& file = Shelves()[shelf].File;
    WriteLevels(options.Folder + "/" + file, MakeShelf(shelf, options.Seed, options.Threads));
    // Flushes on purpose: each name shows up as soon as its shelf is written.
    std::cout << file << std::endl;
  }
  WriteReport(options);
  // Comes last because it is given the folder, not the levels just made, and its result becomes
  // the exit code of the whole run.
  return Verify(options);
}

int ExplainLevel(const std::string& file, int id) {
  for (const Level& level : ReadLevels(file)) {
    if (level.Id != id) continue;
    const SolvingPath path = SolveByReason(level);
    std::cout << Draw(level) << '\n';
    for (const Step& step : path.Steps) std::cout << Explain(step) << '\n';
    std::cout << (path.IsSolved ? "\nSolved" : "\nStuck") << " after " << path.Steps.size()
              << " steps, effort " << path.Effort
              << ", hardest technique: " << InfoOf(path.Hardest()).Name << ".\n";
    return path.IsSolved ? 0 : 1;
  }
  throw std::runtime_error(file + " has no level " + std::to_string(id));
}

// The number of words must fit exactly, so a surplus word leads to the usage text and 2.
int Run(const Options& options) {
  const auto& words = options.Words;
  const std::string command = words.empty() ? "" : words[0];
  if (command == "make" && words.size() == 1) return Make(options);
  if (command == "make" && words.size() == 2 && words[1] == "others") return MakeOthers(options);
  if (command == "verify" && words.size() == 1) return Verify(options);
  if (command == "report" && words.size() == 1) return WriteReport(options);
  if (command == "explain" && words.size() == 3)
    return ExplainLevel(words[1], ParseNumber<int>(words[2]));
  std::cerr << Usage;
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return Run(ParseOptions(count, arguments));
  } catch (const std::exception& error) {
    std::cerr << "levels: " << error.what() << '\n';
    return 2;
  }
}
