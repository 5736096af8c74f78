#include "app/sleep_controller.h"

#include <algorithm>

#include "app/contract/scene_helper.h"
#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "engine/scene/tween.h"
#include "puzzle/analytics/error_handler.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/session/cross_scene_data.h"
#include "ui/contract/i_screen.h"
#include "ui/themes/global_fade.h"

namespace app {

using core::ProjectContext;
using services::LumoAppState;

SleepController::SleepController(services::ILumoAppController& app,
                                 services::IConfigController& config, core::IDataProvider& data)
    : _configController(config), _dataProvider(data), _wasTimeoutEnd(WasAwayForLong()) {
  app.AppStateChanged.Add<&SleepController::OnAppStateChanged>(this);
  app.EngineFocusChanged.Add<&SleepController::OnEngineFocusChanged>(this);
}

double SleepController::Timeout() const {
  const double delay = _configController.GetConfigValue("app", ForceQuitConfig()).ss_delay;
  if (delay >= 0) return delay;
  puzzle::ErrorHandler::Send({.ObjectName = "ss_delay"});
  return 0;
}

bool SleepController::WasAwayForLong() const {
  const auto left = core::ParseInteger(_dataProvider.GetValue<std::string>(EnterInBackgroundKey));
  return left && engine::Clock::Get().UtcNow().SecondsSince({*left}) > Timeout();
}

bool SleepController::IsCorrectDcDate(const engine::DateTime& date) {
  return engine::Clock::Get().Now() >= date;
}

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
  if (_isInBackground && !wasInBackground) SaveTimeEnterInBackground();
  if (!wasInBackground || _isInBackground) return;
  const double away = engine::Clock::Get().UtcNow().SecondsSince(_enterInBackgroundTime);
  if (away <= Timeout() || !IsCandidate()) return;

  const auto soonest = std::ranges::min_element(_delayRequests, {},
                                                [](const auto& request) { return request.second; });
  if (soonest == _delayRequests.end() || soonest->second <= 0) return ForceQuit();
  engine::Tween::Call(this, soonest->second, [this] { ForceQuit(); }).Unscaled();
}

// Levels, and the pages that hang on the start screen. Modules with screens of their own say so.
bool SleepController::IsCandidate() const {
  using namespace puzzle::WindowsId;
  if (SceneHelper::CurrentScene == ProjectScenes::Game) return true;
  const std::string top = ProjectContext::GetInstance<ui::IScreen>()->TopScreenId();
  const auto pages = {OptionsWindow,  SettingsWindow,   HowToPlay,
                      TutorialWindow, AboutWindow,      MathPuzzleWindow,
                      Statistics,     StatisticsFilter, StatisticsReset};
  const bool isPage = std::ranges::any_of(pages, [&](const char* page) { return top == page; });
  return (SceneHelper::CurrentScene == ProjectScenes::Menu && isPage) ||
         std::ranges::any_of(_sleepProcessors, &ISleepProcessor::ShouldProcess);
}

void SleepController::ForceQuit() {
  for (ISleepProcessor* processor : _sleepProcessors)
    if (processor->ShouldProcess()) processor->OnHandle();
  auto& level = *ProjectContext::GetInstance<puzzle::CrossSceneData>();
  level.SetLevelMetaInfo(std::make_shared<puzzle::DefaultLevelMetaInfo>());
  level.From = puzzle::WindowsId::ForceQuid;
  OnLoadMenu.Raise();
  ui::GlobalFade::Instance()->ShowInstant();
  SceneHelper::LoadScene(ProjectScenes::Menu);
}

}  // namespace app
