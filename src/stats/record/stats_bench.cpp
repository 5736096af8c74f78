// Eight years of games.
#include <benchmark/benchmark.h>

#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "stats/record/stats_file.h"
#include "stats/record/stats_records.h"
#include "stats/record/stats_time.h"

namespace stats {
namespace {

// Built on the first call and kept for both benchmarks, which ask for it before their timed loops.
// Twenty thousand games at i * 3 / 20 days make six or seven a day: the last, 19999, falls on day
// 2999, in March 2026. Each seventh game, from 0 on, is of the other kind.
const StatsData& Years() {
  static const StatsData data = [] {
    StatsData made;
    ClientEventGameFinish game;
    for (int i = 0; i < 20'000; ++i) {
      game.Timestamp = engine::DateTime::FromParts(2018, 1, 1).AddDays(i * 3 / 20);
      game.Difficulty = static_cast<std::uint8_t>(i % 4);
      game.GameType = i % 7 ? StatsGameType::Classic : StatsGameType::DC;
      game.Score = game.GameTimeMs = 1000u + static_cast<unsigned>(i);
      StatsRecords::CountFinish(made, game, true);
    }
    return made;
  }();
  return data;
}

// The order of the members matters: the constructor's body redirects the folder only after Before
// has copied the old ones, and the destructor puts them back before Folder goes. A provider takes
// its path when it is made, so the player must come first.
struct Player {
  Player() { engine::Folders::Get().Persistent = Folder.Path; }
  ~Player() { engine::Folders::Get() = Before; }
  engine::TestFolder Folder;
  engine::Folders Before = engine::Folders::Get();
};

void StatisticsLoad(benchmark::State& state) {
  const Player player;
  const StatsSerializationFileStatsDataProvider file;
  // With a place given, the file has its end, so loading pays for the checksum too.
  file.SetValue({Years(), 0});
  for (auto _ : state) benchmark::DoNotOptimize(file.GetValue());
}
BENCHMARK(StatisticsLoad)->Unit(benchmark::kMillisecond);

void AWinIsRecorded(benchmark::State& state) {
  const Player player;
  const StatsSerializationFileStatsDataProvider file;
  StatsData data = Years();
  ClientEventGameFinish game;
  game.Timestamp = engine::DateTime::FromParts(2026, 5, 19);
  for (auto _ : state) {
    StatsRecords::CountFinish(data, game, true);
    file.SetValue({data, 0});
  }
}
// Writing mostly waits for the disk, which processor time would leave out.
BENCHMARK(AWinIsRecorded)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace stats
