#pragma once
#include "core/container/failures.h"
#include "liveops/events/live_ops_analytics.h"

namespace liveops {

// Reports why a list or a package of events could not be had; those of the list are of event -1.
// True when the player can do something about it.
bool ReportFailure(const core::IFallbackData* failure, const ReportId& event);

}  // namespace liveops
