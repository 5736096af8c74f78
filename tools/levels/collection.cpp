/*
 * Makes and examines the collection shelf by shelf, with the waves or levels of a shelf spread
 * over threads. Examine reads each file, has ExamineLevel judge every level by itself, and only
 * then lets CompareLevels look across the shelves and gather the faults. The order of Shelves()
 * ties this together: the same index picks a shelf, its results and, in MakeShelfWave, its random
 * stream, so moving an entry changes the levels made for it.
 */
#include "collection.h"

#include <algorithm>
#include <atomic>
#include <map>
#include <stdexcept>
#include <thread>

#include "likeness.h"
#include "maker.h"
#include "prover.h"

namespace levels {
namespace {

// Calls the function for each index, on several threads at once.
template <class Function>
void ForEachIndex(int count, int threads, Function function) {
  // Declared before the workers so that it outlives them: the vector's destructor joins the
  // threads before this function returns. An exception that leaves the function on a worker ends
  // the program.
  std::atomic<int> next = 0;
  std::vector<std::jthread> workers;
  for (int i = 0; i < threads; ++i)
    workers.emplace_back([&] {
      for (int index; (index = next++) < count;) function(index);
    });
}

// Stops at the first check that fails, as solving by reason presumes a sound board with one
// solution. Hardest, Effort and Steps then keep their defaults.
Result ExamineLevel(const Level& level, const Profile& profile) {
  Result result{level, FaultOf(level)};
  if (!result.Fault.empty()) return result;
  if (FindOtherSolution(level)) {
    result.Fault = "it has a second solution";
    return result;
  }
  const SolvingPath path = SolveByReason(level);
  result.Fault = MisfitOf(profile, level, path);
  // A wrong digit outweighs a misfit and overwrites it; of several wrong digits the last is named.
  for (const Step& step : path.Steps)
    if (step.WrittenCell >= 0 && step.WrittenDigit != level.Solution[step.WrittenCell])
      result.Fault = "reason leads to a wrong digit at " + NameOf(step.WrittenCell);
  result.Hardest = path.Hardest();
  result.Effort = path.Effort;
  for (const Step& step : path.Steps) ++result.Steps[static_cast<int>(step.How)];
  return result;
}

// Faults that show only when a level is seen among the others.
void CompareLevels(Examination& examination) {
  std::map<Grid, std::string> boards;
  for (std::size_t shelf = 0; shelf < Shelves().size(); ++shelf) {
    const auto& [file, grade, count] = Shelves()[shelf];
    const std::vector<Result>& results = examination.Shelves[shelf];
    if (static_cast<int>(results.size()) != count)
      examination.Faults.push_back(file + " has " + std::to_string(results.size()) +
                                   " levels instead of " + std::to_string(count));
    for (std::size_t index = 0; index < results.size(); ++index) {
      const Result& result = results[index];
      // Named by the id it carries, even when that is the wrong one.
      const std::string name = file + " " + std::to_string(result.Examined.Id);
      if (!result.Fault.empty()) examination.Faults.push_back(name + ": " + result.Fault);
      if (result.Examined.Id != static_cast<int>(index) + 1)
        examination.Faults.push_back(name + ": its id is out of order");
      // emplace keeps an entry that is already there, so each later twin is reported against the
      // first level with that board, whichever shelf that is on.
      const auto [known, isNew] = boards.emplace(CanonicalBoard(result.Examined.Solution), name);
      if (!isNew) examination.Faults.push_back(name + ": its board is that of " + known->second);
    }
  }
}

}  // namespace

const std::vector<Shelf>& Shelves() {
  static const std::vector<Shelf> shelves = {
      {"easy.txt", Difficulty::Easy, 1000},          {"medium.txt", Difficulty::Medium, 1000},
      {"hard.txt", Difficulty::Hard, 1000},          {"expert.txt", Difficulty::Expert, 1000},
      {"evil.txt", Difficulty::Evil, 1000},          {"daily/easy.txt", Difficulty::Easy, 400},
      {"daily/medium.txt", Difficulty::Medium, 400}, {"daily/hard.txt", Difficulty::Hard, 400},
      {"daily/expert.txt", Difficulty::Expert, 400}, {"daily/evil.txt", Difficulty::Evil, 400},
      {"secret/easy.txt", Difficulty::Easy, 400},
  };
  return shelves;
}

std::vector<Level> MakeShelfWave(int shelf, int wave, std::uint64_t seed) {
  Random random{seed, static_cast<std::uint64_t>(shelf), static_cast<std::uint64_t>(wave)};
  // Ids run on from wave to wave: wave 8 starts at 8 * 5 + 1 = 41.
  return MakeWave(Shelves()[shelf].Grade, wave * WaveLength + 1, random);
}

std::vector<Level> MakeShelf(int shelf, std::uint64_t seed, int threads) {
  // 1000 levels make 200 waves; a Count that is no multiple of WaveLength is rounded down.
  const int waves = Shelves()[shelf].Count / WaveLength;
  std::vector<Level> levels(waves * WaveLength);
  ForEachIndex(waves, threads, [&](int wave) {
    // Each wave fills slots of its own, so the threads need no lock.
    std::ranges::copy(MakeShelfWave(shelf, wave, seed), levels.begin() + wave * WaveLength);
  });
  return levels;
}

Examination Examine(const std::string& folder, int threads) {
  Examination examination;
  for (const Shelf& shelf : Shelves()) {
    std::vector<Level> levels;
    try {
      levels = ReadLevels(folder + "/" + shelf.File);
    } catch (const std::runtime_error& error) {
      examination.Faults.push_back(error.what());
    }
    // Added even when reading failed, so that results and shelves keep the same index;
    // CompareLevels then reports 0 levels.
    std::vector<Result>& results = examination.Shelves.emplace_back(levels.size());
    ForEachIndex(static_cast<int>(levels.size()), threads, [&](int index) {
      results[index] = ExamineLevel(levels[index], ProfileOf(shelf.Grade));
    });
  }
  CompareLevels(examination);
  return examination;
}

}  // namespace levels
