/*
 * Checks how figures and their changes are written, and on which days periods begin. Each test
 * replaces something global, the finder of texts or the clock, and puts it back on its last line.
 * EXPECT lets a failed test run on to that line, where ASSERT would leave early.
 */
#include "menus/statistics/statistics_figures.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/ui/graphics/text_table.h"

namespace menus {
namespace {

using enum StatisticsFigure;
using puzzle::StatisticsData;

TEST(StatisticsFiguresTest, AChangeIsBetterOrWorse) {
  // Any key finds the same text, and the first value takes the place of its three leading
  // characters: 62 gives 62%.
  engine::text_table::SetFinder([](const std::string&) { return "{0}%"; },
                                [](std::string text, const std::vector<engine::TextValue>& values) {
                                  return text.replace(0, 3, values.front().ToText());
                                });
  StatisticsData now, before;
  now.GamesStarted = 7, before.GamesStarted = 9;
  now.GamesWon = 5, before.GamesWon = 5;
  // Both are exact in binary, so 62.5 and the difference of 12.5 are true halves, and go to 62 and
  // 12.
  now.WinRate = 0.625f, before.WinRate = 0.5f;
  now.BestTime = 59.5f, before.BestTime = 60.5f;  // both are shown as a minute
  now.AverageTime = 245, before.AverageTime = 310;
  now.CurrentWinStreak = 3, before.CurrentWinStreak = 1;
  const auto text = [&](StatisticsFigure figure) {
    const StatisticsText shown = WriteFigure(figure, now, before);
    // The state is the index into the signs, None, Better, Worse, so they must keep the order of
    // the enum. An unchanged figure has an empty change, which leaves the space before the =.
    return shown.Value + " " + shown.Change + ("=+-"[int(shown.State)]);
  };
  EXPECT_EQ(text(GamesStarted), "7 -2-");
  EXPECT_EQ(text(GamesWon), "5 =");
  EXPECT_EQ(text(WinRate), "62% 12%+") << "halves go to the even number";
  // The difference is now about 0.1 percent, which is written like 0.
  before.WinRate = 0.624f;
  EXPECT_EQ(text(WinRate), "62% =") << "no arrow for nothing";
  EXPECT_EQ(text(BestTime), "01:00 =");
  // 245 - 310 is -65 seconds: the change is negative, yet the sign at the end is a plus.
  EXPECT_EQ(text(AverageTime), "04:05 -01:05+") << "faster is better";
  EXPECT_EQ(text(WinStreak), "3 =") << "it is not compared";
  EXPECT_EQ(text(BestScore), "- =");
  EXPECT_EQ(WriteFigure(GamesStarted, std::nullopt, before).Value, "-");
  EXPECT_EQ(WriteFigure(GamesStarted, now, std::nullopt).State, DynamicsState::None);
  engine::text_table::SetFinder({});
}

TEST(StatisticsFiguresTest, PeriodsBeginAtTheirFirstMidnight) {
  struct Case {
    StatisticsPeriod Period;
    const char *Today, *Previous, *Current;
  };
  // The first of March 2026 is a Sunday, the last day of a week begun on 23 February; ten minutes
  // into Monday a new one has begun. The others cross the turn of a year and end a leap year.
  for (const Case& c : {
           Case{StatisticsPeriod::Today, "2026-03-01T18:30", "2026-02-28", "2026-03-01"},
           Case{StatisticsPeriod::ThisWeek, "2026-03-01T18:30", "2026-02-16", "2026-02-23"},
           Case{StatisticsPeriod::ThisWeek, "2026-03-02T00:10", "2026-02-23", "2026-03-02"},
           Case{StatisticsPeriod::ThisMonth, "2026-01-31T09:00", "2025-12-01", "2026-01-01"},
           Case{StatisticsPeriod::ThisYear, "2028-12-31T09:00", "2027-01-01", "2028-01-01"},
       }) {
    // GetDates asks the clock itself, so the clock is held at the time of the case.
    engine::Clock::Get().Hold(*engine::DateTime::Parse(c.Today));
    const PeriodDates dates = GetDates(c.Period);
    EXPECT_EQ(dates.Current, *engine::DateTime::Parse(c.Current)) << c.Today;
    EXPECT_EQ(dates.Previous, *engine::DateTime::Parse(c.Previous)) << c.Today;
  }
  EXPECT_FALSE(GetDates(StatisticsPeriod::AllTime).Current);
  engine::Clock::Get().Release();
}

}  // namespace
}  // namespace menus
