#pragma once
#include <map>
#include <string>

#include "core/storage/data_provider.h"
#include "todays_goals/goals/i_game.h"
#include "todays_goals/goals/todays_goals_time_controller.h"

namespace todays_goals {

// How often each thing that goals are about has happened on a day.
struct TodaysGoalsModel {
  std::map<std::string, int> EventsData;
  using Described = engine::Fields<&TodaysGoalsModel::EventsData>;
};

// When the goals were shown last: the day, and the moment.
struct TodaysGoalsAnalyticsModel {
  DayValue BannerShowSendingDate = 0, BannerTaskGetTime = 0;
  using Described = engine::Fields<&TodaysGoalsAnalyticsModel::BannerShowSendingDate,
                                   &TodaysGoalsAnalyticsModel::BannerTaskGetTime>;
};

struct TodaysGoalsData {
  DayValue ModuleInstallDate = 0;     // the first day with goals
  DayValue CalculateSegmentDate = 0;  // when the player came into his segment
  int ActualSegmentIndex = -1;        // it; below 0 before he has one
  TodaysGoalsAnalyticsModel AnalyticsModel;
  DayValue ActualDate = 0;  // the day that is counted
  TodaysGoalsModel ActualModel;
  std::map<DayValue, int> ActivityDictionary;  // won levels of the last days

  using Described =
      engine::Fields<&TodaysGoalsData::ModuleInstallDate, &TodaysGoalsData::CalculateSegmentDate,
                     &TodaysGoalsData::ActualSegmentIndex, &TodaysGoalsData::AnalyticsModel,
                     &TodaysGoalsData::ActualDate, &TodaysGoalsData::ActualModel,
                     &TodaysGoalsData::ActivityDictionary>;
};

// Keeps the module's main record: what is counted, whether it belongs to one of the day's goals or
// not, and how much the player has played lately.
class TodaysGoalsDataController : public engine::Trackable {
 public:
  engine::Event<const std::string&, int> EventHandled;  // with the day's sum of it

  TodaysGoalsDataController(core::IDataProvider& provider, TodaysGoalsTimeController& time,
                            IGame& game);

  TodaysGoalsData& Data() { return _data; }  // whoever changes it saves it
  const TodaysGoalsData& Data() const { return _data; }
  void SaveData() { _provider.SetValue("TodaysGoalsDataController.Data", _data); }
  void ForceSave() { _provider.ForceSave(); }  // what no crash may take back
  engine::DateTime ModuleInstallDate() const {
    return TodaysGoalsTimeController::FromUnixTimestamp(_data.ModuleInstallDate);
  }
  int CountForToday(const std::string& id) const;

  void RegisterEvent(const std::string& id, int value);

 private:
  void UpdateData();
  void OnActivityChanged(int levels);

  core::IDataProvider& _provider;
  const TodaysGoalsTimeController& _time;
  TodaysGoalsData _data;
};

}  // namespace todays_goals
