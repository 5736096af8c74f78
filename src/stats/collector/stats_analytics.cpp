/*
 * Turns what happens in the statistics module into analytics events. Each public function builds
 * one event, fills in its values and sends it at once, and nothing is kept between calls. The
 * helpers at the top translate enums into the names and numbers that are sent. The two screen
 * events write the module version themselves, while the others get it from the local Send, so a
 * new version has to be entered in all three places.
 */
#include "stats/collector/stats_analytics.h"

#include "services/analytics/orvane_analytics.h"

namespace stats {

using services::OrvaneAnalytics;

namespace {

// Takes a reference that a bare temporary does not bind to, but the one AddParam hands back does.
// The temporary behind it lives until the whole call is over, so chaining inside the argument
// works.
void Send(OrvaneAnalytics& event) { event.AddParam("module_ver", "1.2.3").Send(); }

// Some names differ from the enum's: Classic goes out as default, Events as liveops. A value
// outside the enum throws, and the event that needed it is not sent.
const char* GetAnalyticsName(StatsGameType type) {
  switch (type) {
    case StatsGameType::All:
      return "all";
    case StatsGameType::Classic:
      return "default";
    case StatsGameType::DC:
      return "dc";
    case StatsGameType::Events:
      return "liveops";
  }
  throw std::out_of_range("gameType");
}

// Only of those that have a page of their own.
const char* GetAnalyticsName(StatsItemType type) {
  // A kind without a case throws before the event is sent, so a new page needs its name added
  // here.
  switch (type) {
    case StatsItemType::GamesStarted:
      return "games_started";
    case StatsItemType::GamesWon:
      return "games_won";
    case StatsItemType::WinRate:
      return "win_rate";
    case StatsItemType::BestTime:
      return "best_time";
    case StatsItemType::AverageTime:
      return "average_time";
    case StatsItemType::BestScore:
      return "best_score";
    case StatsItemType::AverageScore:
      return "average_score";
    case StatsItemType::Rating:
      return "rating";
    case StatsItemType::GamesWonNoMistake:
      return "games_won_zero_mistakes";
    default:
      throw std::out_of_range("itemType");
  }
}

// The period goes out as a number of days. All time has none and is sent as 100000, above the
// others.
int GetAnalyticsInt(StatsTimeFilter filter) {
  switch (filter) {
    case StatsTimeFilter::Last7:
      return 7;
    case StatsTimeFilter::Last30:
      return 30;
    case StatsTimeFilter::Last180:
      return 180;
    case StatsTimeFilter::AllTime:
      return 100000;
  }
  throw std::out_of_range("filter");
}

const char* PlacementOf(const StatsAnalytics::Screen& screen) {
  return screen.IsModal ? "win_screen" : "statistics";
}

// Only begins the event; the callers add their own values and send it.
OrvaneAnalytics Tutorial(const char* name, StatsTutorialPlacement placement) {
  auto event = OrvaneAnalytics::Create(name);
  event.AddParam("type", "statistics").AddParam("placement", placement);
  return event;
}

}  // namespace

void StatsAnalytics::OverallScreen(const Screen& screen, const ExportStatsItem& item, int rating) {
  auto event = OrvaneAnalytics::Create("statistics_basics_shown");
  // What is not known goes out as 0, just like a real 0. Times become whole seconds with the rest
  // dropped: 59999 ms are 59. The rating comes in percent and is sent as a share, 85 as 0.85, on
  // the scale of the win rate.
  event.AddParam("period", GetAnalyticsInt(screen.Period))
      .AddParam("mode", GetAnalyticsName(screen.GameType))
      .AddParam("games_started", item.GamesStarted)
      .AddParam("games_won", item.GamesWon.value_or(0))
      .AddParam("win_rate", item.WinRate.value_or(0))
      .AddParam("best_score", item.BestScore.value_or(0))
      .AddParam("average_score", item.AverageScore.value_or(0))
      .AddParam("best_time", item.BestTimeMs.value_or(0) / 1000)
      .AddParam("average_time", item.AverageTimeMs.value_or(0) / 1000)
      .AddParam("current_win_streak", item.WinStreak.value_or(0))
      .AddParam("best_win_streak", item.BestWinStreak.value_or(0))
      .AddParam("cups_earned", item.DcCupsEarned.value_or(0))
      .AddParam("rating", static_cast<float>(rating) / 100)
      .AddParam("awards_earned", item.EventAwardsEarned.value_or(0))
      .AddParam("liveops_part", item.ParticipatedEvents.value_or(0))
      .AddParam("module_ver", "1.2.3")
      .AddParam("placement", PlacementOf(screen))
      .Send();
}

void StatsAnalytics::DetailedScreen(const Screen& screen, StatsItemType metric) {
  OrvaneAnalytics::Create("statistics_details_shown")
      .AddParam("period", GetAnalyticsInt(screen.Period))
      .AddParam("metric", GetAnalyticsName(metric))
      .AddParam("mode", GetAnalyticsName(screen.GameType))
      .AddParam("module_ver", "1.2.3")
      .AddParam("placement", PlacementOf(screen))
      .Send();
}

void StatsAnalytics::TutorialShown(StatsTutorialPlacement placement, int page, int timesOpened) {
  Send(Tutorial("statistics_tutorial_display", placement)
           .AddParam("screen", page)
           .AddParam("number", timesOpened));
}
void StatsAnalytics::TutorialAction(StatsTutorialPlacement placement, int page, int timesOpened) {
  Send(Tutorial("statistics_tutorial_action", placement)
           .AddParam("screen", page)
           .AddParam("number", timesOpened));
}
void StatsAnalytics::TutorialFinish(StatsTutorialPlacement placement, int timesOpened) {
  Send(Tutorial("statistics_tutorial_finish", placement).AddParam("number", timesOpened));
}

void StatsAnalytics::WhatsNewShown() {
  // With no values to add there is no AddParam to hand back a reference, so Send needs this
  // variable.
  auto event = OrvaneAnalytics::Create("statistics_news_shown");
  Send(event);
}
void StatsAnalytics::WhatsNewAction(StatsAnalyticsWhatsNewAction action) {
  Send(OrvaneAnalytics::Create("statistics_news_action").AddParam("action", action));
}

void StatsAnalytics::TrendShown(const std::string& id, const std::string& rating,
                                const std::string& levelId, int difficulty) {
  // The rating is text because it may hold two numbers, such as 5,2 for today's wins and the lead
  // over yesterday.
  Send(OrvaneAnalytics::Create("statistics_trend_shown")
           .AddParam("id", id)
           .AddParam("rating", rating)
           .AddParam("level_id", levelId)
           .AddParam("difficulty", difficulty));
}

void StatsAnalytics::Reset(int marker) {
  Send(OrvaneAnalytics::Create("statistics_reset").AddParam("value", marker));
}

void StatsAnalytics::FileError(StatsAnalyticsFileMode mode, int code, const std::string& message) {
  Send(OrvaneAnalytics::Create("statistics_file_error")
           .AddParam("mode", mode)
           .AddParam("error_code", code)
           .AddParam("message", message));
}

void StatsAnalytics::ValidationError(const std::string& event, const std::string& name,
                                     const std::string& value) {
  // The event that made no sense goes out as type, beside the name and value found in it.
  Send(OrvaneAnalytics::Create("statistics_validation_error")
           .AddParam("type", event)
           .AddParam("name", name)
           .AddParam("value", value));
}

void StatsAnalytics::SendError(long code, const std::string& message) {
  // Uses the same error_code and message as FileError, so the event's name is what tells the two
  // apart.
  Send(OrvaneAnalytics::Create("statistics_send_error")
           .AddParam("error_code", code)
           .AddParam("message", message));
}

}  // namespace stats
