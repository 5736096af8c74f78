/*
 * Runs the screen of one level, from putting it on the board to the win screen or the way back to
 * the menu. Open decides whether the tutorial comes first; after it, changes on the board are
 * written into _settings and passed to the progress. Being subscribed marks the time in which the
 * level is played: the clock, the advert banner and the finish depend on it, and both leaving and
 * finishing end it. IsCounted keeps a mere look at the rules out of the progress.
 */
#include "math_puzzle/window/math_puzzle_window_view_controller.h"

#include "app/contract/game_data.h"
#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/ui/input/input.h"
#include "menus/contract/options_window.h"
#include "menus/contract/win_screen.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/session/cross_scene_data.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/contract/i_screen.h"
#include "ui/layout/banner_room.h"

namespace math_puzzle {

using core::Service;
using puzzle::SudokuAnalytics;
namespace Placements = services::AdsPlacements;

namespace {

// What leads back to the level if the program ends in it.
void SetResumeRecord(const app::GameData& record) {
  Service<core::IDataProvider>().SetValue(app::GameData::Key, record);
}

}  // namespace

void MathPuzzleWindowViewController::OnInit() {
  _progress = &Service<MathPuzzleProgress>();
  _grid->OnFieldChanged.Add<&MathPuzzleWindowViewController::OnLevelChanged>(this);
  _grid->OnLevelFinished.Add<&MathPuzzleWindowViewController::OnLevelFinished>(this);
  _tutorial->Finished.Add<&MathPuzzleWindowViewController::OnTutorialFinish>(this);
  // Loading another scene resets the record, which would otherwise lead back to a level the player
  // has left.
  core::SceneHelper::BeforeSceneUnloaded.Add(this, [] { SetResumeRecord({}); });
  engine::World::Get().ScreenChanged.Add<&MathPuzzleWindowViewController::AdaptBanner>(this);
  // The event tells of later changes, so the first placing is done by hand.
  AdaptBanner();
}

// A level begins ----------------------------------------------------------------------------------

void MathPuzzleWindowViewController::Open(MathPuzzleWindowSettings settings) {
  const auto field = settings.LevelData.Field();
  // Thrown before anything in the window has changed; the controller answers it by going to the
  // menu.
  if (!field) throw std::invalid_argument("Wrong level info");
  // Once it is on the board it counts as begun.
  const bool isFresh = !settings.LevelData.HasChanges();
  // IsCounted reads _settings, so this must come before its first use. The parameter has been
  // moved from after this line.
  _settings = std::move(settings);
  const MpLevelData& level = _settings.LevelData;
  // A tutorial level met again after the tutorial was completed is played like any other.
  const bool isTutorialDue =
      _settings.ForceTutorialShow || (level.IsTutorial() && !_progress->TutorialComplete());
  // Switched before the board is filled, because OnLevelChanged ignores changes while the tutorial
  // is running.
  _tutorial->Owner().SetActive(isTutorialDue);
  ShowNavBar(!isTutorialDue);
  if (IsCounted())
    _title->SetKey("game_screen_math_puzzle_level", _progress->LevelNum() + 1);
  else
    _title->SetKey("math_puzzle_how_to_play_title");
  _grid->SetupGridData(*field, MathBoard::SavedData(level.SavedData));
  if (isTutorialDue) _tutorial->Begin(*_grid, _settings.TutorialPageIndex, IsCounted());
  // Between Begin and PlayStep, so the reports go out in order: tutorial opened, level started,
  // first step.
  if (IsCounted()) Start(isFresh);
  if (isTutorialDue) _tutorial->PlayStep();
}

void MathPuzzleWindowViewController::Start(bool isFresh) {
  if (isFresh) {
    // Only a fresh level starts from zero; a continued one adds to the seconds stored before.
    _progress->SetTime1S(0);
    SudokuAnalytics::SendMathStartAnyGame(FieldSize(), _progress->LevelNum());
  } else {
    SudokuAnalytics::SendMathContinueGame(FieldSize(), _progress->LevelNum());
  }
  SudokuAnalytics::SendScreen(ScreenId(), Service<puzzle::CrossSceneData>().From);
  SetResumeRecord({.LoadGameScene = true, .IsMathPuzzle = true});
}

void MathPuzzleWindowViewController::ShowNavBar(bool isShown) {
  _themeSelectorButton->Owner().SetActive(isShown);
  _settingButton->Owner().SetActive(isShown);
}

// The level begins where its rules end. Whoever leaves before that sees them again.
void MathPuzzleWindowViewController::OnTutorialFinish() {
  _progress->OnTutorialFinish();
  // After a forced look there is no level to save, and the buttons of the bar stay hidden.
  if (!IsCounted()) return;
  ShowNavBar(true);
  // The request made in OnSubscribe had no effect while the tutorial was running, so it is
  // repeated.
  ShowBanner();
  // Moves made during the tutorial were not saved as they happened; this saves them together.
  OnLevelChanged();
}

void MathPuzzleWindowViewController::OnLevelChanged() {
  if (!IsCounted() || _tutorial->IsRunning()) return;
  _settings.LevelData.SavedData = _grid->Board().GetSavedData();
  _progress->OnLevelUpdated(_settings.LevelData);
}

// Open placed the step before the window was shown, so its targets are measured once more. Without
// an active tutorial this does nothing.
void MathPuzzleWindowViewController::AfterShow() { _tutorial->PlaceStep(); }

// Taking input ------------------------------------------------------------------------------------

void MathPuzzleWindowViewController::OnSubscribe() {
  // Opens the stretch of time that OnUnsubscribe or a loss of focus adds to the level.
  _openTime = engine::Clock::Get().PlaySeconds();
  BackBy([this] { OnBack(); }, _backButton);
  _themeSelectorButton->Clicked.Add(WhileSubscribed(), [this] { OnThemeButtonClick(); });
  _settingButton->Clicked.Add(WhileSubscribed(), [this] { OnOptionsButtonClick(); });
  engine::Input::Get().KeyPressed.Add(WhileSubscribed(), [this](const engine::KeyPress& key) {
    if (!_themeSelectorPopup->IsShown()) _grid->OnKey(key);
  });
  ShowBanner();
  // The last number may have arrived while nobody looked.
  engine::Tween::Call(this, 0, [this] {
    if (_grid->Board().IsSolved()) OnLevelFinished();
  });
}

void MathPuzzleWindowViewController::OnUnsubscribe() {
  _grid->LetGo();
  SaveLevelPlayingDuration();
  Service<services::IAdsSudokuManager>().HideBanner();
}

void MathPuzzleWindowViewController::OnFocus(bool isFocused) {
  if (!isFocused && IsSubscribed()) SaveLevelPlayingDuration();
}

void MathPuzzleWindowViewController::SaveLevelPlayingDuration() {
  const double now = engine::Clock::Get().PlaySeconds();
  // Whole seconds are added: 12.9 since _openTime count as 12.
  if (IsCounted())
    _progress->SetTime1S(_progress->Time1S() + static_cast<unsigned>(now - _openTime));
  // Moved on even if nothing was added, so no stretch is counted twice.
  _openTime = now;
}

void MathPuzzleWindowViewController::AdaptBanner() {
  const float height = ui::PlaceBanner();
  // The same height stays free below the content and below the popup, so the advert covers
  // neither.
  ui::LeaveRoomBelow(*_content, height);
  _themeSelectorPopup->Owner().Fill({.Bottom = height});
}

void MathPuzzleWindowViewController::ShowBanner() {
  if (IsSubscribed() && !_tutorial->IsRunning())
    Service<services::IAdsSudokuManager>().ShowBanner(Placements::MathPuzzleBanner);
}

// Buttons -----------------------------------------------------------------------------------------

void MathPuzzleWindowViewController::OnBack() {
  // Back undoes one thing at a time: it closes the popup, or else lets go of what is held, and
  // leaves the level only if there was neither.
  if (_themeSelectorPopup->IsShown()) return _themeSelectorPopup->Close();
  if (!_grid->LetGo()) OnCloseButton();
}

void MathPuzzleWindowViewController::OnCloseButton() {
  if (IsCounted()) SudokuAnalytics::SendMathQuitGame(FieldSize(), _progress->LevelNum());
  SudokuAnalytics::SendScreenAction(ScreenId(), "back");
  if (_tutorial->IsRunning()) _tutorial->SendCloseEvent();
  Unsubscribe();  // one tap is enough
  GoToMenu();
}

void MathPuzzleWindowViewController::GoToMenu() const {
  // The callback holds a copy of the id and not the window, so it does not need the window to be
  // alive.
  Service<ui::IScreen>().Cover([from = ScreenId()] {
    Service<puzzle::CrossSceneData>().From = from;
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
  });
}

void MathPuzzleWindowViewController::OnThemeButtonClick() {
  SudokuAnalytics::SendScreenAction(ScreenId(), "palette");
  _themeSelectorPopup->Show();
}

void MathPuzzleWindowViewController::OnOptionsButtonClick() {
  SudokuAnalytics::SendScreenAction(ScreenId(), "options");
  SudokuAnalytics::SendOptionsClick();
  Service<menus::IOptionsWindow>().Open({.GameType = puzzle::GameType::MathPuzzle,
                                         .GameMode = puzzle::GameMode::MathPuzzle,
                                         .OnWindowClosed = {},
                                         .From = ScreenId()});
}

// A level ends ------------------------------------------------------------------------------------

void MathPuzzleWindowViewController::OnLevelFinished() {
  // Both the grid and the check in OnSubscribe can lead here; the first call unsubscribes, and a
  // later one ends at this line.
  if (!IsSubscribed()) return;
  _themeSelectorPopup->Close();
  // Read before OnLevelFinish, which may change the number, so that the report names the level
  // just solved.
  const int solved = _progress->LevelNum();
  if (IsCounted()) _progress->OnLevelFinish(_settings.LevelData);
  // Also adds the last stretch of play to the stored time, which is why the report with Time1S
  // comes after it.
  Unsubscribe();
  SetResumeRecord({});
  if (IsCounted()) SudokuAnalytics::SendMathFinishAnyGame(FieldSize(), solved, _progress->Time1S());
  constexpr float Pause = 0.6f;
  engine::Tween::Call(this, Pause, [this] {
    if (IsCounted())
      _afterInterstitial.Run(Placements::MathPuzzleGameOverInterstitial,
                             [this] { OpenWinScreen(); });
    else
      OpenWinScreen();
  }).Unscaled();
}

void MathPuzzleWindowViewController::OpenWinScreen() {
  menus::WinScreenSettings win;
  win.GameMode = puzzle::GameMode::MathPuzzle;
  win.Difficulty = puzzle::LevelDifficulty::Medium;
  // A copy of the board, so the win screen does not depend on this window's grid.
  win.MathBoard = std::make_shared<MathBoard>(_grid->Board());
  win.BoardPlace = _grid->PlaceOnScreen();
  // The window no longer takes input by now, so without a win screen the menu is the only way on.
  if (!engine::Guard("opening the win screen", [&] { Service<menus::IWinScreen>().Open(win); }))
    GoToMenu();
}

}  // namespace math_puzzle
