/*
 * Builds the reminders of an event from a table of five candidates. Those that are not meant for
 * its state, already past or later than its finish go first; then the highest priority wins each
 * day; last, winners whose condition fails are removed. The order of these steps decides what a
 * player gets.
 */
#include "liveops/events/live_ops_reminders.h"

#include <algorithm>

#include "core/packages/hash_value.h"
#include "liveops/content/live_ops_localization.h"
#include "liveops/content/live_ops_time_manager.h"

namespace liveops {
namespace {

// 18:58, which is 68,280 seconds after midnight.
constexpr int TimeOfDay = (18 * 60 + 58) * 60;  // seconds

}  // namespace

std::vector<NotificationData> GetReminders(const LiveOpsEvent& event) {
  using enum LiveOpsLKeys;
  // Whole days, rounded down: a duration of 604,800 gives 7, so the last-day reminder falls on day
  // 6, counted from 0.
  const int days = event.Config().duration / 86'400;
  const bool isStarted = event.State() == LiveOpsEventState::Started;
  const bool isThemed = isStarted && !event.IsUniversal();
  const auto has = [&](const char* key) { return event.IsCustomValue(key); };
  const struct {
    int Day;  // of the event, from 0
    LiveOpsLKeys Title, Text;
    int Priority;
    bool IsWanted, IsMeant;
  } reminders[] = {
      {0, liveops_notiffication_start_title, liveops_notiffication_start_body, 5,
       event.State() == LiveOpsEventState::Idle || !has(LiveOpsEventProgress::GeScreen), true},
      {days - 1, liveops_notiffication_1dayleft_title, liveops_notiffication_1dayleft_body, 4,
       has(LiveOpsEventProgress::HasDoneLevels), isStarted},
      {1, liveops_notiffication_day_2_title, liveops_notiffication_day_2_body, 3, true, isThemed},
      {days - 3, liveops_notiffication_3daysleft_title, liveops_notiffication_3daysleft_body, 2,
       true, isThemed},
      {days - 5, liveops_notiffication_5daysleft_title, liveops_notiffication_5daysleft_body, 1,
       true, isThemed},
  };
  std::vector<NotificationData> all;
  for (const auto& [day, title, text, priority, isWanted, isMeant] : reminders) {
    // The start is cut to its date before the time of day is added. All reminders of one day thus
    // get the very same time, which the search for a clash relies on.
    const auto time = event.StartDate().AddDays(day).Date().AddSeconds(TimeOfDay);
    if (!isMeant || time < LiveOpsTimeManager::Now() || time > event.FinishDate()) continue;
    const NotificationData reminder{core::HashValue::Hash(engine::EnumName(title)),
                                    LiveOpsLocalization::GetTranslation(title),
                                    LiveOpsLocalization::GetTranslation(text),
                                    time,
                                    priority,
                                    isWanted};
    const auto same = std::ranges::find(all, time, &NotificationData::TimeToShow);
    // With 4 days, "3 days left" falls on day 1 together with "day 2", and priority 3 beats 2.
    if (same == all.end())
      all.push_back(reminder);
    else if (same->Priority < priority)
      *same = reminder;
  }
  // Must come after the clashes are settled: a winner that is not wanted still silences its day.
  // With 2 days, "1 day left" beats "day 2" on day 1, and a player who has done no levels hears
  // nothing then.
  std::erase_if(all, [](const NotificationData& reminder) { return !reminder.Condition; });
  return all;
}

}  // namespace liveops
