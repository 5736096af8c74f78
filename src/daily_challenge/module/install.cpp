/*
 * Builds the objects of the daily challenges and binds them in the game's container under their
 * types and interfaces. The order follows the references they take: settings, then progress, the
 * sender, the calendar data, pictures and cache, the content, and at last the module with its
 * windows. The two adapters for the rest of the game come at the end, because they need the
 * finished module, content and sender.
 */
#include "daily_challenge/module/install.h"

#include "awards/pictures/sprite_service.h"
#include "core/container/project_context.h"
#include "daily_challenge/module/daily_challenge_cups_provider.h"
#include "daily_challenge/module/sudoku_awards_adapter_challenges.h"
#include "daily_challenge/module/sudoku_dc_controller.h"
#include "daily_challenge/progress/daily_challenge_notification_controller.h"
#include "engine/scene/settings.h"
#include "puzzle/save/game_history.h"
#include "services/local/local_plugins.h"

namespace daily_challenge {

using core::Service;

void Install(core::ProjectContext& game) {
  auto& data = Service<core::IDataProvider>();
  // When nothing can be loaded from the file, default settings are bound instead, so the code
  // below can count on an object being there.
  auto& settings = game.Bind<DailyChallengeSettings>(std::make_unique<DailyChallengeSettings>(
      engine::LoadSettings<DailyChallengeSettings>("settings/daily_challenge.json")
          .value_or(DailyChallengeSettings())));
  const services::OnlineSettings& online = Service<services::LocalPlugins>().Settings();
  // These three fields are set after loading, so the online values replace whatever the file held
  // for them.
  settings.Url = online.Address("daily_challenge");
  settings.EnabledStarsProgressFeature = online.IsSwitch("month_stars", "on");
  settings.Graphics2DStyle = online.IsSwitch("flat_cups", "on");
  auto& progress = game.Bind<DailyChallengeDataController>(
      std::make_unique<DailyChallengeDataController>(settings, data));
  game.Bind<DailyChallengeNotificationController>(
      std::make_unique<DailyChallengeNotificationController>(
          Service<services::ILumoAppController>(), Service<services::NotificationsController>(),
          Service<ui::LocalizationController>()));

  auto& sender = game.Bind<SudokuDcAppStateSender>(
      std::make_unique<SudokuDcAppStateSender>(SudokuDcAppStateSender::Services{
          Service<services::ILumoAppController>(), data, Service<puzzle::ISaveManager>(),
          Service<puzzle::LevelProviders>(), Service<puzzle::CrossSceneData>(),
          Service<puzzle::StartLevelController>()}));
  // Progress is built before the sender exists, so it gets this test afterwards, and before it
  // begins to follow the history. Inside the lambda, game is the record of a played game and hides
  // the container of the same name.
  progress.IsLevelOfDay = [&sender](const puzzle::GameRecord& game) {
    return sender.MayBeLevelOf(game.Day, game.Mode, game.Difficulty, game.LevelId);
  };
  Service<puzzle::GameHistory>().Follow(progress, puzzle::GameHistory::Earlier::Unknown);
  auto& calendar = game.Bind<DailyChallengeCalendarDataController>(
      std::make_unique<DailyChallengeCalendarDataController>(progress));
  // The same sender again under two interfaces. A plain pointer is handed over here, as ownership
  // already went along with the first binding.
  game.Bind<ISudokuDcAppStateSender>(&sender);
  game.Bind<IDailyChallengeAppStateSender>(&sender);

  auto& pictures = game.Bind<awards::ISpriteService>(
      std::make_unique<awards::SpriteService>(Service<core::ResourcesProvider>()));
  auto& cups = game.Bind<IDailyChallengeCupsProvider>(
      std::make_unique<DailyChallengeCupsProvider>(pictures));
  auto& cache =
      game.Bind<DailyChallengeCacheManager>(std::make_unique<DailyChallengeCacheManager>(data));
  engine::Node& node = engine::Node::Make("DailyChallengeController", &game.Owner());
  auto& content = node.Add<DailyChallengeResourceManager>();
  content.Initialize({settings, Service<services::ILumoAppController>(),
                      Service<services::LumoAbController>(), progress, cache, sender, data,
                      Service<core::IJsonProvider>(), cups});
  game.Bind<DailyChallengeResourceManager>(&content);

  // The windows hang under the persistent root and not under the node made above. They are
  // initialised before the module gets them.
  auto& windows = *engine::Template::Named("daily_challenge/windows")
                       ->Instantiate<ui::WindowsManager>(&engine::World::Get().Persistent().Root());
  windows.Initialize(&Service<ui::ILocalizationListener>());
  auto& module = node.Add<DailyChallengeController>();
  module.Initialize({settings, progress, calendar, cache, sender, windows});
  game.Bind<IDailyChallengeController>(&module);
  game.Bind<ISudokuDcController>(std::make_unique<SudokuDcController>(module, sender));
  // The adapter subscribes to the content and the sender in its constructor, so both must exist by
  // now.
  game.Bind<awards::IAwardsAdapterChallenges>(std::make_unique<SudokuAwardsAdapterChallenges>(
      progress, content, sender, Service<puzzle::DbProvider>()));
}

}  // namespace daily_challenge
