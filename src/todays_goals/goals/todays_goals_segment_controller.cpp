/*
 * Works out the player's segment from his activity and picks three goals with that segment's
 * targets. LoadData reads the balance, tasks and settings once; after that SyncActualSegment runs
 * at once, at each change of date and after a sync. The segment index and the activity lie in
 * Counts, the day's goals in _actualGoals and under GoalsKey. The segment has to be settled before
 * the goals, which keep a copy of it.
 */
#include "todays_goals/goals/todays_goals_segment_controller.h"

#include <algorithm>

#include "core/util/collection_extensions.h"
#include "core/util/text_extensions.h"
#include "engine/base/log.h"
#include "services/config/config_controller.h"

namespace todays_goals {
namespace {

constexpr const char* GoalsKey = "TodaysGoalsSegmentController.Data";
constexpr const char* CountKey = "TodaysGoalsSegmentController.RecalculationCount";
// DayValue counts seconds, so a week can be added straight to a day.
constexpr DayValue Week = 7 * TodaysGoalsTimeController::SecondsPerDay;
constexpr int GoalsPerDay = 3;

}  // namespace

// The content ------------------------------------------------------------------------------------

void TodaysGoalsSegmentController::Initialize() {
  if (_services.Content.IsPackageExist({})) return LoadData();
  _services.Content.BalanceLoaded.Add<&TodaysGoalsSegmentController::LoadData>(this);
}

// Once: what comes later waits for the next start.
void TodaysGoalsSegmentController::LoadData() {
  _services.Content.BalanceLoaded.Remove<&TodaysGoalsSegmentController::LoadData>(this);
  if (!ReadContent()) return TodaysGoalsAnalytics::SendContentError("", ContentType::balance);
  _services.Time.DateChanged.Add<&TodaysGoalsSegmentController::SyncActualSegment>(this);
  // Set first, since SyncActualSegment returns at once without it; listeners of OnInitialized then
  // find the goals in place.
  _isInitialized = true;
  SyncActualSegment();
  OnInitialized.Raise();
}

bool TodaysGoalsSegmentController::ReadContent() {
  using enum TodaysGoalsResourcesManager::BalancePackageFiles;
  const auto read = [this]<class Record>(auto file, Record& record) {
    record = _services.Json.FromJson<Record>(_services.Content.GetBalancePackageFile(file));
  };
  // The members are filled before ProblemOf looks at them, so after a failure they may hold faulty
  // content; _isInitialized stays false and keeps SyncActualSegment away from it.
  return engine::Guard("reading the goals", [&] {
    read(Balance, _balance);
    read(Sequence, _tasks);
    read(Settings, _settings);
    const std::string problem = ProblemOf(_balance, _tasks);
    if (!problem.empty()) throw std::runtime_error(problem);
  });
}

int TodaysGoalsSegmentController::Setting(const std::string& key) const {
  // A missing or unreadable value is 0. The bound keeps sums such as StartTime() + AllottedTime()
  // far inside an int.
  constexpr std::int64_t Most = 1'000'000;
  const auto found = _settings.Content.find(key);
  if (found == _settings.Content.end()) return 0;
  const std::int64_t value = core::ParseInteger(found->second).value_or(0);
  return static_cast<int>(std::clamp<std::int64_t>(value, 0, Most));
}

int TodaysGoalsSegmentController::SecondsLeft() const {
  // From 8 for 12 hours closes at 20:00 today; from 8 for 16 gives 24, which is 0:00 tomorrow. The
  // result is negative once the goals have closed.
  const int end = StartTime() + AllottedTime();
  const engine::DateTime closes =
      _services.Time.Today().AddDays(end > 23 ? 1 : 0).AddSeconds(end % 24 * 3600);
  return static_cast<int>(closes.SecondsSince(TodaysGoalsTimeController::Now()));
}

void TodaysGoalsSegmentController::SyncActualSegment() {
  if (!_isInitialized) return;
  SelectActualSegment();
  SelectActualGoals();
}

// The segment ------------------------------------------------------------------------------------

int TodaysGoalsSegmentController::ActualSegmentIndex() const {
  const int last = static_cast<int>(_balance.Segments.size()) - 1;
  // std::clamp needs a lower bound no greater than the upper one, and without segments last is -1.
  return std::clamp(_services.Counts.Data().ActualSegmentIndex, 0, std::max(last, 0));
}

void TodaysGoalsSegmentController::SelectActualSegment() {
  TodaysGoalsData& data = _services.Counts.Data();
  const DayValue today = _services.Time.TodayBinary();
  const int old = data.ActualSegmentIndex;
  int changes = _services.Data.GetValue(CountKey, 0);
  std::string oldName;
  // No segment yet, or one that the present content lacks: the default one is taken, with an empty
  // old name and no change counted.
  if (old < 0 || old >= static_cast<int>(_balance.Segments.size())) {
    const auto first = std::ranges::find(_balance.Segments, true, &TodaysGoalsSegment::IsDefault);
    data.ActualSegmentIndex = static_cast<int>(first - _balance.Segments.begin());
  } else {
    if (data.CalculateSegmentDate == today) return;
    const bool isFirstWeek = today <= data.ModuleInstallDate + Week;
    const int fitting = isFirstWeek ? SegmentForFirstWeek() : SegmentForLater();
    // The date stays as it was when nothing changes, so the week that SegmentForLater waits runs
    // from the last change.
    if (fitting == old) return;
    // Up at once, down step by step.
    data.ActualSegmentIndex = std::max(fitting, old - 1);
    oldName = std::to_string(old + 1);
    _services.Data.SetValue(CountKey, ++changes);
  }
  data.CalculateSegmentDate = today;
  _services.Counts.SaveData();
  TodaysGoalsAnalytics::SendSegmentGet(std::to_string(data.ActualSegmentIndex + 1), oldName,
                                       changes);
}

// That of players who win so many levels in so many days.
int TodaysGoalsSegmentController::SegmentFor(int levels, int days) const {
  days = std::max(days, 1);
  // Rounded up: 20 levels in 3 days make (20 + 2) / 3 = 7. The last segment whose MinActivity is
  // no higher is taken, so they have to stand in ascending order.
  const int activity = (levels + days - 1) / days;
  int fitting = 0;
  for (std::size_t i = 0; i < _balance.Segments.size(); ++i)
    if (_balance.Segments[i].MinActivity <= activity) fitting = static_cast<int>(i);
  return fitting;
}

int TodaysGoalsSegmentController::SegmentForFirstWeek() const {
  const auto& activity = _services.Counts.Data().ActivityDictionary;
  int levels = 0;
  for (const auto& [day, count] : activity) levels += count;
  return SegmentFor(levels, static_cast<int>(activity.size()) - 1);  // today has only begun
}

int TodaysGoalsSegmentController::SegmentForLater() const {
  const TodaysGoalsData& data = _services.Counts.Data();
  const DayValue today = _services.Time.TodayBinary();
  const bool isOn =
      services::ConfigValue("tdg_segment_recalc", _services.Settings.IsSegmentRecalculationEnabled);
  if (!isOn || TodaysGoalsTimeController::NowBinary() < data.CalculateSegmentDate + Week)
    return data.ActualSegmentIndex;
  // Looks at the seven days before today. A day without an entry does not lower the average, since
  // only days found here are counted.
  int levels = 0, days = 0;
  for (const auto& [day, count] : data.ActivityDictionary)
    if (day >= today - Week && day < today) levels += count, ++days;
  return SegmentFor(levels, days);
}

// The goals --------------------------------------------------------------------------------------

void TodaysGoalsSegmentController::SelectActualGoals() {
  const DayValue today = _services.Time.TodayBinary();
  TodaysGoalsActualTasks stored;
  _services.Data.Read(GoalsKey, stored);
  const auto hasTarget = [&](const TodaysGoalsTask& task) {
    return stored.Segment.TargetOf(task.Id) > 0;
  };
  // Each stored goal needs a target above 0 in its own stored segment, or the day's goals are
  // chosen anew.
  if (stored.Date == today && !stored.Tasks.empty() &&
      std::ranges::all_of(stored.Tasks, hasTarget)) {
    _actualGoals = std::move(stored);
    return;
  }
  _actualGoals = {.Date = today,
                  .Tasks = {},
                  .Segment = _balance.Segments[static_cast<std::size_t>(ActualSegmentIndex())]};
  // Day 1 takes tasks 0 to 2, day 31 takes 90 to 92, so the list needs 93.
  const int first = GoalsPerDay * (_services.Time.Today().Day() - 1);
  for (int i = first; i < first + GoalsPerDay; ++i) {
    const TodaysGoalsTask& task = _tasks.Tasks[static_cast<std::size_t>(i)];
    _actualGoals.Tasks.push_back(task.HasAlt ? AvailableInsteadOf(task) : task);
  }
  SaveGoals();
}

// The task itself, where it can be reached today or nothing else can.
TodaysGoalsTask TodaysGoalsSegmentController::AvailableInsteadOf(
    const TodaysGoalsTask& task) const {
  // Reads _actualGoals.Segment, so SelectActualGoals has to set that before it comes here.
  const int target = TargetOf(task.Id);
  const auto isAvailable = [&](const std::string& id) {
    return _services.Game.IsGoalAvailable(id, target);
  };
  if (isAvailable(task.Id)) return task;
  const std::string id = core::Random(task.Alt, isAvailable);
  const auto other = std::ranges::find(_tasks.Tasks, id, &TodaysGoalsTask::Id);
  if (other == _tasks.Tasks.end()) return task;
  TodaysGoalsTask alternative = *other;
  alternative.IsAlt = true;
  return alternative;
}

void TodaysGoalsSegmentController::SaveGoals() { _services.Data.SetValue(GoalsKey, _actualGoals); }

void TodaysGoalsSegmentController::SyncActualTasks(TodaysGoalsActualTasks tasks) {
  _actualGoals = std::move(tasks);
  // Saved first, because SelectActualGoals reads the goals back from there and keeps them if they
  // are today's.
  SaveGoals();
  SyncActualSegment();
}

}  // namespace todays_goals
