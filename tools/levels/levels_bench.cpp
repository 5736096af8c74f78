/*
 * Measures how long it takes to prove, to solve by reason and to make levels. The first two go
 * round the evil levels one by one, so their time is an average over different levels; the file
 * must hold at least one.
 */
#include <benchmark/benchmark.h>

#include "maker.h"
#include "prover.h"
#include "source_folder.h"

namespace {

using namespace levels;

// Levels without givens, the slowest to prove.
const std::vector<Level>& EvilLevels() {
  static const auto levels = ReadLevels(CAGEGRID_ROOT "/content/levels/evil.txt");
  return levels;
}

void ProveEvil(benchmark::State& state) {
  std::size_t next = 0;
  for (auto _ : state)
    benchmark::DoNotOptimize(FindOtherSolution(EvilLevels()[next++ % EvilLevels().size()]));
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(ProveEvil)->Unit(benchmark::kMicrosecond)->MinTime(2);

void SolveEvilByReason(benchmark::State& state) {
  std::size_t next = 0;
  for (auto _ : state)
    benchmark::DoNotOptimize(SolveByReason(EvilLevels()[next++ % EvilLevels().size()]));
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(SolveEvilByReason)->Unit(benchmark::kMicrosecond)->MinTime(2);

void MakeWaveOf(benchmark::State& state) {
  // Starts again with each run, so that runs make the same waves, while each iteration has a seed
  // of its own.
  std::uint64_t seed = 0;
  for (auto _ : state)
    benchmark::DoNotOptimize(MakeWave(static_cast<Difficulty>(state.range(0)), 1, Random{++seed}));
  // One iteration makes a whole wave, so the rate counts levels.
  state.SetItemsProcessed(state.iterations() * WaveLength);
}
// DenseRange includes both ends, so each Difficulty is measured by itself.
BENCHMARK(MakeWaveOf)->DenseRange(0, DifficultyCount - 1)->Unit(benchmark::kMillisecond);

}  // namespace
