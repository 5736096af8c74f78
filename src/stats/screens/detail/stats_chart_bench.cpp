// The page of a metric, for somebody who has played for eight years.
#include <benchmark/benchmark.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/scene/world.h"
#include "services/session/lumo_app_controller.h"
#include "stats/record/stats_records.h"
#include "stats/screens/detail/stats_chart_data.h"

namespace stats {
namespace {

const engine::DateTime Today = engine::DateTime::FromParts(2026, 3, 19);

struct Offline : core::IWebRequestProvider {
  // Nothing is sent and the callback is never called, so no network time gets into the
  // measurement.
  std::shared_ptr<core::WebRequest> Request(engine::HttpMethod, std::string,
                                            core::WebRequestOptions, Callback) override {
    return nullptr;
  }
  void Abort(std::int64_t) override {}
  void AbortAll() override {}
};
struct NoConfig : services::IConfigController {
  bool Read(std::string_view, void*, const engine::TypeInfo&) const override { return false; }
};

// Stores a long history in a test folder and starts a manager on it. The folder is set first and
// the data stored next, so that the games are there when the manager begins. The destructor puts
// back the shared folders and clock.
struct Player {
  Player() {
    engine::Folders::Get().Persistent = Folder.Path;
    engine::Clock::Get().Hold(Today);
    StatsData data;
    data.FirstYear = 2018;
    data.FirstMonth = data.FirstDay = 1;
    ClientEventGameFinish game;
    for (int i = 0; i < 20'000; ++i) {
      // Twenty games fall on three days. i = 0 gives -2999, which is the 1st of January 2018 as in
      // FirstYear, and i = 19'999 gives 59'997 / 20 - 2999 = 0, which is Today.
      game.Timestamp = Today.AddDays(i * 3 / 20 - 2999);
      game.Difficulty = static_cast<std::uint8_t>(i % 4);
      // 4 and 7 have no common divisor, so every difficulty gets games of both types.
      game.GameType = i % 7 ? StatsGameType::Classic : StatsGameType::DC;
      game.Score = game.GameTimeMs = 1000u + static_cast<unsigned>(i);
      StatsRecords::CountFinish(data, game, true);
    }
    StatsSerializationFileStatsDataProvider().SetValue({data, 0});
    StatsSettings settings;
    for (const int difficulty : {-1, 0, 1, 2, 3})
      settings.AvailableDifficulties.push_back({difficulty, "accent", ""});
    Manager.emplace(
        StatsManager::InitializationData{
            App, Provider, Web, Config, nullptr,
            engine::Node::Make("stats", &World.Persistent().Root()).Add<StatsCollector>()},
        settings);
  }
  ~Player() {
    engine::Folders::Get() = Before;
    engine::Clock::Get().Release();
  }
  engine::TestFolder Folder;
  engine::Folders Before = engine::Folders::Get();
  engine::World World;
  core::JsonProvider Json;
  engine::Preferences Preferences;
  core::PrefsDataProvider Provider{&Json, Preferences};
  services::LumoAppController App;
  Offline Web;
  NoConfig Config;
  std::optional<StatsManager> Manager;
};

// Periods, and how many difficulties are chosen.
void StatisticsChart(benchmark::State& state) {
  // Made outside the loop, so counting and storing 20'000 games is not part of the measured time.
  const Player player;
  StatsChartQuestion question{.Period = static_cast<StatsTimeFilter>(state.range(0))};
  // The key -1 costs one query for each column, the four keys cost four.
  question.Games.Difficulties = state.range(1) > 1 ? std::vector{0, 1, 2, 3} : std::vector{-1};
  for (auto _ : state)
    benchmark::DoNotOptimize(StatsChartAdapter::BuildChart(*player.Manager, question, Today));
}
// Four periods with one or four difficulties make eight runs.
BENCHMARK(StatisticsChart)->ArgsProduct({{0, 1, 2, 3}, {1, 4}})->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace stats
