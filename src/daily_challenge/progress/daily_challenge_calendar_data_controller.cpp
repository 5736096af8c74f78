/*
 * Turns the progress store into the pages of the calendar and chooses the page it opens with.
 * Events of the store lead here: the end of a level is only noted, and the progress event that
 * follows it rebuilds the pages, picks a month and tells the listeners. The pages are copies, so
 * whatever changes the store, the day or the noted level needs a new build before it is seen. The
 * chosen month and the waiting cups are indices into these pages, and are looked up after a build.
 */
#include "daily_challenge/progress/daily_challenge_calendar_data_controller.h"

#include <unicode/calendar.h>

#include <algorithm>
#include <memory>

#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/device/system.h"

namespace daily_challenge {

using engine::DateTime;
using Utils = DailyChallengeUtils;

namespace {

// Where the player lives, as far as the desktop tells.
int FirstDayOfWeek() {
  const icu::Locale place(engine::system_info::PreferredLanguages().front().c_str());
  UErrorCode error = U_ZERO_ERROR;
  // With a time zone it does not look for the machine's own, which takes long.
  const std::unique_ptr<icu::Calendar> calendar(
      icu::Calendar::createInstance(*icu::TimeZone::getGMT(), place, error));
  // ICU counts Sunday as 1 and DateTime as 0, so a Monday of 2 becomes 1. When no calendar could
  // be made it is not touched, and the week begins on Sunday.
  const int day = U_SUCCESS(error) ? calendar->getFirstDayOfWeek(error) : UCAL_SUNDAY;
  return U_SUCCESS(error) ? day - UCAL_SUNDAY : 0;
}

DateTime FirstDay(const DateTime& date) {
  return DateTime::FromParts(date.Year(), date.Month(), 1);
}

}  // namespace

// The store is kept by reference and has to outlive this object. The call at the end builds the
// first pages, without which FindMonth would have no front page to count from.
DailyChallengeCalendarDataController::DailyChallengeCalendarDataController(
    DailyChallengeDataController& progress)
    : _progress(progress), _firstDayOfWeek(FirstDayOfWeek()) {
  progress.LevelComplete.Add<&DailyChallengeCalendarDataController::OnLevelComplete>(this);
  progress.ProgressChanged.Add<&DailyChallengeCalendarDataController::OnProgressChanged>(this);
  progress.UpdateAwardState.Add<&DailyChallengeCalendarDataController::OnAwardStateChanged>(this);
  OnDateChanged();
}

void DailyChallengeCalendarDataController::OnDateChanged() {
  Rebuild();
  UpdateSelectedMonth(DailyChallengeTimeManager::Today());
  OnCalendarDataChanged.Raise();
}

// Builds nothing yet. A progress of 0.5 also lands here, and ends the state of an earlier win.
void DailyChallengeCalendarDataController::OnLevelComplete(const DateTime& date, float progress) {
  CurrentLevelDate = date;
  IsLevelCompleted = Utils::IsSolved(progress);
}

void DailyChallengeCalendarDataController::OnProgressChanged(const DateTime& date) {
  Rebuild();
  UpdateSelectedMonth(date);
  OnCalendarDataChanged.Raise();
}

void DailyChallengeCalendarDataController::OnAwardStateChanged(const DateTime&) {
  Rebuild();
  OnCalendarDataChanged.Raise();
}

// The months -------------------------------------------------------------------------------------

void DailyChallengeCalendarDataController::Rebuild() {
  _months.clear();
  // The clock may stand before the first month.
  const auto [first, last] = std::minmax(
      {FirstDay(_progress.FirstMonthData()), FirstDay(DailyChallengeTimeManager::Today())});
  // Both ends are included, so there is at least one page. With a first month of March and a clock
  // in January the pages are January to March.
  for (DateTime month = first; month <= last; month = month.AddMonths(1))
    _months.push_back(MakeMonth(month));
}

DailyChallengeCalendarMonthData DailyChallengeCalendarDataController::MakeMonth(
    const DateTime& firstDay) {
  // The store creates a month it does not have yet, so there is an entry for each day.
  const DailyChallengeMonthData progress = _progress.GetProgressForMonth(firstDay);
  DailyChallengeCalendarMonthData month{.DateKey = progress.Key,
                                        .Month = firstDay,
                                        .IsAwardReceived = progress.IsAwardReceived,
                                        .IsCompletedMonth = progress.IsCompletedMonth};
  // The 7 keeps the difference from being negative: a month that begins on Sunday (0) in a week
  // that begins on Monday (1) gets (0 - 1 + 7) % 7 = 6 empty cells.
  month.Days.resize(static_cast<std::size_t>((firstDay.DayOfWeek() - _firstDayOfWeek + 7) % 7));
  const DateTime today = DailyChallengeTimeManager::Today();
  bool hasOpenDay = false;
  DateTime date = firstDay;
  for (const float day : progress._days) {
    month.Days.push_back({date, day, DailyChallengeDayState::Day,
                          IsLevelCompleted && date == CurrentLevelDate.Date()});
    // Days after today are not open. On 19 May a month solved up to the 19th has nothing left for
    // today, though it is not complete.
    hasOpenDay |= date <= today && !Utils::IsSolved(day);
    date = date.AddDays(1);
  }
  month.IsCompletedAllAvailableDays = progress.IsCompletedMonth || !hasOpenDay;
  return month;
}

// The choice of one ------------------------------------------------------------------------------

void DailyChallengeCalendarDataController::UpdateSelectedMonth(const DateTime& date) {
  // A win that is not forgotten yet outweighs the given date, even when a new day begins.
  OpeningMonthIndex = FindMonth(IsLevelCompleted ? CurrentLevelDate : date);
  FindNewCups();
}

void DailyChallengeCalendarDataController::ResetCalendarSelectedMonth() {
  // Comes first, as it rebuilds the pages that the cups and the loop below are read from.
  ForgetLevel();
  FindNewCups();
  OpeningMonthIndex = static_cast<int>(_months.size()) - 1;
  for (int i = OpeningMonthIndex; i >= 0; --i)
    if (!_months[i].IsCompletedAllAvailableDays) {
      OpeningMonthIndex = i;
      break;
    }
}

void DailyChallengeCalendarDataController::SetCalendarSelectedMonth(const DateTime& monthDate) {
  ForgetLevel();
  // Cups that still wait are listed again by the next progress, the next day or a reset.
  MonthIndicesForAnimation.clear();
  OpeningMonthIndex = FindMonth(monthDate);
  OnCalendarDataChanged.Raise();
}

// The newest one when the calendar does not have it.
int DailyChallengeCalendarDataController::FindMonth(const DateTime& date) const {
  const int last = static_cast<int>(_months.size()) - 1;
  // The pages follow each other without a gap, so the distance in months is the index: April is 1
  // when the first page is March.
  const int index = DailyChallengeTimeManager::MonthDifference(date, _months.front().Month);
  return index >= 0 && index <= last ? index : last;
}

void DailyChallengeCalendarDataController::FindNewCups() {
  MonthIndicesForAnimation.clear();
  for (int i = 0; i < static_cast<int>(_months.size()); ++i)
    if (_months[i].HasNewCup()) MonthIndicesForAnimation.push_back(i);
}

void DailyChallengeCalendarDataController::ForgetLevel() {
  IsLevelCompleted = false;
  CurrentLevelDate = {};
  // The mark of the fresh win is copied into its cell, and goes only with a new build.
  Rebuild();
}

}  // namespace daily_challenge
