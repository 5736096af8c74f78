/*
 * Plays days through the controller, begins the game again over the same stored preferences and
 * checks what is left. Handlers on the controller's events write into one line of text, so that
 * tests can check which events came and in what order. A month needs a record before its days can
 * change, which is why tests read a month or a day before they update it. Today is 19 May 2026
 * unless a test moves the clock.
 */
#include "daily_challenge/progress/daily_challenge_data_controller.h"

#include <cstdlib>
#include <ctime>

#include "daily_challenge/progress/daily_challenge_utils.h"
#include "daily_challenge/progress/test_daily_challenge.h"

namespace daily_challenge {
namespace {

using engine::DateTime;
using Utils = DailyChallengeUtils;

constexpr const char* Key = "DailyChallenge_Data";

DateTime Day(int year, int month, int day) { return DateTime::FromParts(year, month, day); }

class DailyProgressTest : public DailyChallengeTest {
 protected:
  DailyProgressTest() { Begin(); }
  // The zone belongs to the whole process and would otherwise reach the tests that follow.
  ~DailyProgressTest() override { SetZone(nullptr); }

  // The game begins; what it had before is still there.
  void Begin() {
    // The old controller goes with its handlers, so they are added again below, and only what was
    // stored can come back.
    store.emplace(settings, provider);
    store->CompletedMonth.Add(this, [this](const DateTime& date) { Tell("month", date); });
    store->LevelComplete.Add(this, [this](const DateTime& date, float progress) {
      Tell(progress == 1 ? "solved" : "level", date);
      // A second controller reads the same store while the event is still being raised, which
      // fails if a change is told before it is saved.
      EXPECT_EQ(DailyChallengeDataController(settings, provider).GetProgressForDay(date), progress)
          << "it is kept by now";
    });
    store->ProgressChanged.Add(this, [this](const DateTime& date) { Tell("changed", date); });
  }
  void Tell(const std::string& what, const DateTime& date) {
    told += what + std::to_string(date.Day()) + " ";
  }
  void Solve(int month, int firstDay, int lastDay) {
    // Reading the month makes its record, without which the updates below would change nothing.
    store->GetProgressForMonth(Day(2026, month, 1));
    for (int day = firstDay; day <= lastDay; ++day)
      store->UpdateProgressForDay(Day(2026, month, day), 1);
  }
  static void SetZone(const char* zone) {
    zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
    tzset();
  }

