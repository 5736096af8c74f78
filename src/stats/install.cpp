/*
 * Builds the trends and the statistics and binds them for the rest of the game. Both functions
 * fetch services such as the data provider and the game history, so those have to be bound before.
 * Each makes its part first and then lets it follow the history, from which the levels come. Where
 * statistics are switched off, plain base classes stand in for two of the services.
 */
#include "stats/install.h"

#include "awards/contract/awards_adapters.h"
#include "core/container/project_context.h"
#include "core/web/server_settings.h"
#include "puzzle/progress/game_helpers.h"
#include "stats/answers/stats_trends.h"
#include "stats/game/cached_event_controller.h"
#include "stats/game/stats_events_sender.h"
#include "stats/screens/sudoku_stats_wrapper.h"
#include "stats/trends/trend_provider_composite.h"

namespace stats {

using core::Service;

namespace {

// An earlier edition kept how the last level ended until the next one began.
struct LastGameResult {
  static constexpr const char* Key = "trends_last_game_result";

  puzzle::GameType GameType = puzzle::GameType::Default;
  puzzle::GameMode GameMode = puzzle::GameMode::Classic;
  puzzle::LevelDifficulty Difficulty = puzzle::LevelDifficulty::Undefined;
  bool IsWin = false;

  using Described = engine::Fields<&LastGameResult::GameType, &LastGameResult::GameMode,
                                   &LastGameResult::Difficulty, &LastGameResult::IsWin>;
};

}  // namespace

void InstallTrends(core::ProjectContext& game) {
  // The composite below is given the same settings object by reference.
  auto& settings = game.Bind<IUsersBeatenPercentileProvider>(
      std::make_unique<TrendsSettings>(TrendsSettings::Load()));
  auto& trends = game.Bind<ITrendsProviderComposite>(std::make_unique<TrendProviderComposite>(
      Service<core::IDataProvider>(), Service<puzzle::IStatisticsProvider>(),
      Service<ui::LocalizationController>(), settings));
  // The same object under a second interface. A plain pointer is passed, so ownership stays with
  // the binding above.
  game.Bind<ITrendEventObserver>(&trends);
  auto& data = Service<core::IDataProvider>();
  // The default must say that the level was won: the struct's own default is false, and a player
  // without this key would be given a loss that did not happen.
  const auto last = data.GetValue(LastGameResult::Key, LastGameResult{.IsWin = true});
  if (!last.IsWin)
    trends.OnEvent({TrendDataType::Win, last.GameType, last.GameMode, last.Difficulty, false});
  // Removed whether it was a win or a loss, so that a loss is told once and not at each start.
  data.Delete(LastGameResult::Key);
  // Comes after the old result has been told, so that this loss stands before the levels of the
  // history.
  Service<puzzle::GameHistory>().Follow(trends);
}

void InstallStatistics(core::ProjectContext& game) {
  auto& config = Service<services::IConfigController>();
  // Without a value in the configuration the default of 0 keeps the statistics off.
  if (puzzle::ConfigHelper::GetIntLikeBool("statistics_enabled", 0) == 1) {
    auto& data = Service<core::IDataProvider>();
    auto& collector = engine::Node::Make("stats", &game.Owner()).Add<StatsCollector>();
    auto& manager = game.Bind<StatsManager>(std::make_unique<StatsManager>(
        StatsManager::InitializationData{Service<services::ILumoAppController>(), data,
                                         Service<core::IWebRequestProvider>(), config,
                                         core::ServerSettings::GetLinkObject("Stats"), collector},
        StatsSettings::Load()));
    // The manager is caught by reference and so has to live as long as this subscription, which is
    // made in the name of the game context.
    Service<services::ILumoAppController>().RemoveUserData.Add(
        &game, [&](const services::UserDataRemoval&) { manager.Forget(); });
    game.Bind<StatsTrends>(std::make_unique<StatsTrends>(manager, data));
    auto& history = Service<puzzle::GameHistory>();
    history.Follow(game.Bind<StatsEventsSender>(
        std::make_unique<StatsEventsSender>(manager, Service<awards::IAwardsAdapterEvents>())));
    auto& sender = game.Bind<StatsAppStateSender>(std::make_unique<StatsAppStateSender>());
    // Unless configured otherwise the statistics are not silent and trends are on. The wrapper is
    // given the sender bound just above.
    game.Bind<IStatsWrapper>(std::make_unique<SudokuStatsWrapper>(
        config.GetConfigValue("statistics_silent", 0) == 1,
        config.GetConfigValue("trends_enabled", 1) == 1, sender));
    game.Bind<ICachedEventController>(
        std::make_unique<CachedEventController>(manager, Service<puzzle::ISaveManager>(), history));
  } else {
    // These answer false or an empty text and do nothing, so callers can ask for both services
    // without a check. StatsManager, StatsTrends and the two senders are not bound in this case.
    game.Bind<IStatsWrapper>(std::make_unique<IStatsWrapper>());
    game.Bind<ICachedEventController>(std::make_unique<ICachedEventController>());
  }
}

}  // namespace stats
