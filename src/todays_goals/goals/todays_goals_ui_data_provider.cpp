/*
 * Gathers the day's goals, their counts and the secret level into the model and the state that the
 * card reads. It starts once both the segments and the levels are ready. From then on Rebuild
 * makes the goals anew when the date or the hour changes, and OnEventHandled moves single goals on
 * in between; both raise DataChanged at their end. UpdateWidgetStateRequest chooses the state and
 * sends the show event of the day, without which no completion is sent.
 */
#include "todays_goals/goals/todays_goals_ui_data_provider.h"

#include <algorithm>

#include "core/util/application_utils.h"
#include "services/config/config_controller.h"

namespace todays_goals {
namespace {

using Analytics = TodaysGoalsAnalytics;
using Goal = TodaysGoalsUiGoalModel;

TodaysGoalsPopupData NoInternetPopup() {
  return {{.TitleKey = "um_no_internet_popup_title",
           .TextKey = "um_no_internet_popup_text",
           .ScreenId = "tg_no_internet",
           .Button1Data = {"common_ok", {}}},
          PopupReason::no_internet};
}
TodaysGoalsPopupData SmthWrongPopup() {
  return {{.TitleKey = "um_smth_wrong_popup_title",
           .TextKey = "um_smth_wrong_popup_text",
           .ScreenId = "tg_download_error",
           .Button1Data = {"common_ok", {}},
           .Button2Data = ui::LumoPopupButtonData{"um_smth_wrong_popup_button", {}}},
          PopupReason::no_content};
}

}  // namespace

void TodaysGoalsUiDataProvider::Initialize() {
  _services.Segments.OnInitialized.Add<&TodaysGoalsUiDataProvider::LoadData>(this);
  _services.Levels.OnInitialized.Add<&TodaysGoalsUiDataProvider::LoadData>(this);
  LoadData();
}

void TodaysGoalsUiDataProvider::LoadData() {
  if (!_services.Segments.IsInitialized() || !_services.Levels.IsInitialized()) return;
  // The first call with both ready goes through and later ones stop here, so nothing is subscribed
  // twice. The flag has to be up before the Rebuild below, which does nothing without it.
  if (std::exchange(_isInitialized, true)) return;
  using Self = TodaysGoalsUiDataProvider;
  _services.Counts.EventHandled.Add<&Self::OnEventHandled>(this);
  _services.Time.DateChanged.Add<&Self::Rebuild>(this);
  _services.Time.HourChanged.Add<&Self::Rebuild>(this);
  Rebuild();
  OnInitialized.Raise();
}

// The goals --------------------------------------------------------------------------------------

void TodaysGoalsUiDataProvider::Rebuild() {
  if (!_isInitialized) return;
  // The old goals are kept for the value that the card showed last. It is capped by the new count:
  // if 5 was shown and a new day begins at 0, it becomes 0. Changes not shown yet lose their
  // animation here.
  const std::vector<Goal> before = std::exchange(_data, {}).Goals;
  for (const TodaysGoalsTask& task : _services.Segments.ActualGoals().Tasks) {
    const int value = _services.Counts.CountForToday(task.Id);
    const int target = _services.Segments.TargetOf(task.Id);
    const auto shown = std::ranges::find(before, task.Id, &Goal::Id);
    _data.Goals.push_back(
        {.Id = task.Id,
         .PreviousValue = shown == before.end() ? 0 : std::min(shown->PreviousValue, value),
         .Value = std::min(value, target),
         .Goal = target,
         .LocalizationKey = "um_" + task.Id,
         .IsAlt = task.IsAlt,
         .IsComplete = value >= target});
  }
  // True for an empty list as well.
  _data.IsCompletedGoals = std::ranges::all_of(_data.Goals, &Goal::IsComplete);
  DataChanged.Raise();
}

// Takes a total, not a step: with a goal of 3 and a total of 5, Value stays at 3 and the goal is
// complete.
void TodaysGoalsUiDataProvider::OnEventHandled(const std::string& id, int total) {
  for (Goal& goal : _data.Goals) {
    if (goal.Id != id) continue;
    const int before = std::exchange(goal.Value, std::min(goal.Goal, total));
    const bool wasComplete = std::exchange(goal.IsComplete, total >= goal.Goal);
    if (goal.IsComplete && !wasComplete) SendTaskCompleteEvents(&goal);
    // A change that still waits to be shown stays marked. A goal that was complete before asks for
    // nothing new, even if more events come.
    goal.IsNeedAnimation |= goal.IsComplete ? !wasComplete : goal.Value != before;
  }
  _data.IsNeedAnimation = std::ranges::any_of(_data.Goals, &Goal::IsNeedAnimation);
  const bool areComplete = std::ranges::all_of(_data.Goals, &Goal::IsComplete);
  // The exchange runs only when all are complete, so the event for all goes out once, and the flag
  // is not taken back here.
  if (areComplete && !std::exchange(_data.IsCompletedGoals, areComplete))
    SendTaskCompleteEvents(nullptr);
  DataChanged.Raise();
}

// What is seen -----------------------------------------------------------------------------------

bool TodaysGoalsUiDataProvider::IsVisible() const {
  return _isInitialized && IsWidgetAvailable() &&
         !services::ConfigValue("tdg_silent", _services.Settings.IsSilentMode);
}

int TodaysGoalsUiDataProvider::EndTimeForGoals() const {
  // Both are in hours: a start at 8 with 12 hours allotted ends at 20.
  return _services.Segments.StartTime() + _services.Segments.AllottedTime();
}

int TodaysGoalsUiDataProvider::GetCompletedLevelForToday() const {
  return _services.Game.CompletedSecretLevelsCountForToday(GetProgressForToday());
}

// By the clock, and by how much the player has played.
bool TodaysGoalsUiDataProvider::IsWidgetAvailable() const {
  const TodaysGoalsSegmentController& segments = _services.Segments;
  const engine::DateTime now = TodaysGoalsTimeController::Now();
  const double seconds = now.SecondsSince(_services.Counts.ModuleInstallDate());
  // The end hour itself is outside. Days are full ones since the install and must be exceeded: a
  // MinDays of 2 needs more than 172800 seconds.
  return now.Hour() >= segments.StartTime() && now.Hour() < EndTimeForGoals() &&
         seconds > double(segments.MinDays()) * TodaysGoalsTimeController::SecondsPerDay &&
         _services.Game.LevelsComplete() >= segments.MinLevels();
}

TodaysGoalsWidgetState TodaysGoalsUiDataProvider::UpdateWidgetStateRequest(bool) {
  using enum TodaysGoalsWidgetState;
  if (!IsVisible()) return _state = Hidden;
  // A solved level goes before the goals, whatever their state.
  _state = _services.Levels.IsActualLevelCompleted() ? Completed
           : _data.IsCompletedGoals                  ? SecretLevel
                                                     : Goals;
  SendAnalyticsOnShowEvents();
  return _state;
}

// Once a day.
void TodaysGoalsUiDataProvider::SendAnalyticsOnShowEvents() {
  TodaysGoalsAnalyticsModel& shown = _services.Counts.Data().AnalyticsModel;
  const DayValue today = _services.Time.TodayBinary();
  if (shown.BannerShowSendingDate == today) return;
  const int segment = _services.Segments.ActualSegmentIndex() + 1;
  Analytics::SendBannerShow(segment);
  for (const Goal& goal : _data.Goals)
    Analytics::SendTaskGet(goal.Id, goal.Goal, goal.IsAlt, segment);
  // Saved, so that a restart on the same day sends nothing again. SendTaskCompleteEvents counts
  // its seconds from this moment.
  shown = {today, TodaysGoalsTimeController::NowBinary()};
  _services.Counts.SaveData();
}

// Of one, or of all together. Nobody reaches what he was not shown.
void TodaysGoalsUiDataProvider::SendTaskCompleteEvents(const Goal* goal) const {
  const TodaysGoalsAnalyticsModel& shown = _services.Counts.Data().AnalyticsModel;
  if (shown.BannerShowSendingDate != _services.Time.TodayBinary()) return;
  const int segment = _services.Segments.ActualSegmentIndex() + 1;
  // If the clock was set back by 10 seconds since the goals were shown, the unsigned difference
  // wraps and the cast makes it -10.
  const int seconds =
      static_cast<int>(TodaysGoalsTimeController::NowBinary() - shown.BannerTaskGetTime);
  if (goal)
    Analytics::SendTaskDone(goal->Id, goal->Value, goal->IsAlt, segment, seconds);
  else
    Analytics::SendTaskDoneAll(segment, seconds);
}

// The secret level -------------------------------------------------------------------------------

void TodaysGoalsUiDataProvider::OnPlayClick() {
  const std::string level = _services.Levels.GetActualLevel();
  if (!level.empty())
    return _services.Game.RequestLevelStart(level, _services.Levels.GetActualPackageId());
  TodaysGoalsPopupData popup =
      core::ApplicationUtils::IsInternetConnection() ? SmthWrongPopup() : NoInternetPopup();
  // Read before the popup is moved away.
  const PopupReason reason = popup.Reason;
  _services.Game.RequestLevelStartError(std::move(popup));
  Analytics::SendNoContent(reason);
}

}  // namespace todays_goals
