/*
 * Runs the calendar on a real store and a clock set by hand, and checks the pages, the opening
 * month and the waiting cups. The tests solve days through the store, so its events have to reach
 * the calendar before anything is seen. Most dates rest on a start on 19 May 2026 with two months
 * before it, which gives the pages March, April and May with the indices 0, 1 and 2.
 */
#include "daily_challenge/progress/daily_challenge_calendar_data_controller.h"

#include <cstdlib>

#include "daily_challenge/progress/test_daily_challenge.h"

namespace daily_challenge {
namespace {

using engine::DateTime;

DateTime DayOf(int month, int day, int year = 2026) {
  return DateTime::FromParts(year, month, day);
}

class DailyCalendarTest : public DailyChallengeTest {
 protected:
  DailyCalendarTest() {
    // Has to stand before Begin, as the store works out its first month while it is constructed.
    settings.MonthBeforeInstallDate = 2;
    Begin();
  }
  // Like a new start of the game: the new store reads what the old one has saved. The calendar
  // goes first because it refers to the store that is replaced.
  void Begin() {
    calendar.reset();
    store.emplace(settings, provider);
    calendar.emplace(*store);
  }
  // Each day raises its own events, so afterwards the last day is the one noted as just solved.
  void Solve(int month, int firstDay, int lastDay) {
    for (int day = firstDay; day <= lastDay; ++day)
      store->UpdateProgressForDay(DayOf(month, day), 1);
  }
  std::string Months() const {
    std::string keys;
    for (const auto& month : calendar->GetMonthsData()) keys += month.DateKey + " ";
    return keys;
  }
  std::string Opening() const {
    return calendar->GetMonthsData()[calendar->OpeningMonthIndex].DateKey;
  }
  // Whether a day looks solved.
  bool LooksSolved(int month, int day) const {
    // Empty cells keep the default date and do not match. A day just won has the progress 1 but is
    // still marked, and so does not count as solved in looks.
    for (const auto& page : calendar->GetMonthsData())
      for (const auto& cell : page.Days)
        if (cell.Date == DayOf(month, day))
          return cell.Progress == 1 && !cell.IgnoreProgressForAnimation;
    ADD_FAILURE() << "no such day";
    return false;
  }

