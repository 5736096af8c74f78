#include "game_screen/game_window_controller.h"

#include "app/contract/i_sleep_controller.h"
#include "app/contract/scene_helper.h"
#include "core/container/project_context.h"
#include "core/util/screen_utils.h"
#include "daily_challenge/contract/i_sudoku_dc_app_state_sender.h"
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "menus/contract/options_window.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/session/game_manager.h"
#include "puzzle/session/last_game_result.h"
#include "puzzle/session/level_events_provider.h"
#include "todays_goals/contract/i_todays_goals_app_state_sender.h"
#include "todays_goals/contract/secret_level_info.h"
#include "ui/themes/global_fade.h"

namespace game_screen {

using core::ProjectContext;
using puzzle::SettingsItemType;
using puzzle::SudokuAnalytics;
using Window = GameWindowController;

Window::GameWindowController()
    : _adsManager(ProjectContext::GetInstance<services::IAdsSudokuManager>()),
      _crossSceneData(ProjectContext::GetInstance<puzzle::CrossSceneData>()),
      _inputController(ProjectContext::GetInstance<board::IFastModeController>()) {}

// A level begins ---------------------------------------------------------------------------------

void Window::Open(GameWindowSettings settings) {
  _settings = std::move(settings);
  _boardWindow.SetView(*_view);
  _settings.OnOpen(_boardWindow);
  _view->Initialize(_inGameBar, _inputController);
  _view->LevelGuiChanged.Add<&Window::OnLevelGuiChanged>(this);

  auto& games = *ProjectContext::GetInstance<puzzle::GameManager>();
  const auto onLoaded = [self = engine::Ref(this)](puzzle::LevelControllerBase& levelController) {
    if (self) self->Initialize(levelController);
  };
  if (_settings.LevelData)
    games.Continue(_settings.LevelConfig, _settings.LevelData, _settings.LevelMetaInfo, onLoaded);
  else
    games.NewGame(_settings.LevelConfig, _settings.LevelMetaInfo, onLoaded);
  SudokuAnalytics::SetGameId(*_settings.LevelConfig, GameType());
  SudokuAnalytics::SendScreen(ScreenId(), _settings.From);
  ProjectContext::GetInstance<app::ISleepController>()->OnLoadMenu.Add<&Window::OnLoadMenu>(this);
}

void Window::Initialize(puzzle::LevelControllerBase& levelController) {
  // Step 1: listen.
  Uninitialize();
  _levelController = &levelController;
  levelController.Resolved.Add<&Window::OnResolved>(this);
  levelController.Failed.Add<&Window::OnFailed>(this);
  levelController.IsStartMessageShown = false;
  _inputController.HintPressed.Add<&Window::OnHintPressed>(this);
  Model().TimerTick().Add<&Window::OnTimerTick>(this);
  Model().AfterCellChanged.Add<&Window::OnAfterCellChanged>(this);
  Model().Data().LocalSettings->Changed.Add<&Window::OnLocalSettingsChanged>(this);
  _freezer.Follow(Model(), *_manager, *this);

  // Step 2: show.
  SetupInGameBar();
  AdaptBanner();
  ReportStart();
  // A solved board that comes back has nothing to hide.
  const bool isPaused = std::exchange(_settings.IsPause, false) && !Model().IsResolved();
  StorePaused(isPaused);
  if (isPaused) SetBoardPaused(true);
  ui::GlobalFade::Instance()->Hide([self = engine::Ref(this)] {
    if (self) self->OnFadeEnded();
  });
  levelController.CheckWrongSolution(nullptr);
  _boardWindow.SetLevelController(levelController);
}

void Window::Uninitialize() {
  _freezer.Release();
  _inputController.HintPressed.Remove<&Window::OnHintPressed>(this);
  if (!_levelController) return;
  _levelController->Resolved.Remove<&Window::OnResolved>(this);
  _levelController->Failed.Remove<&Window::OnFailed>(this);
  Model().TimerTick().Remove<&Window::OnTimerTick>(this);
  Model().AfterCellChanged.Remove<&Window::OnAfterCellChanged>(this);
  Model().Data().LocalSettings->Changed.Remove<&Window::OnLocalSettingsChanged>(this);
  _levelController = nullptr;
}

void Window::SetupInGameBar() {
  board::InGameBarModel& bar = _inGameBar.Model();
  const puzzle::LevelConfig& config = Model().Config();
  const puzzle::LevelStatistics& statistics = Model().Data().Statistics;
  OnLocalSettingsChanged(SettingsItemType::Timer);

  // The levels of a day are known by their date, all others by their difficulty.
  const auto* dayLevel =
      dynamic_cast<const daily_challenge::DcLevelInfo*>(_settings.LevelMetaInfo.get());
  const auto* secretLevel =
      dynamic_cast<const todays_goals::SecretLevelInfo*>(_settings.LevelMetaInfo.get());
  bar.DateEnabled = dayLevel || secretLevel;
  if (dayLevel) bar.Date = dayLevel->Date;
  if (secretLevel) bar.Date = secretLevel->Date;
  bar.DifficultyEnabled = !dayLevel && !secretLevel;

  bar.Difficulty = config.Difficulty;
  bar.Score = statistics.Score;
  bar.Mistakes = statistics.Mistakes;
  bar.MaxMistakes = config.MaxMistakesCount;
  bar.PlayTime = statistics.TimePlayed;
}

void Window::ReportStart() {
  const puzzle::ILevelMetaInfo* meta = _settings.LevelMetaInfo.get();
  puzzle::LevelAnalytics& analytics = Model().Data().Analytics;
  analytics.SetAttempts(analytics.Attempts() + 1);
  const std::string& from = _crossSceneData->StartingGameWindowId;
  if (analytics.Attempts() == 1) {
    const puzzle::ISettings& settings = *Model().Data().LocalSettings;
    SudokuAnalytics::SendStartAnyGame(Model(), GameType(), from,
                                      settings.GetValue(SettingsItemType::MistakesLimit),
                                      settings.GetValue(SettingsItemType::AutoCheckMistakes));
    ProjectContext::GetInstance<puzzle::LevelEventsProvider>()->OnLevelStarted(meta,
                                                                               Model().Config());
  } else {
    SudokuAnalytics::SendContinueGame(Model(), from, GameType(),
                                      *ProjectContext::GetInstance<core::IDataProvider>());
  }

  if (const auto* event = dynamic_cast<const liveops::LiveOpsLevelInfo*>(meta))
    ProjectContext::GetInstance<liveops::ISudokuAppStateListener>()->OnLiveOpsLevelStarted(*event);
  if (const auto* day = dynamic_cast<const daily_challenge::DcLevelInfo*>(meta))
    ProjectContext::GetInstance<daily_challenge::ISudokuDcAppStateSender>()->OnLevelStarted(
        day->Date, day->ProgressOnStart, day->Source);
  auto* goals = ProjectContext::GetInstance<todays_goals::ITodaysGoalsAppStateSender>();
  if (goals && GameType() == puzzle::GameType::SecretLevel)
    goals->OnLevelStarted(
        SudokuAnalytics::GetDifficultyWithPrefix(GameType(), Model().Config().Difficulty));
}

// The level may be gone by now.
void Window::OnFadeEnded() {
  if (!_levelController) return;
  _isEscButtonActive = true;
  if (!_inGameBar.Model().Paused && !_wonGame) _levelController->StartTimer();
  if (IsSubscribed()) ShowBanner();  // else when the window over this one is closed
}

// Taking input -----------------------------------------------------------------------------------

void Window::OnSubscribe() {
  if (_lostGame) return;
  _view->BackPressed.Add(WhileSubscribed(), [this] { OnBackPressed(); });
  _view->ThemePressed.Add(WhileSubscribed(), [this] { OnThemePressed(); });
  _view->SettingsPressed.Add(WhileSubscribed(), [this] { OnSettingsPressed(); });
  _inGameBar.Subscribe([this] { OnPausePressed(); });
  if (!_wonGame) _inputController.RemoveInactivityReason(board::InactivityReason::Common);
  _manager->OnEscape = [this] { OnEscape(); };
  // Before play begins the banner is not there yet.
  if (_isEscButtonActive) ShowBanner();
}

void Window::OnUnsubscribe() {
  _inGameBar.Unsubscribe();
  _inputController.AddInactivityReason(board::InactivityReason::Common);
  _manager->OnEscape = [] {};
  HideBanner();
}

// Play -------------------------------------------------------------------------------------------

// The board has spent it by now.
void Window::OnHintPressed(bool) {
  _view->PlayButtonSound();
  puzzle::LevelAnalytics& analytics = Model().Data().Analytics;
  analytics.SetHintClicks(analytics.HintClicks() + 1);
}

void Window::OnAfterCellChanged(puzzle::CellChangedMeta&) {
  const puzzle::LevelStatistics& statistics = Model().Data().Statistics;
  _inGameBar.Model().Mistakes = statistics.Mistakes;
  _inGameBar.Model().Score = statistics.Score;
}

void Window::OnLocalSettingsChanged(SettingsItemType) {
  const puzzle::ISettings& settings = *Model().Data().LocalSettings;
  board::InGameBarModel& bar = _inGameBar.Model();
  bar.TimerEnabled = settings.GetValue(SettingsItemType::Timer);
  bar.ScoreEnabled = settings.GetValue(SettingsItemType::Score);
  bar.MistakesEnabled = settings.GetValue(SettingsItemType::MistakesLimit);
}

void Window::OnLevelGuiChanged() {
  if (!_levelController) return;
  _levelController->BoardController().OnOrientationChange(core::ScreenUtils::IsLandscape());
  _levelController->BoardController().RefreshBoardSize(1);
}

// The end ----------------------------------------------------------------------------------------

void Window::OnResolved() {
  _wonGame = true;
  _levelController->BoardController().SetInteractive(false);
  _inputController.AddInactivityReason(board::InactivityReason::Common);
  HideBanner();
  if (!_settings.OnWin) return;
  const puzzle::LevelConfig& config = Model().Config();
  _settings.OnWin({.LevelMetaInfo = _settings.LevelMetaInfo,
                   .GameMode = config.Mode,
                   .Difficulty = config.Difficulty},
                  [self = engine::Ref(this)] {
                    if (self) self->CloseBoard();
                  });
}

void Window::OnFailed() {
  Unsubscribe();
  if (std::exchange(_lostGame, true)) return;
  SudokuAnalytics::SendLoseGame(Model(), GameType());
  constexpr float SecondsToFinish = 0.02f;
  ProjectContext::GetInstance<app::ISleepController>()->AddForceQuitDelayRequest(this,
                                                                                 SecondsToFinish);
  if (!_settings.OnLose) return;
  const engine::Ref self(this);
  _settings.OnLose({.LevelMetaInfo = _settings.LevelMetaInfo,
                    .OnSecondChance =
                        [self] {
                          if (self) self->OnSecondChance();
                        },
                    .OnRewardedPopupClosed =
                        [self] {
                          if (self) self->Subscribe();
                        }});
}

void Window::OnSecondChance() {
  if (!_levelController) return;
  ProjectContext::GetInstance<app::ISleepController>()->RemoveForceQuitDelayRequest(this);
  _lostGame = false;
  Unsubscribe();  // a lost level may have been on top meanwhile, without taking input
  SudokuAnalytics::SendSecondChanceTap(Model(), GameType());
  _levelController->SecondChance();
  puzzle::LevelStatistics& statistics = Model().Data().Statistics;
  statistics.LastActionTime = statistics.TimePlayed;
  _inGameBar.Model().Mistakes = statistics.Mistakes;
  ProjectContext::GetInstance<core::IDataProvider>()->Delete(puzzle::LastGameResult::Key);
}

void Window::OnUnload() {
  if (!_levelController) return;
  if (!_wonGame && !_lostGame)
    SudokuAnalytics::SendQuitGame(Model(), GameType(),
                                  *ProjectContext::GetInstance<core::IDataProvider>());
  ProjectContext::GetInstance<app::ISleepController>()->RemoveForceQuitDelayRequest(this);
  CloseBoard();
  HideBanner();
}

void Window::CloseBoard() {
  if (!_levelController) return;
  const engine::Ref<puzzle::LevelControllerBase> level = _levelController;
  Uninitialize();
  level->Close();
}

// Pause ------------------------------------------------------------------------------------------

// Pressed again, it goes on.
void Window::OnPausePressed() {
  if (!_levelController || _wonGame) return;
  const bool isPaused = !_inGameBar.Model().Paused;
  _view->PlayButtonSound();
  StorePaused(isPaused);
  SetBoardPaused(isPaused);
  if (isPaused)
    SudokuAnalytics::SendPauseOnAnyGame(Model(), GameType());
  else
    SudokuAnalytics::SendPauseOffAnyGame(Model(), GameType(), false, "resume");
}

void Window::SetBoardPaused(bool isPaused) {
  _inGameBar.Model().Paused = isPaused;
  _boardWindow.OnPause.Raise(isPaused);
}

void Window::StorePaused(bool isPaused) {
  auto& dataProvider = *ProjectContext::GetInstance<core::IDataProvider>();
  dataProvider.SetValue(PauseKey, isPaused);
  _crossSceneData->IsPause = isPaused;
  if (!isPaused) return;
  // The player may be away for long. The time played until now is kept, too.
  dataProvider.ForceSave();
  ProjectContext::GetInstance<puzzle::ISaveManager>()->Flush();
}

// Keys and buttons -------------------------------------------------------------------------------

void Window::OnEscape() {
  if (_wonGame || !_isEscButtonActive) return;
  menus::IThemeSelectorPopup* themes = _view->ThemeSelectorPopup();
  if (themes && themes->IsShown()) themes->Close();
  OnPausePressed();
}

void Window::OnBackPressed() {
  SudokuAnalytics::SendScreenAction(ScreenId(), "back");
  HideBanner();
  // One tap is enough.
  Unsubscribe();
  ui::GlobalFade::Instance()->Show([data = _crossSceneData, from = ScreenId()] {
    data->From = from;
    app::SceneHelper::LoadScene(app::ProjectScenes::Menu);
  });
}

void Window::OnThemePressed() {
  menus::IThemeSelectorPopup* themes = _view->ThemeSelectorPopup();
  if (!themes) return;
  SudokuAnalytics::SendScreenAction(ScreenId(), "palette");
  themes->Show();
}

void Window::OnSettingsPressed() {
  auto* options = ProjectContext::GetInstance<menus::IOptionsWindow>();
  if (!options || !_levelController) return;
  SudokuAnalytics::SendScreenAction(ScreenId(), "options");
  SudokuAnalytics::SendOptionsClick();
  menus::OptionsWindowModel model{.GameType = GameType(),
                                  .GameMode = Model().Config().Mode,
                                  .OnWindowClosed = {},
                                  .From = ScreenId()};
  // On a tablet the board stays in view.
  if (core::ScreenUtils::IsTablet() && !_inGameBar.Model().Paused) {
    SetBoardPaused(true);
    model.OnWindowClosed = [self = engine::Ref(this)] {
      if (self && self->_levelController) self->SetBoardPaused(false);
    };
  }
  options->Open(model);
}

// The banner -------------------------------------------------------------------------------------

void Window::AdaptBanner() {
  if (!_adsManager->HasBanners()) return;
  // A banner is 32 by 5, and as wide as the screen.
  const engine::Vec2 screen = engine::World::Get().ScreenSize();
  const float height = screen.X * 5 / 32 / screen.Y;
  const float covered = core::ScreenUtils::ScaledSafeArea({0, 0, 1, 1}).Y;
  _adsManager->SetBannerNormalizedRect({0, 1 - height - covered, 1, height});
  constexpr float ReservedHeight = 59;
  if (!core::ScreenUtils::IsTablet()) _inputController.SetBannerHeight(ReservedHeight);
}

void Window::ShowBanner() {
  if (!std::exchange(_bannerIsShowing, true))
    _adsManager->ShowBanner(services::AdsPlacements::GameBanner);
}

void Window::HideBanner() {
  _bannerIsShowing = false;
  _adsManager->HideBanner();
}

}  // namespace game_screen
