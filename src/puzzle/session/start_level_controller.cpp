/*
 * Starts a level from the menus: it puts the level, its progress and its meta info into the data
 * shared between scenes, covers the screen and loads the game scene. StartLevelWithAds leads
 * through an optional warning to StartWithInterstitial, and OnAdStateChanged finishes the start
 * once the ad is over or when there is none. LoadSavedGame goes to the scene without an ad.
 * Loading the menu cancels a start that still waits for its ad.
 */
#include "puzzle/session/start_level_controller.h"

#include "app/contract/i_sleep_controller.h"
#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "engine/base/log.h"
#include "menus/contract/select_difficulty_window.h"
#include "services/config/config_controller.h"
#include "ui/contract/i_screen.h"

namespace puzzle {

using core::ProjectContext;
using services::AdState;

StartLevelController::StartLevelController(services::IAdsSudokuManager& adsManager,
                                           ISaveManager& saveManager,
                                           CrossSceneData& crossSceneData,
                                           services::IAdWarningController& adWarningController)
    : _adsManager(adsManager),
      _saveManager(saveManager),
      _crossSceneData(crossSceneData),
      _adWarningController(adWarningController) {
  core::Service<app::ISleepController>().OnLoadMenu.Add<&StartLevelController::OnLoadMenu>(this);
}

// The configured name wins; one that matches no mode falls back to the current mode.
puzzle::GameMode StartLevelController::GameMode() {
  const std::string name = services::ConfigValue("game_mode", std::string());
  return engine::EnumFrom<puzzle::GameMode>(name).value_or(GameModeHelper::CurrentGameMode);
}

std::optional<LevelProgress> StartLevelController::TryGetSavedProgress(
    puzzle::GameMode mode) const {
  // A mode without a last saved difficulty has nothing to continue, so no load is tried.
  if (!_saveManager.TryGetLastSavedDifficulty(mode)) return std::nullopt;
  return _saveManager.LoadLevelProgress(mode);
}

std::optional<LevelProgress> StartLevelController::TryGetDcSavedProgress(
    const engine::DateTime& date) const {
  return _saveManager.LoadDcLevelProgress(date);
}

// Ways to start ----------------------------------------------------------------------------------

void StartLevelController::StartLevelFromSelector(engine::Node* button, bool isTabletAnimation) {
  auto saved = TryGetSavedProgress();
  if (saved) {
    // Moving the members out leaves the optional itself filled, so has_value() below still tells
    // whether there was a save.
    _crossSceneData.Config = std::move(saved->Level);
    _crossSceneData.Data = std::move(saved->Data);
  }
  _crossSceneData.SetLevelMetaInfo(std::make_shared<DefaultLevelMetaInfo>());
  _crossSceneData.StartingGameWindowId = core::Service<ui::IScreen>().TopScreenId();
  if (auto* sheet = ProjectContext::GetInstance<menus::ISelectDifficultyWindow>())
    sheet->Open({.GameMode = GameMode(),
                 .IsProgressExist = saved.has_value(),
                 .RestartEnabled = saved.has_value(),
                 .AdsInterstitialPlacement = services::AdsPlacements::GameStartInterstitial,
                 .ButtonRt = button,
                 .IsTabletAnimation = isTabletAnimation});
}

// True means that a save was found and the start is under way; the scene itself may load much
// later, after an ad.
bool StartLevelController::TryContinueLevel(std::string fromScreenId, Action beforeOpen) {
  auto saved = TryGetSavedProgress();
  if (!saved) return false;
  // Asked now, because the action below may run when another screen is on top.
  if (fromScreenId.empty()) fromScreenId = core::Service<ui::IScreen>().TopScreenId();
  // Held by pointer, since the lambda's own copies are const and the progress must be moved out of
  // it. That works for a single run of the action only.
  const auto progress = std::make_shared<LevelProgress>(std::move(*saved));
  StartLevelWithAds(services::AdsPlacements::GameStartInterstitial, [=, this] {
    // Runs before the shared data is filled, so what it writes to the level, its data, the meta
    // info or the screen ids is replaced.
    if (beforeOpen) beforeOpen();
    PrepareCrossSceneData(std::move(*progress), std::make_shared<DefaultLevelMetaInfo>(),
                          fromScreenId, fromScreenId);
  });
  return true;
}

void StartLevelController::LoadSavedGame(LevelProgress progress,
                                         std::shared_ptr<const ILevelMetaInfo> levelMetaInfo,
                                         const std::string& startId, const std::string& from,
                                         bool isPause) {
  // Must come before the next call, which moves the meta info away.
  if (ToGameType(levelMetaInfo.get()) == GameType::DailyChallenge)
    _crossSceneData.GameStartedFromCalendar = false;
  PrepareCrossSceneData(std::move(progress), std::move(levelMetaInfo), startId, from);
  // Set separately, as PrepareCrossSceneData leaves this flag alone.
  _crossSceneData.IsPause = isPause;
  core::Service<ui::IScreen>().Cover([this] {
    // Counts as an attempt like a start with ads, though no ad is asked for here.
    _adsManager.AddLevelAttempt();
    core::SceneHelper::LoadScene(core::ProjectScenes::Game);
  });
}

// Takes over the level and its data, so the caller's progress is used up afterwards.
void StartLevelController::PrepareCrossSceneData(
    LevelProgress progress, std::shared_ptr<const ILevelMetaInfo> levelMetaInfo,
    const std::string& startId, const std::string& from) {
  _crossSceneData.SetLevelMetaInfo(std::move(levelMetaInfo));
  _crossSceneData.Config = std::move(progress.Level);
  _crossSceneData.Data = std::move(progress.Data);
  _crossSceneData.StartingGameWindowId = startId;
  _crossSceneData.From = from;
}

// The start --------------------------------------------------------------------------------------

void StartLevelController::StartLevelWithAds(const std::string& placement, Action beforeOpen,
                                             Action onClosed) {
  // Kept until the ad is over or the menu loads; another start in the meantime replaces it.
  _closeCallback = std::move(onClosed);
  // Clears what an earlier return to the menu has left, or OnAdStateChanged would stop short of
  // the game scene.
  _isTransitionToMenu = false;
  // Copies the placement and the action, because the start may run after this method has returned
  // and its references are gone.
  const Action start = [=, this] { StartWithInterstitial(placement, beforeOpen); };
  // If a warning is shown, it has been given the start to go on with; otherwise the screen is
  // covered at once.
  if (!_adWarningController.TryShowAdWarning(placement, start))
    core::Service<ui::IScreen>().Cover(start);
}

void StartLevelController::StartWithInterstitial(const std::string& placement,
                                                 const Action& beforeOpen) {
  // Counted before the level is prepared, so a failed preparation is an attempt too.
  _adsManager.AddLevelAttempt();
  // The screen is covered: whatever fails here must lead to something that lifts the curtain.
  if (beforeOpen && !engine::Guard("preparing a level", beforeOpen)) {
    // Listeners hear of the failure before the menu scene is requested, and no ad is shown on this
    // path.
    PreparingFailed.Raise();
    return core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
  }
  // Without an ad nobody would report its end, so the closed state is passed on directly and both
  // cases finish in the same place.
  if (_adsManager.ShowInterstitial(placement))
    _adsManager.InterstitialStateChanged.Add<&StartLevelController::OnAdStateChanged>(this);
  else
    OnAdStateChanged(AdState::closed);
}

void StartLevelController::OnAdStateChanged(AdState state) {
  // Other states are steps on the way; only the end of the ad, or the lack of one, lets the start
  // go on.
  if (state != AdState::closed && state != AdState::noads) return;
  // Comes before the scene is loaded, so that the ad's later states can't start it a second time.
  _adsManager.InterstitialStateChanged.Remove<&StartLevelController::OnAdStateChanged>(this);
  // The player is on the way to the menu, and the game scene must not replace it.
  if (_isTransitionToMenu) return;
  // The member is emptied before the call, so the callback runs once, and a new one set during the
  // call is not lost.
  if (const Action onClosed = std::exchange(_closeCallback, {})) onClosed();
  core::SceneHelper::LoadScene(core::ProjectScenes::Game);
}

// Drops a pending start: the flag stops a late ad state, and the callback is released without
// being run.
void StartLevelController::OnLoadMenu() {
  _isTransitionToMenu = true;
  _closeCallback = {};
  _adsManager.InterstitialStateChanged.Remove<&StartLevelController::OnAdStateChanged>(this);
}

}  // namespace puzzle
