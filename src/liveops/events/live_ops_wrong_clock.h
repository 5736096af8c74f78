#pragma once
#include "liveops/events/live_ops_common_progress.h"
#include "liveops/events/live_ops_contracts.h"

namespace liveops {

// An event that has ended or begun, and is to do so only in days, tells of a clock that was wrong.
// What can be taken back without a loss is: it may as well be now that the clock is wrong. True
// when there was any. To be called while there is no present event.
bool TakeBackWrongTimes(LiveOpsCommonData& common, ILiveOpsProgressCollection& collection,
                        const LiveOpsConfig& config);

}  // namespace liveops
