/*
 * Binds the puzzle's services into the project context in three steps, each built from references
 * to what was bound before. Settings come first, because the level data builder and the session
 * analytics take GlobalSettings. The levels step puts saves, statistics and history on one
 * database, and the play step looks up that history, the saves and CrossSceneData, so the order
 * has to be settings, levels, play. Services such as IDataProvider, ILumoAppController and the ad
 * managers are looked up but not bound in these steps, so they have to be bound beforehand.
 */
#include "puzzle/session/install.h"

#include "core/container/device_type_provider.h"
#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "puzzle/analytics/session_analytics.h"
#include "puzzle/model/level_data_builder.h"
#include "puzzle/model/score_settings.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/progress/user_profile_manager.h"
#include "puzzle/progress/win_rate_controller.h"
#include "puzzle/save/game_history.h"
#include "puzzle/save/save_manager.h"
#include "puzzle/save/statistics_provider.h"
#include "puzzle/session/level_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/config/config_controller.h"
#include "services/device/screen_auto_lock_adapter.h"
#include "services/session/lumo_app_controller.h"

namespace puzzle {

using core::Service;
using services::ILumoAppController;

void InstallSettings(core::ProjectContext& game) {
  game.Bind<ScoreHandlersSettings>(ScoreHandlersSettings::Load());
  auto& configs = game.Bind<ISettingsConfigManager>(std::make_unique<SettingsConfigManager>());
  auto& settings =
      game.Bind<GlobalSettings>(GlobalSettings::LoadOrDefault(configs.CurrentSettingsConfig()));
  auto& autoLock = game.Bind<services::IScreenAutoLockStateProvider>(
      std::make_unique<services::ScreenAutoLockAdapter>());
  // The handler below runs on a change, so the stored value is applied once by hand.
  autoLock.SetState(settings.GetValue(SettingsItemType::ScreenAutoLock));
  // The captures refer to the bound services, not to locals, and hold for as long as both stay
  // bound.
  settings.Changed.Add(&game, [&](SettingsItemType item) {
    if (item == SettingsItemType::ScreenAutoLock) autoLock.SetState(settings.GetValue(item));
  });
}

void InstallLevels(core::ProjectContext& game) {
  auto& db = game.Bind<DbProvider>(
      std::make_unique<DbProvider>(SqliteMigrationTool(SqliteMigrationToolSettings::Load())));
  db.Vacuum();
  game.Bind<ILevelDataBuilder>(std::make_unique<LevelDataBuilder>(Service<GlobalSettings>()));
  auto& saves = game.Bind<ISaveManager>(std::make_unique<SaveManager>(db));
  auto& storages = game.Bind<BoardStorageProvider>(std::make_unique<BoardStorageProvider>());
  auto& levels = game.Bind<LevelProviders>(std::make_unique<LevelProviders>(storages, saves));
  // The two need each other: LevelProviders is built with the saves, so the saves are handed its
  // default provider afterwards.
  saves.SetLegacyLevelsProvider(levels.Default);
  game.Bind<CrossSceneData>(std::make_unique<CrossSceneData>());
  game.Bind<IStatisticsProvider>(std::make_unique<StatisticsProvider>(db));
  game.Bind<core::IDeviceTypeProvider>(std::make_unique<core::DeviceTypeProvider>());

  auto& data = Service<core::IDataProvider>();
  auto& history = game.Bind<GameHistory>(std::make_unique<GameHistory>(db, saves, data));
  auto& player = game.Bind<UserProfileManager>(std::make_unique<UserProfileManager>(data));
  auto& games = game.Bind<GameProfileManager>(std::make_unique<GameProfileManager>(data));
  history.Follow(games);
  // The handler uses saves, player and games long after this function has returned, so these three
  // have to live as long as the event can be raised.
  Service<ILumoAppController>().RemoveUserData.Add(&game, [&](const services::UserDataRemoval&) {
    saves.ClearAllData();
    player.ClearAllUserData();
    games.Forget();
  });
}

void InstallPlay(core::ProjectContext& game) {
  auto& app = Service<ILumoAppController>();
  // Bind returns the bound controller, so it is bound and followed by the history in one
  // expression.
  Service<GameHistory>().Follow(
      game.Bind<UnlockDifficultyController>(std::make_unique<UnlockDifficultyController>(
          Service<services::IConfigController>(), Service<core::IDataProvider>())));
  game.Bind<SessionAnalytics>(std::make_unique<SessionAnalytics>(app, Service<GlobalSettings>()));
  game.Bind<WinRateController>(std::make_unique<WinRateController>(WinRateStorageReduced::Load()));
  game.Bind<StartLevelController>(std::make_unique<StartLevelController>(
      Service<services::IAdsSudokuManager>(), Service<ISaveManager>(), Service<CrossSceneData>(),
      Service<services::IAdWarningController>()));
  auto& events = game.Bind<LevelEventsProvider>(std::make_unique<LevelEventsProvider>());
  const auto& tests = Service<services::AppSpecificAbTestController>();
  // The test's number is cast straight to DiffProgressType, so the numbers used by the test and
  // the values of the enum have to stay in step.
  game.Bind<DiffProgressController>(std::make_unique<DiffProgressController>(events))
      .Initialize(static_cast<DiffProgressType>(tests.DiffProgressType()));
}

}  // namespace puzzle
