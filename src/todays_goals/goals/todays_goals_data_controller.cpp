/*
 * Keeps one record of counts and play, and saves it after each change it makes. The constructor
 * reads it and brings it to today before it listens to the clock and the game. From then on events
 * add to the day's sums, and listeners hear the new sum.
 */
#include "todays_goals/goals/todays_goals_data_controller.h"

#include <algorithm>

namespace todays_goals {

TodaysGoalsDataController::TodaysGoalsDataController(core::IDataProvider& provider,
                                                     TodaysGoalsTimeController& time, IGame& game)
    : _provider(provider), _time(time) {
  provider.ReadRecord("TodaysGoalsDataController.Data", _data);
  UpdateData();
  time.DateChanged.Add<&TodaysGoalsDataController::UpdateData>(this);
  game.ActivityChanged.Add<&TodaysGoalsDataController::OnActivityChanged>(this);
  game.EventHandled.Add<&TodaysGoalsDataController::RegisterEvent>(this);
}

// A day begins. What is still to come has been under a clock that was wrong.
void TodaysGoalsDataController::UpdateData() {
  constexpr std::size_t RememberedDays = 7;
  const DayValue today = _time.TodayBinary();
  if (_data.ModuleInstallDate == 0 || _data.ModuleInstallDate > today)
    _data.ModuleInstallDate = today;
  _data.CalculateSegmentDate = std::min(_data.CalculateSegmentDate, today);
  // Counts of another day, earlier or later, are dropped.
  if (std::exchange(_data.ActualDate, today) != today) _data.ActualModel = {};
  auto& activity = _data.ActivityDictionary;
  activity.erase(activity.upper_bound(today), activity.end());
  // A count that today already has is kept. With one day added at a time, dropping the oldest
  // brings 8 back to 7.
  activity.try_emplace(today);
  if (activity.size() > RememberedDays) activity.erase(activity.begin());
  SaveData();
}

void TodaysGoalsDataController::OnActivityChanged(int levels) {
  _data.ActivityDictionary[_time.TodayBinary()] += levels;
  SaveData();
}

int TodaysGoalsDataController::CountForToday(const std::string& id) const {
  const auto& counts = _data.ActualModel.EventsData;
  const auto found = counts.find(id);
  return found == counts.end() || _data.ActualDate != _time.TodayBinary() ? 0 : found->second;
}

void TodaysGoalsDataController::RegisterEvent(const std::string& id, int value) {
  if (value < 1) return;
  // An event can come before the clock has told of the new day; without this it would be added to
  // the old day's sum.
  if (_data.ActualDate != _time.TodayBinary()) UpdateData();
  const int sum = _data.ActualModel.EventsData[id] += value;
  SaveData();
  EventHandled.Raise(id, sum);
}

}  // namespace todays_goals
