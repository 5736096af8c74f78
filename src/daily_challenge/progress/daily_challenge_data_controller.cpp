/*
 * Keeps the progress of the days by month in one record, which is read at the start and written
 * back whole after changes. The constructor settles the first month and drops unplayed months
 * outside the calendar. Reading the progress of a month creates it when needed, while updates of
 * days and cups pass over a month that does not exist. Progress from play is saved and then
 * announced by events; restored games and migrated data go into the same months without events.
 */
#include "daily_challenge/progress/daily_challenge_data_controller.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "daily_challenge/progress/daily_challenge_utils.h"

namespace daily_challenge {

using engine::DateTime;
using Utils = DailyChallengeUtils;

namespace {

// The record is found by this name, so another one would leave the saved progress behind.
constexpr const char* DataKey = "DailyChallenge_Data";

}  // namespace

int DailyChallengeMonthData::CompletedDays() const {
  return static_cast<int>(std::ranges::count_if(_days, Utils::IsSolved));
}

// The flag counts too, since the days of a damaged month are set to 0 while its flag stays. A day
// that was only begun is enough.
bool DailyChallengeMonthData::IsPlayed() const {
  return IsCompletedMonth || std::ranges::any_of(_days, [](float day) { return day > 0; });
}

// The record -------------------------------------------------------------------------------------

DailyChallengeDataController::DailyChallengeDataController(const DailyChallengeSettings& settings,
                                                           core::IDataProvider& provider)
    : _settings(settings), _provider(provider) {
  _hasCounted = provider.ReadRecord(DataKey, _data);
  // As long as no day was played, a clock that was wrong at the first start costs nothing.
  const bool hasPlayed =
      std::ranges::any_of(_data.Months, [](const auto& entry) { return entry.second.IsPlayed(); });
  // Has to come before the months are sorted out: that compares with the first month, which is
  // read without a check and must be legible by then.
  if (!DateTime::ParseBinary(_data.FirstMonthRaw) || !hasPlayed) BeginCalendar();
  // The map is emptied first and the months that stay are put back, so nothing is erased from a
  // map that is being walked through.
  for (auto& [key, month] : std::exchange(_data.Months, {}))
    if (IsOfCalendar(key, month)) _data.Months[key] = std::move(month);
}

// A clock that is wrong by years brings months that nobody has played. They go with it.
bool DailyChallengeDataController::IsOfCalendar(const std::string& key,
                                                const DailyChallengeMonthData& month) const {
  // Played months stay whatever their date. With a first month of March 2026 and a clock in May,
  // unplayed ones of February 2026 or of 2030 go.
  if (month.IsPlayed()) return true;
  const auto date = Utils::FromDateStringBackend(key);
  return date && *date <= DailyChallengeTimeManager::Today() &&
         DailyChallengeTimeManager::MonthDifference(*date, FirstMonthData()) >= 0;
}

void DailyChallengeDataController::BeginCalendar() {
  const DateTime now = DailyChallengeTimeManager::Now();
  _data.InstallDateRaw = now.ToBinaryText();
  // A configured month that lies in the future gives way to today, so the calendar does not begin
  // after it.
  if (_settings.UseStaticData)
    SetFirstMonth(std::min(
        DateTime::FromParts(_settings.InstallDateYear, _settings.InstallDateMonth, 1), now.Date()));
  else
    SetFirstMonth(now.AddMonths(-_settings.MonthBeforeInstallDate));
}

// Of no time zone, or it might be another month in the next one.
void DailyChallengeDataController::SetFirstMonth(const DateTime& date) {
  _data.FirstMonthRaw = DateTime{date.Ticks}.ToBinaryText();
}
// Not always the first day of its month: two months before 19 May is 19 March. Whoever needs the
// month has to compare by months or cut the day off. The text is legible from the constructor on.
DateTime DailyChallengeDataController::FirstMonthData() const {
  return *DateTime::ParseBinary(_data.FirstMonthRaw);
}

void DailyChallengeDataController::SaveData() {
  // The count is derived from the days and set anew before each write, so no other code has to
  // keep it up to date.
  for (auto& [key, month] : _data.Months) month.Count = static_cast<int>(month._days.size());
  _provider.SetValue(DataKey, _data);
}

void DailyChallengeDataController::SetTutorialShown() {
  _data.IsTutorialShown = true;
  SaveData();
}

// Joins older data with what is here: the tutorial stays shown if either side says so, and the
// earlier install date and first month win. Months whose key can't be read are left out. No event
// is raised, so listeners do not hear of the new days.
void DailyChallengeDataController::SetCommonDailyChallengeDataAfterMigration(
    const DailyChallengeCommonData& data) {
  _data.IsTutorialShown |= data.IsTutorialShown;
  const auto installed = DateTime::ParseBinary(data.InstallDateRaw);
  const auto own = DateTime::ParseBinary(_data.InstallDateRaw);
  // An own date that can't be read gives way to one that can.
  if (installed && (!own || *installed < *own)) _data.InstallDateRaw = data.InstallDateRaw;
  const auto first = DateTime::ParseBinary(data.FirstMonthRaw);
  if (first && *first < FirstMonthData()) SetFirstMonth(*first);
  for (const auto& [key, month] : data.Months)
    if (const auto date = Utils::FromDateStringBackend(key)) Join(*date, month);
  SaveData();
}

void DailyChallengeDataController::Join(const DateTime& date,
                                        const DailyChallengeMonthData& other) {
  // Called for its side effect: it creates the month, so the pointer below is not null.
  GetProgressForMonth(date);
  DailyChallengeMonthData& month = *FindMonth(date);
  const bool wasCompleted = month.IsCompletedMonth;
  // The shorter list sets the end, as the other side may hold fewer or more days than the month
  // has.
  for (std::size_t i = 0; i < std::min(month._days.size(), other._days.size()); ++i)
    if (month._days[i] == 0) month._days[i] = std::clamp(other._days[i], 0.0f, 1.0f);
  month.IsCompletedMonth |= std::ranges::all_of(month._days, Utils::IsSolved);
  // A month that became full only by joining counts as having its cup, so none is shown for it.
  // One that was complete here before keeps its own state.
  if (!wasCompleted) month.IsAwardReceived = month.IsCompletedMonth;
}

// Months and days --------------------------------------------------------------------------------

// Null when there is none. A damaged one begins anew.
DailyChallengeMonthData* DailyChallengeDataController::FindMonth(const DateTime& date) {
  DailyChallengeMonthData* month = _data.Months.Find(Utils::ToDateStringBackend(date));
  const auto days = static_cast<std::size_t>(Utils::DaysInMonth(date));
  // The number of days is the test of damage: May needs 31 entries. All of them become 0, but the
  // flags of the month stay, so a complete one remains complete.
  if (month && month->_days.size() != days) {
    month->_days.assign(days, 0);
    SaveData();
  }
  return month;
}

// Gives a copy, so changing it does not change the record. A missing month is created with all
// days at 0 and saved at once, which is why even reading is not const.
DailyChallengeMonthData DailyChallengeDataController::GetProgressForMonth(
    const DateTime& monthDate) {
  if (const DailyChallengeMonthData* month = FindMonth(monthDate)) return *month;
  const std::string key = Utils::ToDateStringBackend(monthDate);
  DailyChallengeMonthData& month = _data.Months[key];
  month.Key = key;
  month._days.resize(static_cast<std::size_t>(Utils::DaysInMonth(monthDate)));
  SaveData();
  return month;
}

float DailyChallengeDataController::GetProgressForDay(const DateTime& day) {
  // The list begins with the first of the month at index 0. The month is created when needed, so
  // the index is in range.
  return GetProgressForMonth(day)._days[static_cast<std::size_t>(day.Day() - 1)];
}

void DailyChallengeDataController::UpdateProgressForDay(const DateTime& date, float progress) {
  DailyChallengeMonthData* month = FindMonth(date);
  // A month comes into being when its progress is asked for, not here. Until then an update is
  // dropped without an event.
  if (!month) return;
  const float day = month->_days[static_cast<std::size_t>(date.Day() - 1)];
  progress = std::clamp(progress, 0.0f, 1.0f);
  const bool isSolved = Utils::IsSolved(progress);
  // A solved day stays solved, so a replay that ends at 0.5 raises nothing. An unsolved one may
  // also go down, say from 0.5 to 0.3.
  if (Utils::IsSolved(day) || std::abs(progress - day) <= Utils::Epsilon) return;
  // A later day can't be begun. But a win always counts: the clock was set back while the level was
  // played, or the player went west.
  if (date.Date() > DailyChallengeTimeManager::Today() && !isSolved) return;

  if (SetDay(*month, date, progress)) CompletedMonth.Raise(date);
  SaveData();
  // The order matters to the calendar: it notes the win here and builds its pages at the next
  // event. The other way round they would be built with the state of the level before.
  LevelComplete.Raise(date, progress);
  ProgressChanged.Raise(date);
}

// True when its month is full now.
bool DailyChallengeDataController::SetDay(DailyChallengeMonthData& month, const DateTime& date,
                                          float progress) {
  month._days[static_cast<std::size_t>(date.Day() - 1)] = progress;
  // The clock was ahead when the calendar began, and what is played is to stay in it.
  if (date < FirstMonthData()) SetFirstMonth(date);
  // A month that is complete already gives false, so CompletedMonth is raised once, by the day
  // that fills it.
  if (month.IsCompletedMonth || !std::ranges::all_of(month._days, Utils::IsSolved)) return false;
  // An assignment, not a comparison: it sets the flag and returns true.
  return month.IsCompletedMonth = true;
}

// Changes nothing: a missing or damaged month gives false and is neither created nor repaired. In
// May it is true with 30 of 31 days solved when the given day is the open one.
bool DailyChallengeDataController::WouldCompleteMonth(const DateTime& day) const {
  const DailyChallengeMonthData* month = _data.Months.Find(Utils::ToDateStringBackend(day));
  if (!month || month->IsCompletedMonth) return false;
  const std::size_t index = static_cast<std::size_t>(day.Day() - 1);
  // The size is checked first, as the index below relies on it.
  return month->_days.size() == static_cast<std::size_t>(Utils::DaysInMonth(day)) &&
         month->CompletedDays() == std::ssize(month->_days) - 1 &&
         !Utils::IsSolved(month->_days[index]);
}

// A game that ends now takes the usual way with its events, and only a win counts. Older games are
// restored silently and saved together at the end. Games of other types or without a day are
// passed over.
void DailyChallengeDataController::Take(const std::vector<puzzle::GameRecord>& games, bool isNow) {
  for (const puzzle::GameRecord& game : games) {
    if (game.Type != puzzle::GameType::DailyChallenge || game.Day == DateTime()) continue;
    if (!isNow)
      Restore(game);
    else if (game.What == puzzle::GameRecord::Event::Won)
      UpdateProgressForDay(game.Day, 1);
  }
  if (!isNow) SaveData();
}

// The record has missed it, or was lost.
void DailyChallengeDataController::Restore(const puzzle::GameRecord& game) {
  using enum puzzle::GameRecord::Event;
  if (game.What != Won && game.What != Lost) return;
  // Without this function set, each finished game of a day is accepted.
  if (IsLevelOfDay && !IsLevelOfDay(game)) return;
  // Asking for the day also creates its month, so FindMonth has one to give. A loss sets an
  // unsolved day to 0, and a later win still makes it 1; after a win a loss changes nothing.
  if (!Utils::IsSolved(GetProgressForDay(game.Day)))
    SetDay(*FindMonth(game.Day), game.Day, game.What == Won ? 1 : 0);
}

void DailyChallengeDataController::UpdateAwardStateForMonth(const DateTime& date, bool isReceived) {
  DailyChallengeMonthData* month = FindMonth(date);
  if (!month) return;
  // With false, the cup of a complete month counts as new again.
  month->IsAwardReceived = isReceived;
  UpdateAwardState.Raise(date);
  SaveData();
  _provider.ForceSave();  // a cup is handed out once
}

// Counting ---------------------------------------------------------------------------------------

int DailyChallengeDataController::GetCompletedDaysForMonth(const DateTime& month) {
  // Does not create a missing month, unlike asking for its progress.
  const DailyChallengeMonthData* found = FindMonth(month);
  return found ? found->CompletedDays() : 0;
}

int DailyChallengeDataController::GetAvailableDays() const {
  const DateTime today = DailyChallengeTimeManager::Today();
  int available = 0;
  for (const auto& [key, month] : _data.Months) {
    // Walks along with the list of days, beginning at the date of the key. On 19 May an untouched
    // May adds 19, as later days do not count.
    auto day = Utils::FromDateStringBackend(key);
    if (!day || month.IsCompletedMonth) continue;
    for (const float progress : month._days) {
      if (*day <= today && !Utils::IsSolved(progress)) ++available;
      day = day->AddDays(1);
    }
  }
  return available;
}

// Counts cups that were received, so a complete month whose cup still waits is not among them.
int DailyChallengeDataController::GetCompletedCupsCount() const {
  return static_cast<int>(std::ranges::count_if(
      _data.Months, [](const auto& entry) { return entry.second.IsAwardReceived; }));
}

std::vector<DateTime> DailyChallengeDataController::GetCompletedMonthsDates() const {
  std::vector<DateTime> dates;
  for (const auto& [key, month] : _data.Months)
    if (const auto date = Utils::FromDateStringBackend(key); date && month.IsCompletedMonth)
      dates.push_back(*date);
  return dates;
}

// Months are checked against the calendar again, because the clock may have changed since the
// start. A complete month counts with all its days, even if they were reset after damage.
std::vector<std::pair<DateTime, int>> DailyChallengeDataController::GetAllMonthProgress() const {
  std::vector<std::pair<DateTime, int>> progress;
  for (const auto& [key, month] : _data.Months)
    if (const auto date = Utils::FromDateStringBackend(key); date && IsOfCalendar(key, month))
      progress.emplace_back(
          *date, month.IsCompletedMonth ? Utils::DaysInMonth(*date) : month.CompletedDays());
  return progress;
}

// None below the first threshold, one up to the second, two from there on, and three only for a
// full month: 30 of 31 days are not enough.
int DailyChallengeDataController::GetStarsProgressBarValue(int days, int daysInMonth) {
  if (days >= Star1Progress && days < Star2Progress) return 1;
  if (days >= daysInMonth) return 3;
  return days < Star1Progress ? 0 : 2;
}

// True just for the count that brings a new star, as it is compared with one day less. The 31st of
// 31 days earns one.
bool DailyChallengeDataController::IsStarEarnedBy(int days, int daysInMonth) {
  return GetStarsProgressBarValue(days, daysInMonth) >
         GetStarsProgressBarValue(days - 1, daysInMonth);
}

}  // namespace daily_challenge
