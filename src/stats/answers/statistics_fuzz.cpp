/*
 * Feeds arbitrary bytes to the statistics as their stored file, then asks the queries and the
 * texts for their answers. LLVMFuzzerInitialize first writes a real file as the seed, and
 * LLVMFuzzerTestOneInput hands each input to Look. Both share one Player, so the same folder
 * serves the whole run and is written anew for each input.
 */
#include "stats/answers/stats_parameter_provider.h"
#include "stats/answers/stats_periods.h"
#include "stats/answers/stats_queries.h"
#include "stats/record/test_statistics.h"

namespace stats {
namespace {

struct Player : StatisticsTest {
  const std::filesystem::path File = folder.Path / "Stats/stats_data";
  void TestBody() override {}

  engine::Bytes Example() {
    Begin().GStatsGameFinish(Win(0, 100, 90'000));
    NextDay(3);
    manager->GStatsGameFinish(DailyWin());
    manager->GStatsCupEarned({engine::Clock::Get().Now(), 2026, 5});
    return *engine::ReadBytes(File);
  }

  void Look(const engine::Bytes& file) {
    // The file has to be there before Begin, which reads it. The win that follows makes the loaded
    // records take an update too.
    engine::WriteWhole(File, file);
    Begin().GStatsGameFinish(Win(1, 500, 60'000));
    const StatsQueries queries(*manager);
    const engine::DateTime today = engine::Clock::Get().Now().Date();
    const ExportStatsItem all = queries.GetStatsForOverall();
    const ExportStatsItem year = queries.GetStatsForPeriod(today.AddDays(-365), today);
    queries.GetBestRating(StatsTimeManipulator::AllTime, StatsGameType::All);
    queries.GetConfigurations();
    // TournamentsTop5 is the last type, so the loop reaches each row of the providers. The texts
    // are thrown away: what counts is that they can be made.
    for (int type = 0; type <= static_cast<int>(StatsItemType::TournamentsTop5); ++type) {
      const auto& parameter = StatsParameterProvider::Of(StatsItemType{type});
      parameter.GetTextValue(all);
      parameter.GetDescription(year, all, 365);
    }
    const auto columns = StatsTimeManipulator::GetDatesForGraph(
        StatsTimeFilter::AllTime, manager->FirstDay(), today, manager->IsMoreThanTwelveMonths());
    // The trap ends the process, by which the fuzzer keeps the input that led to so many columns.
    if (columns.size() > 200) __builtin_trap();
  }
};

Player& ThePlayer() {
  static Player player;
  return player;
}

}  // namespace
}  // namespace stats

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  const std::filesystem::path inputs = (*arguments)[*count - 1];  // the folder is named last
  engine::WriteWhole(inputs / "file", stats::ThePlayer().Example());
  return 0;
}

// Begins the game with any bytes as the file of its statistics, and shows them.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  stats::ThePlayer().Look({data, data + size});
  return 0;
}
