#include "app/boot_road.h"

#include "app/contract/game_data.h"
#include "app/sleep_controller.h"
#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "core/util/text_extensions.h"
#include "daily_challenge/contract/i_sudoku_dc_app_state_sender.h"
#include "game_screen/game_window_controller.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/save/game_history.h"
#include "puzzle/session/level_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/device/deep_link_helper.h"
#include "ui/contract/i_screen.h"
#include "ui/themes/global_fade.h"

namespace app {
namespace {

using core::Service;
using namespace puzzle;

constexpr const char* LevelOnBoardingKey = "ab_onbrd_new_use";  // the first level has been given
constexpr const char* PauseKey = game_screen::LevelPause::Key;

void LoadMenu() { core::SceneHelper::LoadScene(core::ProjectScenes::Menu); }

// It lies over the start screen, which opens in the scene's first frame.
void LoadMathPuzzle() {
  Service<ui::IScreen>().Cover([] {
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu, [] {
      engine::Tween::Call(&engine::World::Get(), 0,
                          [] { Service<math_puzzle::IMathPuzzleController>().ReopenWindow(); });
    });
  });
}

// A new player begins with an easy level, once. Whoever has played before, here or in an earlier
// edition, is none.
bool LoadFirstLevel(core::IDataProvider& data) {
  if (!Service<services::AppSpecificAbTestController>().IsLevelOnBoarding() ||
      data.HasKey(LevelOnBoardingKey) || Service<GameHistory>().HasGames())
    return false;
  data.SetValue(LevelOnBoardingKey, true);
  auto& level = Service<CrossSceneData>();
  level.SetLevelMetaInfo(std::make_shared<DefaultLevelMetaInfo>());
  level.Config = Service<LevelProviders>().Default.GetLevelData(
      StartLevelController::GameMode(), LevelDifficulty::Easy, GameType::Default);
  level.Data = nullptr;
  ui::GlobalFade::Instance()->ShowInstant();
  core::SceneHelper::LoadScene(core::ProjectScenes::Game);
  return true;
}

// The level of a day, as long as it is that day's or a later one.
std::optional<engine::DateTime> DateOf(const GameData& record) {
  const auto ticks = core::ParseInteger(record.DcDate);
  const engine::DateTime date{ticks.value_or(-1)};
  const bool isDate =
      ticks && *ticks >= 0 && *ticks < engine::DateTime::FromParts(9999, 1, 1).Ticks;
  return isDate && SleepController::IsCorrectDcDate(date) ? std::optional(date) : std::nullopt;
}

bool LoadLevel(const GameData& record, bool isPaused) {
  auto& start = Service<StartLevelController>();
  std::shared_ptr<const ILevelMetaInfo> meta = std::make_shared<DefaultLevelMetaInfo>();
  std::optional<LevelProgress> saved;
  if (!record.IsDcLevel) {
    saved = start.TryGetSavedProgress(record.Mode);
  } else if (const auto date = DateOf(record)) {
    auto day = std::make_shared<daily_challenge::DcLevelInfo>();
    day->Date = *date;
    meta = std::move(day);
    saved = start.TryGetDcSavedProgress(*date);
  }
  if (!saved) return false;
  if (record.IsDcLevel)
    Service<daily_challenge::ISudokuDcAppStateSender>().SetGameId(
        SudokuAnalytics::GetGameId(*saved->Level, GameType::DailyChallenge));
  // Paused levels open paused, however often the program ends in them.
  Service<core::IDataProvider>().SetValue(PauseKey, isPaused);
  ui::GlobalFade::Instance()->ShowInstant();
  start.LoadSavedGame(std::move(*saved), std::move(meta), WindowsId::MainMenuWindow,
                      WindowsId::SplashWindow, isPaused);
  return true;
}

}  // namespace

void LoadNextScene() {
  using services::DeepLinkHelper;
  DeepLinkHelper::GetDeepLink();
  if (!DeepLinkHelper::CachedDeepLink.empty())
    return core::SceneHelper::LoadScene(core::ProjectScenes::Menu,
                                        [] { DeepLinkHelper::ProcessDeepLink(); });

  // The record serves once: a level that can't be opened must not be tried at every start.
  auto& data = Service<core::IDataProvider>();
  const bool isTooLate = Service<SleepController>().IsTimeoutEnd();
  const auto record = data.GetValue<GameData>(GameData::Key);
  const bool isPaused = data.GetValue(PauseKey, false);
  data.SetValue(GameData::Key, GameData());
  data.SetValue(PauseKey, false);

  if (LoadFirstLevel(data)) return;
  if (!record.LoadGameScene || isTooLate) return LoadMenu();
  if (record.IsMathPuzzle) return LoadMathPuzzle();
  if (!LoadLevel(record, isPaused)) LoadMenu();
}

}  // namespace app
