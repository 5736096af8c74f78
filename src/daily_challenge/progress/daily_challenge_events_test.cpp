/*
 * Checks the exact text of the events that the daily challenge sends, and the reminders that it
 * leaves with the system. Events are compared as whole JSON strings, so a change in the order or
 * form of their fields fails here too. The test of the reminders only raises a change of focus and
 * reads what the engine's notifier was given.
 */
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "daily_challenge/progress/daily_challenge_notification_controller.h"
#include "daily_challenge/progress/test_daily_challenge.h"
#include "engine/device/notifier.h"
#include "ui/localization/test_languages.h"

namespace daily_challenge {
namespace {

using engine::DateTime;
using Analytics = DailyChallengeAnalytics;

using DailyEventsTest = DailyChallengeTest;

TEST_F(DailyEventsTest, APlayIsToldWithItsDay) {
  SetTime(2026, 6, 10, 9);
  // Four of June's 30 days give 0.13, and a day without progress is told as new, its play as a
  // start.
  Analytics::DailyChallengeCalendarPlay(DateTime::FromParts(2026, 6, 10), 0, 4,
                                        PlayClickSource::banner, "Hard", "7");
  EXPECT_EQ(Events("dc_calendar_play"),
            R"({"day":"current","day_diff":"0","month":"2026_06","month_diff":"0","state":"new",)"
            R"("progress":"0.13","available":"0.33","user_level":"Hard","level_id":"7",)"
            R"("source":"banner","type":"start"})");

  // With German set, the decimals of the event have a comma instead of a point. Seen from 10 June,
  // 31 May lies 10 days and one month back.
  const ui::TestLocalization german(ui::MakeLanguages({{"en", {"a=b"}}, {"de", {"a=b"}}}), "de");
  Analytics::DailyChallengeCalendarPlay(DateTime::FromParts(2026, 5, 31), 1, 31,
                                        PlayClickSource::calendar, "Hard", "7");
  EXPECT_EQ(Events("dc_calendar_play"),
            R"({"day":"past","day_diff":"-10","month":"2026_05","month_diff":"-1",)"
            R"("state":"completed","progress":"1,00","available":"1,00","user_level":"Hard",)"
            R"("level_id":"7","source":"calendar","type":"restart"})");
}

TEST_F(DailyEventsTest, AResultIsToldWithItsWidgets) {
  // No widgets give the type "default"; several are joined with a slash. The month is told by its
  // first day.
  Analytics::DailyChallengeLoseScreen({}, 40, "7", DateTime::FromParts(2026, 5, 19));
  EXPECT_EQ(Events("dc_lose_screen"),
            R"({"type":"default","issue":40,"widgets":"","level_id":"7","month":"2026-05-01",)"
            R"("day":"current","day_diff":"0"})");
  Analytics::DailyChallengeWinScreen({"trends", "awards"}, "7", DateTime::FromParts(2026, 4, 19));
  EXPECT_EQ(Events("dc_win_screen"),
            R"({"type":"widget","widgets":"trends/awards","level_id":"7","month":"2026-04-01",)"
            R"("day":"past","day_diff":"-30"})");
}

TEST_F(DailyEventsTest, AnEventTellsTheBeginningOfAFailure) {
  const auto message = [&](const std::string& context) {
    Analytics::DailyChallengeError(ErrorCode::DeleteFile, context, ErrorType::os);
    const std::string event = Events("dc_error");
    const std::string start = R"({"type":"os","message":")";
    // Cuts off the start and the closing quote and brace, which leaves the message alone.
    return event.substr(start.size(), event.size() - start.size() - 2);
  };
  EXPECT_EQ(message("short"), "4:short");
  EXPECT_EQ(message(std::string(40, 'x')), "4:" + std::string(30, 'x'));
  // In UTF-8 the last letter takes two bytes and would end at byte 31, past the limit of 30. It is
  // dropped whole, as half of it would be no valid text.
  EXPECT_EQ(message(std::string(29, 'x') + "ü"), "4:" + std::string(29, 'x'));
}

TEST_F(DailyEventsTest, AReminderComesOnEachOfSevenDaysAndNeverAtNight) {
  const ui::TestLocalization texts(
      ui::MakeLanguages({{"en", {"dc_notification_title=Title", "dc_notification_body=Body"}}}),
      "en");
  services::LumoAppController app;
  services::NotificationsController notifications(app, 600);
  notifications.SetEnabled(true);
  const DailyChallengeNotificationController reminders(app, notifications, texts.Controller);
  // A time from 10:00 up to 21:59 is kept; 9:59 and 22:00 both move to 18:58.
  const struct {
    int Hour, Minute;
    const char* Time;
  } cases[] = {{9, 59, "18:58"}, {10, 0, "10:00"}, {21, 59, "21:59"}, {22, 0, "18:58"}};
  for (const auto& [hour, minute, time] : cases) {
    // Starting on 28 May makes the seven days run over the end of the month.
    SetTime(2026, 5, 28, hour, minute);
    app.EngineFocusChanged.Raise(false);
    std::string scheduled;
    for (const auto& reminder : engine::Notifier::Get().Scheduled()) {
      EXPECT_EQ(reminder.Title + reminder.Text, "TitleBody");
      // Keeps the day, the T and the time to the minute, such as 29T18:58, and leaves out the
      // seconds.
      scheduled += reminder.When.ToLocal().ToText().substr(8, 8) + " ";
    }
    std::string expected;
    for (const char* day : {"29", "30", "31", "01", "02", "03", "04"})
      expected += std::string(day) + "T" + time + " ";
    EXPECT_EQ(scheduled, expected);
    app.EngineFocusChanged.Raise(true);
  }
}

}  // namespace
}  // namespace daily_challenge
