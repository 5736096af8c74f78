/*
 * Shows the end of a daily challenge level and leads on to the calendar of its month. Open hands
 * the settings to the base class, and from then on the methods read them back through Settings()
 * and Day(). SetupView writes the month and day into the view, and OnNext passes the quilt's place
 * on the screen to the calendar.
 */
#include "menus/win/sudoku_daily_challenge_win_screen.h"

#include "core/container/project_context.h"
#include "core/util/text_format.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "menus/win/win_screen_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "ui/localization/localized.h"

namespace menus {

using core::Service;
using daily_challenge::ISudokuDcController;
using puzzle::SudokuAnalytics;

WinScreenSettings SudokuDailyChallengeWinScreen::Example() {
  WinScreenSettings win = WinScreenController::Example();
  const auto day = std::make_shared<daily_challenge::DcLevelInfo>();
  day->Date = engine::DateTime::FromParts(2026, 12, 22);
  day->ProgressOnStart = 0.4f;
  win.LevelMetaInfo = day;
  win.Score = -1;
  // Trend is optional and is written through here, which works because the example it starts from
  // has set one.
  win.Trend->Description = "Faster than your Hard average";
  return win;
}

void SudokuDailyChallengeWinScreen::Open(WinScreenSettings settings) {
  // The settings are moved away here, so the lines below go through Day() instead of the
  // parameter.
  BaseWinScreen::Open(std::move(settings));
  _view->PlaySound(ui::SoundType::Win);
  SudokuAnalytics::SendScreen(ScreenId(), puzzle::WindowsId::GameWindow);
  Service<ISudokuDcController>().OnWinScreen(Day().Date, *WidgetTemplates());
}

const daily_challenge::DcLevelInfo& SudokuDailyChallengeWinScreen::Day() const {
  // The meta info must be there and be a DcLevelInfo: the cast to a reference throws std::bad_cast
  // for another type. WinScreen::Open chooses this screen by the same meta info.
  return dynamic_cast<const daily_challenge::DcLevelInfo&>(*Settings().LevelMetaInfo);
}

void SudokuDailyChallengeWinScreen::SetupView() {
  const daily_challenge::DcLevelInfo& level = Day();
  const int month = level.Date.Month(), day = level.Date.Day();
  _view->SetTexts({.TitleKey = "win_screen_title", .NextKey = "win_screen_collect", .MainKey = ""});
  // SetTexts has just given this label the bare key, so the month has to be put in after it. March
  // asks for "month_full_3" here, but for "month_03_day" in the description, where the number is
  // padded to two digits.
  _view->NextLabel().SetKey("win_screen_collect",
                            ui::Localized("month_full_" + std::to_string(month)));
  _view->SetColors({});
  _view->Description().SetKey("dc_complete_no_reward",
                              ui::Localized(core::Format("month_{0:00}_day", month), day));
  _view->SetDay(day, level.ProgressOnStart);
}

void SudokuDailyChallengeWinScreen::OnNext() {
  SudokuAnalytics::SendWinDcContinue();
  SudokuAnalytics::SendScreenAction(ScreenId(), "dc_collect");
  auto& calendar = Service<ISudokuDcController>();
  // Without a calendar the menu is the way out, and the lines below are not reached.
  if (!calendar.HasCalendar()) return GoToMenu(ScreenId());
  Unsubscribe();
  calendar.OpenCalendarFromWin(_view->QuiltOnScreen(), ScreenId());
}

void SudokuDailyChallengeWinScreen::ReportStatistics() {
  SudokuAnalytics::SendScreenAction(ScreenId(), "dc_all_statistics");
  if (const auto& trend = Settings().Trend)
    SudokuAnalytics::SendGameResultStatistic({.GameType = puzzle::GameType::DailyChallenge,
                                              .Difficulty = Settings().Difficulty,
                                              .TrendAnalyticsId = trend->AnalyticsId,
                                              .TrendParameter = trend->TrendParameter});
}

}  // namespace menus
