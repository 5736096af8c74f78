/*
 * Measures how long the player was gone and, on the return, either lifts the splash or swaps the
 * current screen for the start screen. The time of leaving is kept twice: in memory for a return
 * within the same run, and in the data provider for the next launch, where the constructor turns
 * it into a flag and deletes it. A return after more than the timeout passes IsCandidate and the
 * delay requests before ForceQuit loads the menu scene. The splash put up on leaving stays over
 * that load and fades once a scene is there.
 */
#include "app/sleep_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "core/util/text_extensions.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas_group.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "puzzle/analytics/error_handler.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/session/cross_scene_data.h"
#include "services/ads/i_rewarded_manager.h"
#include "ui/contract/i_screen.h"
#include "ui/themes/global_fade.h"

namespace app {

using core::Service;
using services::LumoAppState;

// WasAwayForLong uses both references, so _wasTimeoutEnd has to stay declared after them in the
// class. It also has to run before the Delete below, which removes the entry that it reads.
SleepController::SleepController(services::ILumoAppController& app,
                                 services::IConfigController& config, core::IDataProvider& data)
    : _configController(config), _dataProvider(data), _wasTimeoutEnd(WasAwayForLong()) {
  // It was of the last run. Should this one crash, the player was there.
  data.Delete(EnterInBackgroundKey);
  app.AppStateChanged.Add<&SleepController::OnAppStateChanged>(this);
  app.EngineFocusChanged.Add<&SleepController::OnEngineFocusChanged>(this);
}

// A negative ss_delay is reported and counts as 0, so that any measurable absence is then a long
// one.
double SleepController::Timeout() const {
  const double delay = _configController.GetConfigValue("app", ForceQuitConfig()).ss_delay;
  if (delay >= 0) return delay;
  puzzle::ErrorHandler::Send({.ObjectName = "ss_delay"});
  return 0;
}

bool SleepController::WasAwayForLong() const {
  // Without a number under the key the answer is false. With a delay of 900, 901 seconds away
  // count as long and exactly 900 do not.
  const auto left = core::ParseInteger(_dataProvider.GetValue<std::string>(EnterInBackgroundKey));
  return left && engine::Clock::Get().UtcNow().SecondsSince({*left}) > Timeout();
}

// Compares with Now, not with UtcNow as the absences do. The very moment of the date already
// counts as reached.
bool SleepController::IsCorrectDcDate(const engine::DateTime& date) {
  return engine::Clock::Get().Now() >= date;
}

// Lost focus only stores the time; the splash and the check of the absence belong to
// OnAppStateChanged. Regained focus deletes the stored entry but leaves _enterInBackgroundTime
// alone, since OnAppStateChanged may still have to measure from it.
void SleepController::OnEngineFocusChanged(bool hasFocus) {
  if (hasFocus)
    _dataProvider.Delete(EnterInBackgroundKey);
  else
    SaveTimeEnterInBackground();
}

// A program that is killed later has the time on the disk.
void SleepController::SaveTimeEnterInBackground() {
  _enterInBackgroundTime = engine::Clock::Get().UtcNow();
  _dataProvider.SetValue(EnterInBackgroundKey, std::to_string(_enterInBackgroundTime.Ticks));
  _dataProvider.ForceSave();
}

void SleepController::OnAppStateChanged(LumoAppState state) {
  const bool wasInBackground = std::exchange(_isInBackground, state == LumoAppState::background);
  // Only the step into the background counts. A second report of the same state neither stores a
  // new time nor covers again.
  if (_isInBackground && !wasInBackground) {
    SaveTimeEnterInBackground();
    Cover();
  }
  if (!wasInBackground || _isInBackground) return;
  const double away = engine::Clock::Get().UtcNow().SecondsSince(_enterInBackgroundTime);
  if (away <= Timeout() || !IsCandidate()) return Uncover();

  // The shortest delay wins: requests of 5 and 2 seconds lead to ForceQuit after 2. Without
  // requests, or with one of 0 or less, it comes at once. The splash is not lifted on this path,
  // so it hides the wait.
  const auto soonest = std::ranges::min_element(_delayRequests, {},
                                                [](const auto& request) { return request.second; });
  if (soonest == _delayRequests.end() || soonest->second <= 0) return ForceQuit();
  engine::Tween::Call(this, soonest->second, [this] { ForceQuit(); }).Unscaled();
}

void SleepController::Cover() {
  // Hangs on the persistent root, not on the scene, because ForceQuit needs it to last through
  // LoadScene.
  if (!_splash)
    _splash = engine::Template::Named("menus/start/splash")
                  ->Instantiate(&engine::World::Get().Persistent().Root());
}

void SleepController::Uncover() {
  if (_splash) _splash->Destroy();
}

// Levels, and the pages that hang on the start screen. Modules with screens of their own say so.
bool SleepController::IsCandidate() const {
  using namespace puzzle::WindowsId;
  // These three refuse first, so that not even a sleep processor can bring the start screen over
  // them.
  const std::string top = Service<ui::IScreen>().TopScreenId();
  if (top == AwardsScreen || Service<liveops::ILiveOpsScreen>().IsActive() ||
      Service<daily_challenge::ISudokuDcController>().IsCalendarActive())
    return false;
  if (core::SceneHelper::CurrentScene == core::ProjectScenes::Game) return true;
  const auto pages = {OptionsWindow,    SettingsWindow, HowToPlay,        TutorialWindow,
                      AboutWindow,      Help,           Messages,         PrivacyRights,
                      MathPuzzleWindow, Statistics,     StatisticsFilter, StatisticsReset};
  // Pages count in the menu scene only. The start screen by itself is none of them, so there the
  // processors alone decide.
  const bool isPage = top.starts_with("stats_") ||
                      std::ranges::any_of(pages, [&](const char* page) { return top == page; });
  return (core::SceneHelper::CurrentScene == core::ProjectScenes::Menu && isPage) ||
         std::ranges::any_of(_sleepProcessors, &ISleepProcessor::ShouldProcess);
}

// A level that began on another screen than the start screen leads back there.
void SleepController::OpenScreenOfLevel() const {
  using namespace puzzle;
  const auto& level = Service<CrossSceneData>();
  // The type is read from the level's meta info, so this must run before ForceQuit puts the
  // default one in its place.
  const GameType type = ToGameType(level.LevelMetaInfo().get());
  if (type == GameType::LiveOps && core::SceneHelper::CurrentScene == core::ProjectScenes::Game) {
    SudokuAnalytics::SendScreen(WindowsId::LiveOpsScreen, WindowsId::ForceQuid);
    Service<liveops::ILiveOpsScreen>().OpenFromGame();
  } else if (type == GameType::DailyChallenge && level.GameStartedFromCalendar) {
    Service<daily_challenge::ISudokuDcController>().OpenCalendar(
        daily_challenge::ShowCalendarPlacement::game_screen, WindowsId::ForceQuid);
  }
}

void SleepController::ForceQuit() {
  Service<services::IRewardedManager>().Abort();
  engine::Guard("going back to a level's screen", [this] { OpenScreenOfLevel(); });
  // Asked again here, since a level or a page may have been the reason, and processors that want
  // nothing are not told.
  for (ISleepProcessor* processor : _sleepProcessors)
    if (processor->ShouldProcess()) processor->OnHandle();
  auto& level = Service<puzzle::CrossSceneData>();
  level.SetLevelMetaInfo(std::make_shared<puzzle::DefaultLevelMetaInfo>());
  level.From = puzzle::WindowsId::ForceQuid;
  OnLoadMenu.Raise();
  ui::GlobalFade::Instance()->ShowInstant();
  // The start screen comes out of the cover.
  if (_splash)
    engine::World::Get().SceneLoaded.Add(_splash.Get(), [this](auto...) {
      FadeTo(*_splash->Get<engine::CanvasGroup>(), 0, ui::GlobalFade::DurationHide)
          .Unscaled()
          .Then([this] { Uncover(); });
    });
  // Comes after the handler has been added, which waits for the end of this very load.
  core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
}

}  // namespace app
