#pragma once
#include <string>
#include <vector>

#include "daily_challenge/progress/daily_challenge_data_controller.h"

namespace daily_challenge {

enum class DailyChallengeDayState { Empty, Day };

// A cell of the calendar. Those before the first day of a month are empty.
struct DailyChallengeCalendarDayData {
  engine::DateTime Date;
  float Progress = 0;
  DailyChallengeDayState State = DailyChallengeDayState::Empty;
  // The day was solved just now, and looks as before until the player has seen that.
  bool IgnoreProgressForAnimation = false;
};

// A page of the calendar.
struct DailyChallengeCalendarMonthData {
  std::string DateKey;
  engine::DateTime Month;  // its first day
  std::vector<DailyChallengeCalendarDayData> Days = {};
  bool IsAwardReceived = false;
  bool IsCompletedMonth = false;
  bool IsCompletedAllAvailableDays = false;  // there is nothing more to solve today

  bool HasNewCup() const { return IsCompletedMonth && !IsAwardReceived; }
};

// What the calendar shows: a page for each month until now, and which of them it opens with.
class DailyChallengeCalendarDataController : public engine::Trackable {
 public:
  explicit DailyChallengeCalendarDataController(DailyChallengeDataController& progress);

  engine::Event<> OnCalendarDataChanged;  // the months are other ones, or the choice of one

  int OpeningMonthIndex = 0;
  std::vector<int> MonthIndicesForAnimation;  // complete, and their cups are yet to be shown
  // The level that was played last.
  engine::DateTime CurrentLevelDate;
  bool IsLevelCompleted = false;

  // The oldest first. There is always one.
  const std::vector<DailyChallengeCalendarMonthData>& GetMonthsData() const { return _months; }
  int GetFirstDayOfWeek() const { return _firstDayOfWeek; }  // as in DateTime: 0 is Sunday

  // Another day has begun.
  void OnDateChanged();

  // Which month the calendar opens with. After a win it is that of the solved day; otherwise one of
  // these is called before: for the newest month with something to solve, or for a given one.
  void ResetCalendarSelectedMonth();
  void SetCalendarSelectedMonth(const engine::DateTime& monthDate);

  // The player has seen what became of the level: its day looks solved from now on.
  void ForgetLevel();

 private:
  void OnLevelComplete(const engine::DateTime& date, float progress);
  void OnProgressChanged(const engine::DateTime& date);
  void OnAwardStateChanged(const engine::DateTime& date);

  void Rebuild();
  DailyChallengeCalendarMonthData MakeMonth(const engine::DateTime& firstDay);
  void UpdateSelectedMonth(const engine::DateTime& date);
  int FindMonth(const engine::DateTime& date) const;
  void FindNewCups();

  DailyChallengeDataController& _progress;
  std::vector<DailyChallengeCalendarMonthData> _months;
  const int _firstDayOfWeek;
};

}  // namespace daily_challenge
