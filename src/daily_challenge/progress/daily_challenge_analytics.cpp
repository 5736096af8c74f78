/*
 * Builds the analytics events of the daily challenges and sends them. Each public method makes one
 * event, adds its parameters as text or numbers and ends in Send, which adds the module version;
 * the two result screens go through SendResult for the parameters they share. The helpers at the
 * top fix the formats of months, distances and shares, so that the same value looks alike in each
 * event. No state is kept between calls, but today's date and the number separators are read at
 * the time of sending.
 */
#include "daily_challenge/progress/daily_challenge_analytics.h"

#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "services/analytics/orvane_analytics.h"
#include "ui/localization/localization_controller.h"

namespace daily_challenge {
namespace {

using engine::DateTime;
using services::OrvaneAnalytics;
using Time = DailyChallengeTimeManager;
using Utils = DailyChallengeUtils;

// Counted in bytes, not in letters.
constexpr std::size_t LongestMessage = 32;

// The single way out for the events here, so that none lacks the version. It takes a reference to
// an event that is not const, which a chain of AddParam calls gives even for a temporary.
void Send(OrvaneAnalytics& event) { event.AddParam("module_ver", "2.6.8").Send(); }

// "2024_03"
std::string MonthText(const DateTime& month) {
  return core::Format("{0:0000}_{1:00}", month.Year(), month.Month());
}
// A key that cannot be read as a date gives an empty month, and the event is still sent.
std::string MonthText(const std::string& key) {
  const auto month = Utils::FromDateStringBackend(key);
  return month ? MonthText(*month) : "";
}

// How far away that is: 0 today, -3 three days ago.
std::string DayDifference(const DateTime& date) {
  // Date() drops the hour before subtracting. Without it, yesterday at 18:00 would be six hours
  // before today's midnight, and the whole division would give 0 instead of -1.
  return std::to_string((date.Date().Ticks - Time::Today().Ticks) / DateTime::TicksPerDay);
}
std::string MonthDifference(const DateTime& date) {
  return std::to_string(Time::MonthDifference(date, Time::Today()));
}
const char* SelectedDay(const DateTime& date) {
  // Compared without the hour, so any time of today gives "current".
  return date.Date() == Time::Today() ? "current" : "past";
}

// A part of a month, as the player's language writes it: "0.13".
std::string Share(int days, int daysInMonth) {
  const auto* texts = ui::LocalizationController::Instance;
  // Both numbers become float first, as whole division would give 0 for a month that is not full.
  // 4 of 31 days are 0.129, written "0.13". Without a localization controller the default
  // separators are used.
  return core::FormatNumber(static_cast<float>(days) / static_cast<float>(daysInMonth), "F2",
                            texts ? texts->NumberFormatter.Separators() : core::NumberSeparators());
}

// A result screen with at least one widget counts as "widget"; which ones they were is sent
// separately.
std::string ScreenType(const DailyChallengeAnalytics::Widgets& widgets) {
  return widgets.empty() ? "default" : "widget";
}
// What is told of the level on a result screen.
void SendResult(OrvaneAnalytics& event, const DailyChallengeAnalytics::Widgets& widgets,
                const std::string& levelId, const DateTime& date) {
  // The widgets go into one parameter, parted by slashes. The month is written here as its first
  // day, so 5 March 2024 gives "2024-03-01" and not the "2024_03" of the calendar events.
  Send(event.AddParam("widgets", core::Joined(widgets, "/"))
           .AddParam("level_id", levelId)
           .AddParam("month", core::Format("{0:0000}-{1:00}-01", date.Year(), date.Month()))
           .AddParam("day", SelectedDay(date))
           .AddParam("day_diff", DayDifference(date)));
}

// Local content is the plain case and is sent as an empty state; other states go by their enum
// names.
std::string StateText(LoadingState state) {
  return state == LoadingState::local ? "" : engine::EnumName(state);
}

// Never ends within a letter.
std::string Beginning(std::string text) {
  // A byte of the form 10xxxxxx continues a UTF-8 letter, so the cut moves back to where that
  // letter begins. If a letter of two bytes lies at 31 and 32, the end goes from 32 to 31 and the
  // letter is dropped whole. A text of 32 bytes or fewer ends at its own size, and the loop does
  // not run.
  std::size_t end = std::min(LongestMessage, text.size());
  while (end < text.size() && (text[end] & 0xC0) == 0x80) --end;
  text.resize(end);
  return text;
}

}  // namespace

// The calendar -----------------------------------------------------------------------------------

void DailyChallengeAnalytics::DailyChallengeCalendarShow(ShowCalendarPlacement placement,
                                                         LoadingState state) {
  Send(OrvaneAnalytics::Create("dc_calendar_show")
           .AddParam("from", placement)
           .AddParam("state", StateText(state)));
}

void DailyChallengeAnalytics::DailyChallengeCalendarInfoShow() {
  // Without parameters there is no chain to give a reference, and Send cannot take the temporary
  // itself, so the event gets a name.
  auto event = OrvaneAnalytics::Create("dc_calendar_info_show");
  Send(event);
}

void DailyChallengeAnalytics::DailyChallengeMonthShow(const DateTime& month, CalendarMoving by) {
  Send(OrvaneAnalytics::Create("dc_calendar_month_show")
           .AddParam("month", MonthText(month))
           .AddParam("by", by));
}

void DailyChallengeAnalytics::DailyChallengeCalendarPlay(const DateTime& date, float progress,
                                                         int completedDays, PlayClickSource source,
                                                         const std::string& userLevel,
                                                         const std::string& levelId) {
  // Decides two parameters: the state is "completed" and the type "restart". An unsolved level is
  // a "start" even with some progress, and its state alone tells "inprogress" from "new".
  const bool isSolved = Utils::IsSolved(progress);
  const int days = Utils::DaysInMonth(date);
  const DateTime today = Time::Today();
  // In the present month just the days up to today can be played. On the 10th of a month with 31
  // days the available share is 10 of 31, "0.32" with a point as separator; for another month it
  // is 31 of 31, "1.00".
  const bool isThisMonth = Time::MonthDifference(date, today) == 0;
  Send(OrvaneAnalytics::Create("dc_calendar_play")
           .AddParam("day", SelectedDay(date))
           .AddParam("day_diff", DayDifference(date))
           .AddParam("month", MonthText(date))
           .AddParam("month_diff", MonthDifference(date))
           .AddParam("state", isSolved       ? "completed"
                              : progress > 0 ? "inprogress"
                                             : "new")
           .AddParam("progress", Share(completedDays, days))
           .AddParam("available", Share(isThisMonth ? today.Day() : days, days))
           .AddParam("user_level", userLevel)
           .AddParam("level_id", levelId)
           .AddParam("source", source)
           .AddParam("type", isSolved ? "restart" : "start"));
}

// The number of stars is sent as the stage. Count and stars go out as text, unlike the success
// flags of the downloads, which are numbers.
void DailyChallengeAnalytics::DailyChallengeCupGot(int count, const DateTime& month,
                                                   const std::string& userLevel, int starsCount,
                                                   bool isCup2D) {
  Send(OrvaneAnalytics::Create("dc_calendar_cupGot")
           .AddParam("count", std::to_string(count))
           .AddParam("month_diff", MonthDifference(month))
           .AddParam("month", MonthText(month))
           .AddParam("user_level", userLevel)
           .AddParam("stage", std::to_string(starsCount))
           .AddParam("type", isCup2D ? "2D" : "3D"));
}

// Downloads --------------------------------------------------------------------------------------

void DailyChallengeAnalytics::DailyChallengeDownloadCatalogFinished(const std::string& from,
                                                                    const std::string& to,
                                                                    bool isSuccess,
                                                                    const std::string& error) {
  // Both ends of the range are month keys, rewritten by MonthText; either may turn out empty
  // without holding back the event.
  Send(OrvaneAnalytics::Create("dc_download_catalog_finish")
           .AddParam("from", MonthText(from))
           .AddParam("to", MonthText(to))
           .AddParam("success", isSuccess ? 1 : 0)
           .AddParam("error", error));
}

void DailyChallengeAnalytics::DailyChallengeDownloadPackStart(const std::string& month) {
  Send(OrvaneAnalytics::Create("dc_download_pack_start").AddParam("month", MonthText(month)));
}

void DailyChallengeAnalytics::DailyChallengeDownloadPackFinish(const std::string& month,
                                                               bool isSuccess,
                                                               const std::string& error) {
  // The month is written just as in the start event, so the two can be matched by it.
  Send(OrvaneAnalytics::Create("dc_download_pack_finish")
           .AddParam("month", MonthText(month))
           .AddParam("success", isSuccess ? 1 : 0)
           .AddParam("error", error));
}

void DailyChallengeAnalytics::DailyChallengeBanner(LoadingState state) {
  Send(OrvaneAnalytics::Create("dc_banner").AddParam("state", StateText(state)));
}

void DailyChallengeAnalytics::DailyChallengeNoContent(PopupReason reason) {
  Send(OrvaneAnalytics::Create("dc_no_content").AddParam("reason", reason));
}

void DailyChallengeAnalytics::DailyChallengeToastShow(ToastScreen screen,
                                                      DailyChallengeToastType type) {
  Send(OrvaneAnalytics::Create("dc_toast_show").AddParam("screen", screen).AddParam("type", type));
}

// The code stands before the context, so a long text loses its end and not the code. With a code
// of two digits and the colon, 29 bytes are left for the context.
void DailyChallengeAnalytics::DailyChallengeError(ErrorCode code, std::string_view context,
                                                  ErrorType type) {
  Send(OrvaneAnalytics::Create("dc_error")
           .AddParam("type", type)
           .AddParam("message", Beginning(std::to_string(static_cast<int>(code)) + ":" +
                                          std::string(context))));
}

// The end of a level -----------------------------------------------------------------------------

void DailyChallengeAnalytics::DailyChallengeLoseScreen(const Widgets& widgets, int completedPercent,
                                                       const std::string& levelId,
                                                       const DateTime& date) {
  // The event made here is a temporary, which lives until SendResult has returned; SendResult
  // sends it before that. The percentage solved goes out under the name "issue".
  SendResult(OrvaneAnalytics::Create("dc_lose_screen")
                 .AddParam("type", ScreenType(widgets))
                 .AddParam("issue", completedPercent),
             widgets, levelId, date);
}

// Tells how the screen was left and carries neither level nor day, so it does not go through
// SendResult.
void DailyChallengeAnalytics::DailyChallengeLoseScreenClose(const Widgets& widgets,
                                                            LoseScreenAction action) {
  Send(OrvaneAnalytics::Create("dc_lose_screen_close")
           .AddParam("type", ScreenType(widgets))
           .AddParam("action", action));
}

void DailyChallengeAnalytics::DailyChallengeWinScreen(const Widgets& widgets,
                                                      const std::string& levelId,
                                                      const DateTime& date) {
  // The same parameters as for a lost level, but without the percentage.
  SendResult(OrvaneAnalytics::Create("dc_win_screen").AddParam("type", ScreenType(widgets)),
             widgets, levelId, date);
}

}  // namespace daily_challenge