  std::optional<DailyChallengeDataController> store;
  std::string told;
};

TEST_F(DailyProgressTest, TheCalendarBeginsBeforeThePlayerCame) {
  const auto first = [&] {
    return Utils::ToDateStringBackend(
        DailyChallengeDataController(settings, provider).FirstMonthData());
  };
  EXPECT_EQ(first(), "2_2026");
  settings.UseStaticData = true;
  EXPECT_EQ(first(), "1_2021");
  settings.InstallDateYear = 2030;
  // A fixed month that is still to come gives way to the current one.
  EXPECT_EQ(first(), "5_2026");
  const std::string record =
      R"({"FirstMonthRaw":"638396640000000000","Months":{"1_2024":{"_days":[)";
  preferences.SetText(Key, record + "0]}}}");
  EXPECT_EQ(first(), "5_2026") << "nothing was played: the clock may have been wrong";
  preferences.SetText(Key, record + "0.5]}}}");
  EXPECT_EQ(first(), "1_2024");
}

TEST_F(DailyProgressTest, ADayKeepsItsProgressAndOnceSolvedForGood) {
  // The rows build on each other, as day 19 keeps its state. Reports are held between 0 and 1, and
  // a step of 0.0000005 is below Epsilon, so it is neither kept nor told.
  const struct {
    int Day;
    float Report, Kept;
    const char* Told;
  } reports[] = {
      {19, -0.2f, 0, ""},
      {19, 0.3f, 0.3f, "level19 changed19 "},
      {19, 0.3000005f, 0.3f, ""},
      {19, 0, 0, "level19 changed19 "},
      {19, 1.3f, 1, "solved19 changed19 "},
      {19, 1, 1, ""},
      {19, 0, 1, ""},
      {20, 0.5f, 0, ""},  // tomorrow
  };
  store->GetProgressForMonth(Day(2026, 5, 1));
  for (const auto& [day, report, kept, expected] : reports) {
    told.clear();
    store->UpdateProgressForDay(Day(2026, 5, day), report);
    EXPECT_EQ(store->GetProgressForDay(Day(2026, 5, day)), kept) << report;
    EXPECT_EQ(told, expected) << report;
  }
}

TEST_F(DailyProgressTest, TheLastOpenDayCompletesItsMonth) {
  Solve(4, 2, 30);
  told.clear();
  // The first of April comes last here, and the month's event carries that day, not the 30th.
  Solve(4, 1, 1);
  EXPECT_EQ(told, "month1 solved1 changed1 ");
  Solve(4, 1, 30);
  EXPECT_EQ(told, "month1 solved1 changed1 ") << "only once";
  Begin();
  EXPECT_EQ(store->GetCompletedMonthsDates(), std::vector{Day(2026, 4, 1)});
  // A full month counts no cup until the cup has been shown. Below, the 9th names the month as
  // well as the 1st would.
  EXPECT_EQ(store->GetCompletedCupsCount(), 0);
  store->UpdateAwardStateForMonth(Day(2026, 4, 9), true);
  Begin();
  EXPECT_EQ(store->GetCompletedCupsCount(), 1);
}

TEST_F(DailyProgressTest, WhatTheRecordHasMissedIsMadeUpFor) {
  using puzzle::GameRecord;
  const auto game = [](GameRecord::Event what, int month, int day, int level = 1) {
    return GameRecord{.What = what,
                      .Type = puzzle::GameType::DailyChallenge,
                      .LevelId = level,
                      .Day = Day(2026, month, day)};
  };
  store->GetProgressForMonth(Day(2026, 5, 1));
  store->UpdateProgressForDay(Day(2026, 5, 3), 0.78f);
  // Two places that are a day apart have the same midnight.
  store->IsLevelOfDay = [](const GameRecord& won) { return won.LevelId == 1; };
  // 2 May is won, 3 May falls from 0.78 to 0, and 4 May stays at 0 because level 2 is not that
  // day's. April has no record until its 30 wins arrive.
  std::vector<GameRecord> missed{game(GameRecord::Event::Won, 5, 2),
                                 game(GameRecord::Event::Lost, 5, 3),
                                 game(GameRecord::Event::Won, 5, 4, 2)};
  for (int day = 1; day <= 30; ++day) missed.push_back(game(GameRecord::Event::Won, 4, day));
  store->Take(missed, false);
  store->Take(missed, false);
  Begin();
  EXPECT_EQ(store->GetProgressForDay(Day(2026, 5, 2)), 1);
  EXPECT_EQ(store->GetProgressForDay(Day(2026, 5, 3)), 0);
  EXPECT_EQ(store->GetProgressForDay(Day(2026, 5, 4)), 0);
  EXPECT_EQ(store->GetCompletedMonthsDates(), std::vector{Day(2026, 4, 1)});
}

TEST_F(DailyProgressTest, TheDaysOfAnEarlierEditionFillTheGaps) {
  Solve(4, 1, 1);
  store->UpdateProgressForDay(Day(2026, 4, 2), 0.5f);
  Solve(3, 1, 31);
  DailyChallengeCommonData earlier;
  earlier.FirstMonthRaw = Day(2025, 12, 1).ToBinaryText();
  // April has gaps to fill, March is already full here, January is full only in the earlier
  // record, and 13 is no month.
  earlier.Months = {{"4_2026", {}}, {"3_2026", {}}, {"1_2026", {}}, {"13_2026", {}}};
  earlier.Months["4_2026"]._days = {0.2f, 0.2f, 0.2f};
  earlier.Months["1_2026"]._days = std::vector<float>(31, 1.0f);
  store->SetCommonDailyChallengeDataAfterMigration(earlier);
  Begin();
  EXPECT_EQ(store->GetProgressForDay(Day(2026, 4, 1)), 1);
  EXPECT_EQ(store->GetProgressForDay(Day(2026, 4, 2)), 0.5f);
  EXPECT_EQ(store->GetProgressForDay(Day(2026, 4, 3)), 0.2f);
  EXPECT_EQ(store->FirstMonthData(), Day(2025, 12, 1));
  // January became full only by joining, so its cup counts as shown.
  EXPECT_TRUE(store->GetProgressForMonth(Day(2026, 1, 1)).IsAwardReceived);
  EXPECT_FALSE(store->GetProgressForMonth(Day(2026, 3, 1)).IsAwardReceived)
      << "it is still to come";
}

// Whoever travels or sets the clock finishes a level on another day than that on which it began.
TEST_F(DailyProgressTest, NoClockTakesASolvedDayAway) {
  // HoursLater is time that really passes. Ten past midnight on 20 May in Berlin, plus half an
  // hour, is 18:40 on 19 May in New York. In Berlin on 25 October, 24.5 hours after midnight is
  // 23:30 on the same day.
  const struct {
    const char* Begins;
    DateTime Start;
    const char* Ends;
    double HoursLater;
    int Today;
  } cases[] = {
      {"Europe/Berlin", Day(2026, 5, 20).AddSeconds(600), "America/New_York", 0.5, 19},
      {"America/New_York", Day(2026, 5, 20), "Asia/Tokyo", 13, 21},
      {"Europe/Berlin", Day(2026, 5, 20), "Europe/Berlin", -24 * 3, 17},
      {"Europe/Berlin", Day(2026, 10, 25), "Europe/Berlin", 24.5, 25},  // 25 hours
      {"Europe/Berlin", Day(2026, 3, 29), "Europe/Berlin", 23.5, 30},   // 23 hours
      {"America/Havana", Day(2026, 11, 1), "America/Havana", 1.5, 1},   // midnight comes twice
  };
  for (const auto& [begins, start, ends, hours, today] : cases) {
    preferences.DeleteAll();
    SetZone(begins);
    engine::Clock::Get().Hold(start);
    Begin();
    const DateTime day = DailyChallengeTimeManager::Today();
    // Besides the check, this read makes the month's record, which the update after the move
    // needs.
    EXPECT_EQ(store->GetProgressForDay(day), 0);
    SetZone(ends);
    engine::Clock::Get().SetWall(engine::Clock::Get().UtcNow().AddSeconds(hours * 3600));
    EXPECT_EQ(DailyChallengeTimeManager::Today().Day(), today);
    Begin();
    // A solved day is kept even where the clock now puts it in the future, as with 20 May when
    // today is the 17th. An unfinished 0.5 for tomorrow is not.
    store->UpdateProgressForDay(day, 1);
    Begin();
    EXPECT_EQ(store->GetProgressForDay(start), 1) << ends << " " << hours;
    EXPECT_EQ(store->GetCompletedDaysForMonth(start), 1);
  }
}

TEST_F(DailyProgressTest, TheFirstMonthIsTheSameInEveryTimeZone) {
  preferences.DeleteAll();
  SetZone("America/New_York");
  // At this moment Tokyo already has 1 June, 12:30. Counting three months back from there would
  // give March, so February shows that the month was not counted anew.
  SetTime(2026, 5, 31, 23, 30);
  Begin();
  store->SetTutorialShown();
  store->GetProgressForDay(Day(2026, 5, 31));
  store->UpdateProgressForDay(Day(2026, 5, 31), 0.5f);
  SetZone("Asia/Tokyo");
  Begin();
  EXPECT_EQ(Utils::ToDateStringBackend(store->FirstMonthData()), "2_2026");
  EXPECT_TRUE(store->IsTutorialShown());
}

TEST_F(DailyProgressTest, WhatIsDamagedCostsNoMoreThanItself) {
  Solve(4, 1, 30);
  const std::string record = preferences.GetText(Key);
  const auto change = [&](const std::string& from, const std::string& to) {
    std::string text = record;
    preferences.SetText(Key, text.replace(text.find(from), from.size(), to));
    Begin();
  };
  change(R"("FirstMonthRaw":")", R"("FirstMonthRaw":"soon)");
  EXPECT_EQ(store->GetCompletedDaysForMonth(Day(2026, 4, 1)), 30);
  EXPECT_EQ(Utils::ToDateStringBackend(store->FirstMonthData()), "2_2026");

  // Two more days make 32 for April, which has 30, so the list is dropped, but the mark of the
  // full month is kept.
  change(R"("_days":[)", R"("_days":[0,0,)");
  EXPECT_EQ(store->GetCompletedDaysForMonth(Day(2026, 4, 1)), 0);
  EXPECT_TRUE(store->GetProgressForMonth(Day(2026, 4, 1)).IsCompletedMonth);

  // With its first brace gone the whole text is unreadable: the record starts empty, and the
  // damaged text is put aside under another key.
  change("{", "[");
  EXPECT_EQ(store->GetCompletedDaysForMonth(Day(2026, 4, 1)), 0);
  EXPECT_EQ(preferences.GetText(std::string(Key) + ".damaged"), "[" + record.substr(1));
}

TEST_F(DailyProgressTest, AMonthThatNobodyHasSeenHasNoDays) {
  const DateTime early = Day(2020, 1, 31);
  store->UpdateProgressForDay(early, 1);
  store->UpdateAwardStateForMonth(early, true);
  EXPECT_EQ(store->GetCompletedDaysForMonth(early), 0);
  EXPECT_TRUE(store->GetAllMonthProgress().empty());
}

TEST_F(DailyProgressTest, DaysThatHaveComeCanBeSolved) {
  Solve(4, 1, 30);
  Solve(5, 1, 4);
  store->UpdateProgressForDay(Day(2026, 5, 5), 0.5f);
  store->GetProgressForMonth(Day(2026, 6, 1));  // the clock was ahead
  // Nineteen days of May have come and 4 are solved, which leaves 15. The half-played 5th is among
  // them, and June adds none.
  EXPECT_EQ(store->GetAvailableDays(), 15);
  using Months = std::vector<std::pair<DateTime, int>>;
  EXPECT_EQ(store->GetAllMonthProgress(), (Months{{Day(2026, 4, 1), 30}, {Day(2026, 5, 1), 4}}));
}

TEST_F(DailyProgressTest, AWrongClockLeavesNoMonthsBehind) {
  Solve(4, 3, 3);
  // Reading a day under each wrong clock asks for its month; once the clock is right, neither
  // month may be left in the record.
  for (const int year : {2020, 2040}) {
    SetTime(year, 1, 1);
    Begin();
    EXPECT_EQ(store->GetProgressForDay(Day(year, 1, 1)), 0);
  }
  SetTime(2026, 5, 19);
  Begin();
  store->SetTutorialShown();
  store->GetProgressForDay(Day(2026, 5, 31));
  store->UpdateProgressForDay(Day(2026, 5, 31), 0.5f);
  const std::string record = preferences.GetText(Key);
  for (const char* month : {"1_2020", "1_2040"}) EXPECT_EQ(record.find(month), record.npos);
  EXPECT_EQ(store->GetCompletedDaysForMonth(Day(2026, 4, 1)), 1);
}

TEST(DailyChallengeStars, ComeWithFiveFifteenAndAllDays) {
  // Each row has the solved days, the length of the month and the stars: 28 of 28 earns the third
  // star, 29 of 30 does not.
  const int cases[][3] = {{4, 30, 0},  {5, 30, 1},  {14, 30, 1}, {15, 30, 2},
                          {29, 30, 2}, {30, 30, 3}, {28, 28, 3}};
  for (const auto& [days, daysInMonth, stars] : cases)
    EXPECT_EQ(DailyChallengeDataController::GetStarsProgressBarValue(days, daysInMonth), stars)
        << days;
}

TEST(DailyChallengeUtils, AMonthsKeyIsPlainDigits) {
  EXPECT_EQ(Utils::FromDateStringBackend("3_2024"), Day(2024, 3, 1));
  // These lack the line or a part, hold more than digits, or are out of range. "2024_3" fails
  // because 2024 is read as the month.
  for (const char* key : {"", "_", "3_", "2024_3", "3-2024", "a_b", "+3_2024", " 3_2024", "3_-2024",
                          "3_2024_1", "0_2024", "3_0", "3_99999999999"})
    EXPECT_FALSE(Utils::FromDateStringBackend(key)) << key;
}

}  // namespace
}  // namespace daily_challenge
