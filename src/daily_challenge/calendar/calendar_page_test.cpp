/*
 * Checks which day a month's page offers, which days can be chosen, and that PlaceOf and DayAt
 * agree. Solved days go into the store, the calendar makes its months of them, and a page is built
 * from that data; a page keeps its own days, so changes show on a new one.
 */
#include "daily_challenge/calendar/calendar_page.h"

#include <algorithm>

#include "daily_challenge/progress/test_daily_challenge.h"

namespace daily_challenge {
namespace {

using engine::DateTime;

// It is noon on the 19th of May 2026.
class CalendarPageTest : public DailyChallengeTest {
 protected:
  static DateTime Day(int month, int day) { return DateTime::FromParts(2026, month, day); }

  CalendarPage PageOf(int month) {
    const auto& months = calendar.GetMonthsData();
    const auto data =
        std::ranges::find(months, Day(month, 1), &DailyChallengeCalendarMonthData::Month);
    // The card of 347 by 245 less margins of 9 and 5 on both sides.
    return {*data, {}, {0, 0, 329, 235}};
  }
  void Solve(int month, int firstDay, int lastDay) {
    for (int day = firstDay; day <= lastDay; ++day) store.UpdateProgressForDay(Day(month, day), 1);
    // Without this the calendar may still hold back a solved day, as ASolvedDayWaitsForItsQuilt
    // shows.
    calendar.ForgetLevel();
  }

  DailyChallengeDataController store{settings, provider};
  DailyChallengeCalendarDataController calendar{store};
};

TEST_F(CalendarPageTest, TheLatestOpenDayIsOffered) {
  EXPECT_EQ(PageOf(5).Selected(), Day(5, 19)) << "today";
  EXPECT_EQ(PageOf(4).Selected(), Day(4, 30));
  Solve(5, 18, 19);
  EXPECT_EQ(PageOf(5).Selected(), Day(5, 17));
  Solve(5, 1, 17);
  EXPECT_EQ(PageOf(5).Selected(), Day(5, 19)) << "there is nothing more to solve until tomorrow";
  Solve(4, 1, 30);
  EXPECT_EQ(PageOf(4).Selected(), Day(4, 30));
  EXPECT_EQ(PageOf(4).SolvedCount(), 30);
}

TEST_F(CalendarPageTest, ASolvedDayWaitsForItsQuilt) {
  Solve(5, 18, 18);
  store.UpdateProgressForDay(Day(5, 10), 1);
  CalendarPage page = PageOf(5);
  // The 19th is open and later, yet the day that is held back is offered.
  EXPECT_EQ(page.Selected(), Day(5, 10));
  EXPECT_EQ(page.SolvedCount(), 1) << "it is counted when it is there";
  calendar.ForgetLevel();
  EXPECT_EQ(PageOf(5).Selected(), Day(5, 19));
  EXPECT_EQ(PageOf(5).SolvedCount(), 2);
}

TEST_F(CalendarPageTest, DaysToComeCantBeChosen) {
  CalendarPage page = PageOf(5);
  EXPECT_FALSE(page.Select(Day(5, 20)));
  EXPECT_FALSE(page.Select(Day(5, 19))) << "it is selected already";
  EXPECT_TRUE(page.Select(Day(5, 1)));
  EXPECT_EQ(page.Selected(), Day(5, 1));
}

TEST_F(CalendarPageTest, EveryDayIsFoundWhereItStands) {
  // The first of them has six rows.
  for (const int month : {3, 4, 5}) {
    // The 1st of March 2026 is a Sunday: with weeks from Monday, 6 empty cells and 31 days make
    // 37, more than five rows hold.
    CalendarPage page = PageOf(month);
    for (int day = 1; day <= page.DaysCount(); ++day) {
      const engine::Rect place = page.PlaceOf(Day(month, day));
      ASSERT_TRUE(page.DayAt(place.Center())) << month << " " << day;
      EXPECT_EQ(*page.DayAt(place.Center()), Day(month, day));
      EXPECT_GE(place.Y, -0.01f) << "within the card";
    }
    EXPECT_FALSE(page.DayAt({-1, 100}));
  }
}

}  // namespace
}  // namespace daily_challenge
