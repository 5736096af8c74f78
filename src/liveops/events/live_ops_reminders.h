#pragma once
#include <vector>

#include "liveops/events/live_ops_contracts.h"
#include "liveops/events/live_ops_event.h"

namespace liveops {

// What a player who is away should know of an event; one at most for each day.
std::vector<NotificationData> GetReminders(const LiveOpsEvent& event);

}  // namespace liveops
