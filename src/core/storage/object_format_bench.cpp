/*
 * Measures with Google Benchmark how long WriteObject and ReadObject take for one filled
 * SavedLevel. Both work on the same default values, and DoNotOptimize keeps the compiler from
 * dropping results that nobody uses.
 */
#include <benchmark/benchmark.h>

#include "core/storage/object_reader.h"
#include "core/storage/object_writer.h"

// A level as it is saved after every move: 81 cells, and 60 moves that can be taken back.

namespace {

struct Selection {
  int x = 4;
  int y = 4;
  static constexpr bool IsValue = true;
  using Described = engine::Fields<&Selection::x, &Selection::y>;
};
// Each move carries 162 numbers, so the 60 moves of the history hold 9,720 against 162 in the
// level itself and make up the bulk of the work.
struct Move {
  std::vector<int> Cells = std::vector<int>(81, 5);
  std::vector<int> Edits = std::vector<int>(81, 1 << 9);
  Selection Selected;
  using Described = engine::Fields<&Move::Cells, &Move::Edits, &Move::Selected>;
};
struct SavedLevel {
  std::vector<int> Cells = std::vector<int>(81, 5);
  std::vector<int> Edits = std::vector<int>(81, 1 << 9);
  std::deque<bool> RewardedCells = std::deque<bool>(81, true);
  Selection Selected;
  std::optional<bool> FastMode = true;
  engine::Stack<Move> History = engine::Stack<Move>(60);
  using Described =
      engine::Fields<&SavedLevel::Cells, &SavedLevel::Edits, &SavedLevel::RewardedCells,
                     &SavedLevel::Selected, &SavedLevel::FastMode, &SavedLevel::History>;
};

void WriteLevel(benchmark::State& state) {
  const SavedLevel level;
  for (auto _ : state) benchmark::DoNotOptimize(core::WriteObject(level));
}
BENCHMARK(WriteLevel)->Unit(benchmark::kMicrosecond);

void ReadLevel(benchmark::State& state) {
  // Written once before the loop, so that the timing covers reading alone.
  const engine::Bytes stream = core::WriteObject(SavedLevel());
  for (auto _ : state) benchmark::DoNotOptimize(core::ReadObject<SavedLevel>(stream));
}
BENCHMARK(ReadLevel)->Unit(benchmark::kMicrosecond);

}  // namespace
