/*
 * Runs the game screen from the opening of a level to its end. Open has the level loaded or
 * created, and Initialize then attaches the handlers, fills the bar and reports the start;
 * Uninitialize takes the handlers off again. Apart from that, OnSubscribe and OnUnsubscribe switch
 * input and banner as the window gains and loses it, and an interruption such as a smart hint
 * leaves just the escape key working. Handlers of the board pass moves on to the bar, to the goals
 * and to the helpers for pause, interruption and hints.
 */
#include "game_screen/game_window_controller.h"

#include "app/contract/i_application_focus_observer.h"
#include "app/contract/i_sleep_controller.h"
#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "core/util/screen_utils.h"
#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "daily_challenge/contract/i_sudoku_dc_app_state_sender.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/app/app.h"
#include "engine/scene/settings.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "menus/contract/options_window.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/session/game_manager.h"
#include "puzzle/session/level_events_provider.h"
#include "todays_goals/contract/i_todays_goals_app_state_sender.h"
#include "todays_goals/contract/secret_level_info.h"
#include "todays_goals/contract/todays_goals_event_handler.h"
#include "ui/layout/banner_room.h"
#include "ui/themes/global_fade.h"

namespace game_screen {

using core::ProjectContext;
using core::Service;
using puzzle::SettingsItemType;
using puzzle::SudokuAnalytics;

GameWindowController::GameWindowController()
    : _adsManager(&Service<services::IAdsSudokuManager>()),
      _crossSceneData(&Service<puzzle::CrossSceneData>()),
      _inputController(ProjectContext::GetInstance<board::IFastModeController>()),
      _smartHint(engine::LoadSettings<SmartHintSolutionsProvider>("settings/smart_hints.json")
                     .value_or(SmartHintSolutionsProvider()),
                 Service<core::IDataProvider>(), Service<app::IApplicationFocusObserver>()) {
  // These belong to members of the window and are added once, while the handlers of a level come
  // and go with Initialize and Uninitialize.
  _boardWindow.FillingChanged.Add<&GameWindowController::OnFillingChanged>(this);
  _boardWindow.SmartHintShown.Add<&GameWindowController::OnSmartHintShown>(this);
  _smartHint.OnClose.Add<&GameWindowController::OnSmartHintClosed>(this);
}

// A level begins ---------------------------------------------------------------------------------

void GameWindowController::Open(GameWindowSettings settings) {
  _settings = std::move(settings);
  _boardWindow.SetView(*_view);
  // Runs after the board window has its view and before the level is asked for.
  _settings.OnOpen(_boardWindow);
  _view->Initialize(_inGameBar, _inputController);
  _smartHint.SetView(_view->LevelGui().SmartHintView());
  _view->LevelGuiChanged.Add<&GameWindowController::OnLevelGuiChanged>(this);

  auto& games = Service<puzzle::GameManager>();
  // The callback holds a Ref and tests it, so a level that arrives when the window is gone is
  // ignored.
  const auto onLoaded = [self = engine::Ref(this)](puzzle::LevelControllerBase& levelController) {
    if (self) self->Initialize(levelController);
  };
  // Saved data means that the level goes on where it was left; without it a new game is made from
  // the configuration. Both end in Initialize.
  if (_settings.LevelData)
    games.Continue(_settings.LevelConfig, _settings.LevelData, _settings.LevelMetaInfo, onLoaded);
  else
    games.NewGame(_settings.LevelConfig, _settings.LevelMetaInfo, onLoaded);
  SudokuAnalytics::SetGameId(*_settings.LevelConfig, GameType());
  Service<IGameInterController>().ResetInterDelay();
  SudokuAnalytics::SendScreen(ScreenId(), _settings.From);
  Service<app::ISleepController>().OnLoadMenu.Add<&GameWindowController::OnLoadMenu>(this);
}

void GameWindowController::Initialize(puzzle::LevelControllerBase& levelController) {
  // Step 1: listen.
  Uninitialize();
  // Set before the handlers below, since the calls to Model() that follow need the level that is
  // played now.
  _levelController = &levelController;
  levelController.Resolved.Add<&GameWindowController::OnResolved>(this);
  levelController.Failed.Add<&GameWindowController::OnFailed>(this);
  levelController.WrongSolution.Add<&GameWindowController::OnWrongSolution>(this);
  levelController.IsStartMessageShown = false;
  _inputController.HintPressed.Add<&GameWindowController::OnHintPressed>(this);
  Model().TimerTick().Add<&GameWindowController::OnTimerTick>(this);
  Model().AfterCellChanged.Add<&GameWindowController::OnAfterCellChanged>(this);
  Model().AfterCellStateChanged.Add<&GameWindowController::OnAfterCellStateChanged>(this);
  Model().Data().LocalSettings->Changed.Add<&GameWindowController::OnLocalSettingsChanged>(this);
  _freezer.Follow(Model(), *_manager, *this);
  _interruption.Follow(Model());
  _smartHint.Init(Model(), levelController.BoardController().View(), GameType());

  // Step 2: show.
  SetupInGameBar();
  AdaptBanner();
  engine::World::Get().ScreenChanged.Add<&GameWindowController::AdaptBanner>(this);
  // BeginPlay starts the clock, and OnSubscribe holds the banner back until _start is done.
  _start.Begin();
  ReportStart();
  // A solved board that comes back has nothing to hide.
  if (std::exchange(_settings.IsPause, false) && !Model().IsResolved())
    _pause.Restore();
  else
    _pause.Forget();
  // No move has led here, hence the null, which OnWrongSolution hands on as it is. It has to come
  // after that handler was added, or a wrong solution found now would go unheard.
  levelController.CheckWrongSolution(nullptr);
  _boardWindow.SetLevelController(levelController);
}

void GameWindowController::Uninitialize() {
  // The removals down to the check are done even without a level: the first Initialize comes
  // through here before there is one.
  engine::World::Get().ScreenChanged.Remove<&GameWindowController::AdaptBanner>(this);
  _interruption.Release();
  _freezer.Release();
  _inputController.HintPressed.Remove<&GameWindowController::OnHintPressed>(this);
  if (!_levelController) return;
  _levelController->Resolved.Remove<&GameWindowController::OnResolved>(this);
  _levelController->Failed.Remove<&GameWindowController::OnFailed>(this);
  _levelController->WrongSolution.Remove<&GameWindowController::OnWrongSolution>(this);
  Model().TimerTick().Remove<&GameWindowController::OnTimerTick>(this);
  Model().AfterCellChanged.Remove<&GameWindowController::OnAfterCellChanged>(this);
  Model().AfterCellStateChanged.Remove<&GameWindowController::OnAfterCellStateChanged>(this);
  Model().Data().LocalSettings->Changed.Remove<&GameWindowController::OnLocalSettingsChanged>(this);
  // Cleared last, because the removals above still reach the model and its settings through it.
  // From here on, handlers that test for a level do nothing.
  _levelController = nullptr;
}

void GameWindowController::SetupInGameBar() {
  board::InGameBarModel& bar = _inGameBar.Model();
  const puzzle::LevelConfig& config = Model().Config();
  const puzzle::LevelStatistics& statistics = Model().Data().Statistics;
  // Called directly to set the switches for timer, score and mistakes; the argument is not looked
  // at.
  OnLocalSettingsChanged(SettingsItemType::Timer);

  // The levels of a day are known by their date, all others by their difficulty.
  const auto* dayLevel =
      dynamic_cast<const daily_challenge::DcLevelInfo*>(_settings.LevelMetaInfo.get());
  const auto* secretLevel =
      dynamic_cast<const todays_goals::SecretLevelInfo*>(_settings.LevelMetaInfo.get());
  // Both casts give null for other levels and for a level without meta information. So either the
  // date or the difficulty is shown, not both.
  bar.DateEnabled = dayLevel || secretLevel;
  if (dayLevel) bar.Date = dayLevel->Date;
  if (secretLevel) bar.Date = secretLevel->Date;
  bar.DifficultyEnabled = !dayLevel && !secretLevel;

  bar.Difficulty = config.Difficulty;
  bar.Score = statistics.Score;
  bar.Mistakes = statistics.Mistakes;
  bar.MaxMistakes = config.MaxMistakesCount;
  bar.PlayTime = statistics.TimePlayed;
  bar.TitleKey = TitleKey();
  const auto& progress = Service<puzzle::DiffProgressController>();
  // A streak of 0 stands for levels in which stars are not to be shown.
  bar.Streak = progress.NeedShowStarsInLevel() ? progress.Streak() : 0;
  // As the option --level names it; other collections have numbers of their own.
  if (puzzle::DebugUtils::IsDebug(engine::App::Get().Options().Find("--debug").has_value())) {
    const std::string type =
        GameType() == puzzle::GameType::Default ? "" : engine::EnumName(GameType()) + " ";
    // Gives mode, difficulty and level number with colons between them, in lower case; level 12
    // ends in ":12". A type other than the default is put in front with a space.
    bar.DebugInfo =
        core::ToLower(core::Format("{0}{1}:{2}:{3}", type, engine::EnumName(config.Mode),
                                   engine::EnumName(config.Difficulty), config.LevelId));
  }
}

std::string GameWindowController::TitleKey() const {
  if (GameType() == puzzle::GameType::SecretLevel) return "um_tg_secret_level";
  if (GameType() != puzzle::GameType::LiveOps) return "";
  // The key depends on the running event: a prefix "spring" gives "liveops_game_screen_spring".
  // Without a prefix the title stays empty, as it does for ordinary levels.
  const std::string event = Service<liveops::ILiveOpsScreen>().LocalPrefix();
  return event.empty() ? "" : "liveops_game_screen_" + event;
}

void GameWindowController::ReportStart() {
  const puzzle::ILevelMetaInfo* meta = _settings.LevelMetaInfo.get();
  puzzle::LevelAnalytics& analytics = Model().Data().Analytics;
  // Counted before the test below, so 1 means a first start. A level that was left and comes back
  // has at least 2 and is reported as continued.
  analytics.SetAttempts(analytics.Attempts() + 1);
  const std::string& from = _crossSceneData->StartingGameWindowId;
  if (analytics.Attempts() == 1) {
    const puzzle::ISettings& settings = *Model().Data().LocalSettings;
    SudokuAnalytics::SendStartAnyGame(Model(), GameType(), from,
                                      settings.GetValue(SettingsItemType::MistakesLimit),
                                      settings.GetValue(SettingsItemType::AutoCheckMistakes));
    // Only on the first attempt, so a continued level is not stored or announced as started a
    // second time.
    _levelController->StoreStart();
    Service<puzzle::LevelEventsProvider>().OnLevelStarted(meta, Model().Config());
  } else {
    SudokuAnalytics::SendContinueGame(Model(), from, GameType(), Service<core::IDataProvider>());
  }

  // Unlike the reports above, these go out on each attempt. The casts also take a null meta and
  // then simply find nothing.
  if (const auto* event = dynamic_cast<const liveops::LiveOpsLevelInfo*>(meta))
    Service<liveops::ISudokuAppStateListener>().OnLiveOpsLevelStarted(*event);
  if (const auto* day = dynamic_cast<const daily_challenge::DcLevelInfo*>(meta))
    Service<daily_challenge::ISudokuDcAppStateSender>().OnLevelStarted(
        day->Date, day->ProgressOnStart, day->Source);
  auto* goals = ProjectContext::GetInstance<todays_goals::ITodaysGoalsAppStateSender>();
  if (goals && GameType() == puzzle::GameType::SecretLevel)
    goals->OnLevelStarted(
        SudokuAnalytics::GetDifficultyWithPrefix(GameType(), Model().Config().Difficulty));
}

void GameWindowController::BeginPlay() {
  // A paused board or one that is over keeps its clock still, even when the start has just
  // finished.
  if (_levelController && !InGameBar().Paused && !IsLevelOver()) _levelController->StartTimer();
}

engine::Rect GameWindowController::BoardPlace() const {
  board::IBoardView& view = _levelController->BoardController().View();
  const puzzle::LevelConfig& config = Model().Config();
  // The two cells are opposite corners of the board, and the first has to be the one with the
  // smaller world coordinates. With 9 x 9 cells of size 10 and the first at 0, the last begins at
  // 80, and the width is 80 + 10 - 0 = 90. The level must be set.
  const engine::Rect first = view.GetCellTransform(0, config.Height - 1).WorldBounds();
  const engine::Rect last = view.GetCellTransform(config.Width - 1, 0).WorldBounds();
  return {first.X, first.Y, last.X + last.Width - first.X, last.Y + last.Height - first.Y};
}

// Taking input -----------------------------------------------------------------------------------

void GameWindowController::OnSubscribe() {
  // Returns before buttons, board input and banner are switched on, so an interrupted window
  // answers to the escape key alone.
  if (_isInterrupted) {
    _manager->OnEscape = [this] { _smartHint.OnClickBack(); };  // if that is what interrupts
    return;
  }
  // Cells that fill themselves are only watched.
  const bool isWatching =
      _levelController && Model().BoardState() == puzzle::BoardState::AutocompleteAnimation;
  // Left out while the board completes itself: the buttons, the pause in the bar and the cover.
  // The rest below is set up all the same, and OnFillingChanged comes through here again when that
  // state changes.
  if (!isWatching) {
    _view->BackPressed.Add(WhileSubscribed(), [this] { OnBackPressed(); });
    _view->ThemePressed.Add(WhileSubscribed(), [this] { OnThemePressed(); });
    _view->SettingsPressed.Add(WhileSubscribed(), [this] { OnSettingsPressed(); });
    _inGameBar.Subscribe([this] { _pause.Begin(); });
    if (PausedPopupController* cover = _view->PausedPopup()) {
      cover->Closed.Add(WhileSubscribed(), [this] { SetBoardPaused(false); });
      // Without a clock there is nothing to stop.
      if (cover->IsShown() && !InGameBar().TimerEnabled) cover->Close();
    }
  }
  _smartHint.OnPromoBubbleShow.Add(WhileSubscribed(), [this] {
    if (menus::IThemeSelectorPopup* themes = _view->ThemeSelectorPopup()) themes->Close();
  });
  _view->GameAreaInteractionProvider().SetActive(true);
  // Counterpart of the reason added in OnUnsubscribe; the two must stay paired, or the pad would
  // remain inactive.
  _inputController.RemoveInactivityReason(board::InactivityReason::Common);
  _manager->OnEscape = [this] { OnEscape(); };
  // Before play begins the banner is not there yet.
  if (_start.IsDone() && !_keepsBanner) ShowBanner();
}

void GameWindowController::OnUnsubscribe() {
  // Handlers that were added with WhileSubscribed() are not removed here; the bar, the game area,
  // the pad and the escape key are set by hand and need it.
  _inGameBar.Unsubscribe();
  _view->GameAreaInteractionProvider().SetActive(false);
  _inputController.AddInactivityReason(board::InactivityReason::Common);
  _manager->OnEscape = [] {};
  // What was said about a move is over with it.
  _view->TooltipManager().CloseActiveTooltip();
  if (InfoMessageController* message = _view->InfoMessage()) message->Close();
  // The banner stays when OnFillingChanged merely renews the subscription.
  if (!_keepsBanner) HideBanner();
}

void GameWindowController::OnFillingChanged() {
  // Without input there is nothing to renew: the next OnSubscribe reads the state of the board
  // anyway.
  if (!IsSubscribed()) return;
  // OnSubscribe decides by the board's state which buttons work, so it has to run anew. The flag
  // spans both calls and keeps the banner from being hidden and shown again in between.
  _keepsBanner = true;
  Unsubscribe();
  Subscribe();
  _keepsBanner = false;
}

void GameWindowController::Interrupt() {
  Unsubscribe();
  // From now on Subscribe takes the short way in OnSubscribe, until GoOn clears the flag.
  _isInterrupted = true;
  _freezer.SetInterrupted(true);
}

void GameWindowController::GoOn() {
  // A second call, or one without an interruption, does nothing. The flag has to be down before
  // Subscribe, which would otherwise set up just the escape key again.
  if (!std::exchange(_isInterrupted, false)) return;
  _freezer.SetInterrupted(false);
  Unsubscribe();  // it may have come to the top meanwhile, without taking input
  if (_manager->GetTop() == this) Subscribe();
}

// Play -------------------------------------------------------------------------------------------

// The board has spent it by now, if there was one.
void GameWindowController::OnHintPressed(bool areHintsAvailable) {
  _view->PlayButtonSound();
  puzzle::LevelAnalytics& analytics = Model().Data().Analytics;
  // Counts presses, not hints that were given: one without a hint left counts as well, and then
  // leads to the offer.
  analytics.SetHintClicks(analytics.HintClicks() + 1);
  if (!areHintsAvailable) _hintOffer.Begin();
}

void GameWindowController::OnAfterCellChanged(puzzle::CellChangedMeta& change) {
  // What was said about a number is over with it.
  if (InfoMessageController* message = _view->InfoMessage()) message->Close();
  const puzzle::LevelStatistics& statistics = Model().Data().Statistics;
  // The bar is brought up to date before the interruption hears of the change, so whatever that
  // opens stands over the new numbers.
  InGameBar().Mistakes = statistics.Mistakes;
  InGameBar().Score = statistics.Score;
  _interruption.OnAfterCellChanged(change);
}

void GameWindowController::OnAfterCellStateChanged(puzzle::CellChangedMeta& change,
                                                   puzzle::CellState state) {
  // Wrong, emptied or otherwise unsettled cells bring the goals no progress.
  if (state != puzzle::CellState::Ok && state != puzzle::CellState::Constant) return;
  using enum todays_goals::TodaysGoalsEvents;
  using enum puzzle::CellChangedMeta::EventType;
  const auto tell = [](todays_goals::TodaysGoalsEvents event) {
    todays_goals::TodaysGoalsEventHandler::TriggerCustomEvent(event, 1);
  };
  tell(tg_fill_blocks);
  // The checks don't exclude each other: a digit that completes both its row and its square sends
  // three events, counting the one for the cell itself.
  if (change.Has(VLineComplete)) tell(tg_fill_v_line);
  if (change.Has(HLineComplete)) tell(tg_fill_h_line);
  if (change.Has(NonetComplete)) tell(tg_fill_square_3x3);
  // A constant cell counts for the goals above but is no right answer of the player.
  if (state == puzzle::CellState::Ok) _interruption.OnCellIsRight();
}

void GameWindowController::OnWrongSolution(const puzzle::CellChangedMeta* change) {
  // The message is left to the interruption, which gets it as a callback and decides when it runs.
  // The Ref covers a window that has gone by then.
  _interruption.BeforeWrongSolution(change, [self = engine::Ref(this)] {
    if (self) self->_pause.ShowWrongSolution();
  });
}

void GameWindowController::OnLocalSettingsChanged(SettingsItemType) {
  // Reads all three settings whichever has changed, so it also serves to fill the bar at the
  // start.
  const puzzle::ISettings& settings = *Model().Data().LocalSettings;
  board::InGameBarModel& bar = InGameBar();
  bar.TimerEnabled = settings.GetValue(SettingsItemType::Timer);
  bar.ScoreEnabled = settings.GetValue(SettingsItemType::Score);
  bar.MistakesEnabled = settings.GetValue(SettingsItemType::MistakesLimit);
}

void GameWindowController::OnLevelGuiChanged() {
  // The view can change its layout before the level is loaded, as this handler is added in Open.
  // Initialize sets up the board later in that case.
  if (!_levelController) return;
  _levelController->BoardController().OnOrientationChange(core::ScreenUtils::IsLandscape());
  _levelController->BoardController().RefreshBoardSize(1);
  // The other layout has a hint view of its own, and the hint would otherwise keep drawing into
  // the old one.
  _smartHint.SetView(_view->LevelGui().SmartHintView());
}

void GameWindowController::OnSmartHintShown() {
  // Has to come first: it drops the full subscription and sets the flag by which the next one is
  // kept small.
  Interrupt();
  Subscribe();  // for the hint's own buttons
}

// Its digit may have been the last one.
void GameWindowController::OnSmartHintClosed() {
  if (!IsLevelOver()) GoOn();
}

void GameWindowController::SetBoardPaused(bool isPaused) {
  if (!_levelController) return;
  // BeginPlay looks at this flag, so the clock doesn't start beneath the cover.
  InGameBar().Paused = isPaused;
  _boardWindow.OnPause.Raise(isPaused);
}

// It is left -------------------------------------------------------------------------------------

void GameWindowController::OnUnload() {
  if (!_levelController) return;
  // Must come before CloseBoard, since the report reads the model of the level. A level with an
  // outcome was not quit and is left out.
  if (!_outcome.IsOver())
    SudokuAnalytics::SendQuitGame(Model(), GameType(), Service<core::IDataProvider>());
  Service<app::ISleepController>().RemoveForceQuitDelayRequest(this);
  CloseBoard();
  HideBanner();
}

void GameWindowController::CloseBoard() {
  if (!_levelController) return;
  // Uninitialize clears the member, so the level is held here to be closed afterwards. In this
  // order the window no longer hears what closing may raise, and a second call returns at once.
  const engine::Ref<puzzle::LevelControllerBase> level = _levelController;
  Uninitialize();
  level->Close();
}

// The game goes back to the start screen by itself.
void GameWindowController::OnLoadMenu() {
  _interruption.Release();
  _pause.Forget();
}

// Keys and buttons -------------------------------------------------------------------------------

void GameWindowController::OnEscape() {
  // One press does one thing: it closes the theme popup if that is shown, else a bubble, and
  // pauses only when neither was there. During the start and after the end it does nothing.
  if (!_start.IsDone() || !_levelController || IsLevelOver()) return;
  menus::IThemeSelectorPopup* themes = _view->ThemeSelectorPopup();
  if (themes && themes->IsShown()) return themes->Close();
  if (_view->CloseBubble()) return;
  _pause.Begin();
}

void GameWindowController::OnBackPressed() {
  SudokuAnalytics::SendScreenAction(ScreenId(), "back");
  HideBanner();
  // One tap is enough.
  Unsubscribe();
  const puzzle::GameType type = GameType();
  // The callback takes copies instead of the window, so it doesn't depend on the window still
  // being there when the fade runs it.
  ui::GlobalFade::Instance()->Show([type, data = _crossSceneData, from = ScreenId()] {
    if (type == puzzle::GameType::LiveOps) {
      SudokuAnalytics::SendScreen(puzzle::WindowsId::LiveOpsScreen, from);
      Service<liveops::ILiveOpsScreen>().OpenFromGame();
    }
    // The flag is cleared only for a daily challenge, as the second condition isn't reached for
    // other types. The calendar then opens once for a game that was started from it.
    if (type == puzzle::GameType::DailyChallenge &&
        std::exchange(data->GameStartedFromCalendar, false))
      Service<daily_challenge::ISudokuDcController>().OpenCalendar(
          daily_challenge::ShowCalendarPlacement::game_screen, from);
    data->From = from;
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
  });
}

void GameWindowController::OnThemePressed() {
  menus::IThemeSelectorPopup* themes = _view->ThemeSelectorPopup();
  if (!themes) return;
  SudokuAnalytics::SendScreenAction(ScreenId(), "palette");
  themes->Show();
}

void GameWindowController::OnSettingsPressed() {
  auto* options = ProjectContext::GetInstance<menus::IOptionsWindow>();
  // Needs the level too, as the window is opened with the mode of its configuration.
  if (!options || !_levelController) return;
  SudokuAnalytics::SendScreenAction(ScreenId(), "options");
  SudokuAnalytics::SendOptionsClick();
  // On a tablet the board stays in view, and shows each setting at once.
  options->Open({.GameType = GameType(),
                 .GameMode = Model().Config().Mode,
                 .OnWindowClosed = {},
                 .From = ScreenId()});
}

// The banner -------------------------------------------------------------------------------------

void GameWindowController::AdaptBanner() {
  // Runs at the start of a level and whenever the screen changes; without banners the height in
  // the view is left as it is.
  if (_adsManager->HasBanners()) _view->SetBannerHeight(ui::PlaceBanner());
}

// The test for the top window comes first, so the flag isn't set for a banner that was not asked
// for. Once it is set, further calls ask for nothing until HideBanner clears it.
void GameWindowController::ShowBanner() {
  // Beneath another window it waits until that has gone.
  if (_manager->GetTop() == this && !std::exchange(_bannerIsShowing, true))
    _adsManager->ShowBanner(services::AdsPlacements::GameBanner);
}

void GameWindowController::HideBanner() {
  _bannerIsShowing = false;
  _adsManager->HideBanner();
}

}  // namespace game_screen