  std::optional<DailyChallengeDataController> store;
  std::optional<DailyChallengeCalendarDataController> calendar;
};

TEST_F(DailyCalendarTest, ADayStandsBelowItsWeekday) {
  // The weeks begin on Monday (1), Sunday (0) and Saturday (6). For a Friday (5) that makes 5 - 1
  // = 4, 5 - 0 = 5 and 5 - 6 + 7 = 6 empty cells.
  const struct {
    const char* Place;
    std::size_t EmptyInMarch, EmptyInMay;  // they begin on a Sunday and on a Friday
  } cases[] = {{"de_DE", 6, 4}, {"en_US", 0, 5}, {"ar_EG", 1, 6}};
  for (const auto& [place, emptyInMarch, emptyInMay] : cases) {
    setenv("LANGUAGE", place, 1);
    Begin();
    // The first weekday is read once, when the calendar is constructed, so the variable can go
    // before the checks and does not reach other tests.
    unsetenv("LANGUAGE");
    EXPECT_EQ(Months(), "3_2026 4_2026 5_2026 ");
    const auto& months = calendar->GetMonthsData();
    EXPECT_EQ(months[0].Days.size(), emptyInMarch + 31) << place;
    EXPECT_EQ(months[0].Days[emptyInMarch].Date, DayOf(3, 1));
    EXPECT_EQ(months[2].Days[emptyInMay].Date, DayOf(5, 1)) << place;
    EXPECT_EQ(months[2].Days.back().Date, DayOf(5, 31));
    EXPECT_EQ(months[2].Days[0].State, DailyChallengeDayState::Empty);
  }
}

TEST_F(DailyCalendarTest, TheFirstMorningOfAYearBringsItsMonth) {
  SetTime(2026, 12, 31, 23, 59);
  calendar->OnDateChanged();
  EXPECT_EQ(Opening(), "12_2026");
  int changes = 0;
  calendar->OnCalendarDataChanged.Add(this, [&] { ++changes; });
  // From 23:59 these 60 seconds lead exactly to midnight of the new year.
  engine::Clock::Get().Advance(60);
  calendar->OnDateChanged();
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(Opening(), "1_2027");
  // March to December are ten pages, and January is the eleventh.
  EXPECT_EQ(calendar->GetMonthsData().size(), 11u);
}

TEST_F(DailyCalendarTest, AfterAWinItOpensWithTheSolvedDay) {
  Solve(4, 3, 3);
  EXPECT_EQ(Opening(), "4_2026");
  EXPECT_FALSE(LooksSolved(4, 3)) << "the player is yet to see it";
  calendar->ResetCalendarSelectedMonth();
  // The win is forgotten, and in May there are open days up to today, so the newest page is
  // chosen.
  EXPECT_EQ(Opening(), "5_2026");
  EXPECT_TRUE(LooksSolved(4, 3));

  // A replay changes nothing; a level that goes on is no win.
  store->UpdateProgressForDay(DayOf(4, 3), 0.5f);
  EXPECT_EQ(Opening(), "5_2026");
  // This day was not solved, so the progress is taken. The month comes from the date of the event,
  // not from a win.
  store->UpdateProgressForDay(DayOf(3, 3), 0.5f);
  EXPECT_EQ(Opening(), "3_2026");
  EXPECT_FALSE(calendar->IsLevelCompleted);

  Solve(3, 3, 3);
  calendar->SetCalendarSelectedMonth(DayOf(4, 9));
  EXPECT_EQ(Opening(), "4_2026");
  EXPECT_TRUE(LooksSolved(3, 3));
  // April 2020 lies 71 months before the first page, and an index of -71 falls back to the newest.
  calendar->SetCalendarSelectedMonth(DayOf(4, 9, 2020));
  EXPECT_EQ(Opening(), "5_2026") << "there is no such month";
}

TEST_F(DailyCalendarTest, ItOpensWithTheNewestMonthThatHasSomethingToSolve) {
  // The steps build on each other. After 18 days of May the 19th is still open; once it is solved
  // April is next, then March, and with nothing left the newest page is taken.
  const struct {
    int Month, FirstDay, LastDay;
    const char* Opening;
  } steps[] = {
      {5, 1, 18, "5_2026"}, {5, 19, 19, "4_2026"}, {4, 1, 30, "3_2026"}, {3, 1, 31, "5_2026"}};
  for (const auto& [month, firstDay, lastDay, opening] : steps) {
    Solve(month, firstDay, lastDay);
    calendar->ResetCalendarSelectedMonth();
    EXPECT_EQ(Opening(), opening);
  }
  // Tomorrow there is something again.
  SetTime(2026, 5, 20);
  // The 20th is no longer in the future, so May has an open day again.
  calendar->OnDateChanged();
  EXPECT_FALSE(calendar->GetMonthsData().back().IsCompletedAllAvailableDays);
}

TEST_F(DailyCalendarTest, ACupIsShownOnce) {
  Solve(3, 1, 31);
  Solve(4, 1, 30);
  // March and April are full and neither cup was received; May is not complete.
  EXPECT_EQ(calendar->MonthIndicesForAnimation, (std::vector{0, 1}));
  store->UpdateAwardStateForMonth(DayOf(4, 1), true);
  EXPECT_TRUE(calendar->GetMonthsData()[1].IsAwardReceived);
  calendar->ResetCalendarSelectedMonth();
  EXPECT_EQ(calendar->MonthIndicesForAnimation, std::vector{0});
  calendar->SetCalendarSelectedMonth(DayOf(4, 1));
  // The cup of March still waits, but opening a given month empties the list.
  EXPECT_TRUE(calendar->MonthIndicesForAnimation.empty());
}

TEST_F(DailyCalendarTest, WhatWasSolvedStaysInSightWhateverTheClockSaid) {
  preferences.DeleteAll();
  SetTime(2030, 1, 1);
  Begin();
  // Nothing was played in 2030, so this start begins the calendar anew, two months before November
  // 2026.
  SetTime(2026, 11, 30);
  Begin();
  calendar->ResetCalendarSelectedMonth();
  EXPECT_EQ(Opening(), "11_2026") << "in the others there is nothing to solve yet";
  Solve(11, 30, 30);
  for (const int month : {12, 1}) {
    SetTime(month == 1 ? 2027 : 2026, month, 1);
    Begin();
    // With one day solved the beginning is kept. Without it, a start in December would begin with
    // October.
    EXPECT_EQ(calendar->GetMonthsData().front().DateKey, "9_2026");
    EXPECT_TRUE(LooksSolved(11, 30));
  }
}

}  // namespace
}  // namespace daily_challenge
