/*
 * Shows the end of levels other than daily ones, with texts, colours and a next step that depend
 * on the type of the level. SetupView fills the view from LevelType() and ColorsOfLevel(). OnNext
 * reports the press and then branches: to the event, out of a secret level, to the next math
 * puzzle, or to the choice of a new game. What the next scene has to know is left in
 * CrossSceneData.
 */
#include "menus/win/win_screen_controller.h"

#include "board/board_example.h"
#include "core/container/project_context.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "menus/contract/select_difficulty_window.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/session/cross_scene_data.h"
#include "services/ads/i_ads_sudoku_manager.h"

namespace menus {

using core::Service;
using engine::Color;
using engine::Paint;
using puzzle::CrossSceneData;
using puzzle::GameType;
using puzzle::SudokuAnalytics;

WinScreenSettings WinScreenController::Example() {
  const auto board = std::make_shared<puzzle::KillerLevelConfig>(board::BoardExample::Level());
  stats::TrendDataModel trend;
  trend.Description = "Your best Hard game this month";
  WinScreenSettings win;
  // Taken from the board, so that the example's difficulty and its board agree.
  win.Difficulty = board->Difficulty;
  win.Score = 6480;
  win.Time = 652;
  win.Trend = trend;
  win.Board = board;
  win.BoardPlace = {12, 313, 351, 351};
  return win;
}

void WinScreenController::Open(WinScreenSettings settings) {
  BaseWinScreen::Open(std::move(settings));
  _view->PlaySound(ui::SoundType::Win);
  // A math puzzle is reported under an id and a window of its own, though it shares this screen.
  SudokuAnalytics::SendScreen(ReportedId(), IsMathPuzzle() ? puzzle::WindowsId::MathPuzzleWindow
                                                           : puzzle::WindowsId::GameWindow);
}

// What it says ------------------------------------------------------------------------------------

void WinScreenController::SetupView() {
  const GameType type = LevelType();
  const bool isEvent = type == GameType::LiveOps, isSecret = type == GameType::SecretLevel;
  // An event's level has no main button, since an empty key hides it, and its next button leads
  // back to the event.
  _view->SetTexts({.TitleKey = isSecret ? "win_screen_title_secret_level" : "win_screen_title",
                   .NextKey = isEvent || isSecret            ? "win_screen_continue"
                              : type == GameType::MathPuzzle ? "win_screen_next_level"
                                                             : "win_screen_new_game",
                   .MainKey = isEvent ? "" : "win_screen_main"});
  _view->SetColors(ColorsOfLevel());
  // The description is left empty when the trend is on a card, so that it is not told twice.
  _view->Description().SetText(IsTrendOnCard() ? "" : Trend());
}

WinScreenView::Colors WinScreenController::ColorsOfLevel() const {
  // Starts from the theme's usual paints and replaces only what the type of the level brings
  // along. A field left alone keeps its usual paint, by which the view can tell that the button is
  // not an own one.
  WinScreenView::Colors colors;
  if (LevelType() == GameType::SecretLevel) {
    colors.Button = Paint::Named("WinScreen_WinButton_BackColor_Secret");
    colors.Shadow = Paint::Named("WinScreen_FrameShadow_Secret");
  }
  if (LevelType() != GameType::LiveOps) return colors;
  // An event may have ended during its level.
  const auto event = Service<liveops::ILiveOpsScreen>().MainColors();
  if (!event) return colors;
  // Looks up one of the event's custom colours by name and falls back to the given paint, so an
  // event may define any part of them.
  const auto own = [&](const char* name, const Paint& usual) {
    const auto found = event->Custom.find(name);
    return found == event->Custom.end() ? usual : Paint(found->second);
  };
  colors.OwnGround = {event->Bottom, event->Top};
  const bool isDark = Service<ui::IThemeManager>().CurrentTheme() == ui::ThemeState::Black;
  colors.Shadow = own(isDark ? "dark_theme_shadow" : "container_shadow_color", colors.Shadow);
  // In a light theme, or for an event without custom colours, the event's two main colours stay as
  // the ground and the button stays usual.
  if (!isDark || event->Custom.empty()) return colors;
  constexpr float Darker = 0.15f;
  // The fallback keeps 15 percent of each colour channel, so 0.8 becomes 0.12. Alpha is set to 1
  // afterwards to keep the ground opaque.
  const Color bottom = (event->Bottom * Color{Darker, Darker, Darker}).WithAlpha(1);
  colors.OwnGround = {own("dark_theme_overlay_bottom", bottom),
                      own("dark_theme_overlay_top", event->Top)};
  // Falls back to the top of the ground, which may itself be custom, so the ground has to be
  // settled before this line.
  colors.Button = own("dark_theme_button", colors.OwnGround->Top);
  return colors;
}

// Where it leads ----------------------------------------------------------------------------------

void WinScreenController::OnNext() {
  const GameType type = LevelType();
  const char* action = type == GameType::LiveOps       ? "lo_continue"
                       : type == GameType::SecretLevel ? "sl_continue"
                                                       : "new_game";
  // Reported before the switch, because each branch leaves the method. A math puzzle sends
  // "new_game" as well and differs only by its screen id.
  SudokuAnalytics::SendScreenAction(ReportedId(), action);
  switch (type) {
    case GameType::LiveOps:
      return GoToLiveOps();
    case GameType::SecretLevel:
      return LeaveSecretLevel();
    case GameType::MathPuzzle:
      return OpenNextMathPuzzle();
    default:
      return OpenNewGame();
  }
}

void WinScreenController::OpenNewGame() {
  SudokuAnalytics::SendWinNewGame();
  // Holds a copy of the id and not the screen itself. It is run by the choice of a difficulty or
  // by a restart, so opening the window alone does not change CrossSceneData.
  const auto onChosen = [id = ScreenId()] { Service<CrossSceneData>().StartingGameWindowId = id; };
  Service<ISelectDifficultyWindow>().Open(
      {.GameMode = Settings().GameMode,
       .RestartEnabled = true,
       .AdsInterstitialPlacement = services::AdsPlacements::GameStartInterstitial,
       .OnNewGame = [onChosen](puzzle::LevelDifficulty) { onChosen(); },
       .OnRestart = onChosen,
       .ButtonRt = &_view->NextButton().Owner(),
       .IsTabletAnimation = true});
}

void WinScreenController::OpenNextMathPuzzle() {
  Unsubscribe();
  // Set before the window opens, so that the origin is already there when the puzzle looks for it.
  Service<CrossSceneData>().From = ReportedId();
  Service<math_puzzle::IMathPuzzleController>().OpenWindow(
      services::AdsPlacements::MathPuzzleGameStartInterstitial);
}

void WinScreenController::OnMain() {
  SudokuAnalytics::SendScreenAction(ReportedId(), "main");
  GoToMenu(ReportedId());
}

void WinScreenController::GoToLiveOps() {
  // The callback has its own copy of the id and does not use this, so it does not depend on the
  // screen still being there.
  GoToMenu(ScreenId(), [id = ScreenId()] {
    Service<liveops::ILiveOpsScreen>().OpenFromWinScreen();
    SudokuAnalytics::SendScreen(puzzle::WindowsId::LiveOpsScreen, id);
  });
}

void WinScreenController::GoToCalendarDc() {
  GoToMenu(ScreenId(), [] {
    Service<daily_challenge::ISudokuDcController>().OpenCalendar(
        daily_challenge::ShowCalendarPlacement::win_screen, "dc_win_screen");
  });
}

// Back to where the player was before it.
void WinScreenController::LeaveSecretLevel() {
  // Goes by the type kept in CrossSceneData, because LevelType() is SecretLevel whenever OnNext
  // calls this.
  switch (Service<CrossSceneData>().FirstLevelType) {
    case GameType::DailyChallenge:
      return GoToCalendarDc();
    case GameType::LiveOps:
      return GoToLiveOps();
    default:
      return GoToMenu(ScreenId());
  }
}

void WinScreenController::ReportStatistics() {
  SudokuAnalytics::SendScreenAction(ScreenId(), "all_statistics");
  // The press is reported in any case, the result only when there is a trend to tell of.
  if (const auto& trend = Settings().Trend)
    SudokuAnalytics::SendGameResultStatistic({.Difficulty = Settings().Difficulty,
                                              .TrendAnalyticsId = trend->AnalyticsId,
                                              .TrendParameter = trend->TrendParameter});
}

}  // namespace menus
