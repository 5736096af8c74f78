/*
 * Tells from the packages still to come how a download stands, and writes the failure of a package
 * as JSON.
 */
#include "liveops/content/event_to_download.h"

#include <algorithm>

#include "liveops/content/live_ops_time_manager.h"

namespace liveops {

EventToDownload::DownloadState EventToDownload::State() const {
  // all_of holds for an empty list, so without this line a finished download would count as an
  // update.
  if (Packages.empty()) return DownloadState::Complete;
  return std::ranges::all_of(Packages, &PackageData::IsUpdate) ? DownloadState::Update
                                                               : DownloadState::Progress;
}

void EventToDownload::StartDownload() {
  // IsUpdate is settled by the first call, as State() follows Packages.
  if (std::exchange(_isStarted, true)) return;
  IsUpdate = State() == DownloadState::Update;
  StartDownloadTime = LiveOpsTimeManager::Now();
}

std::string PackageFallbackData::ToString() const {
  return "{\"Time1s\":" + std::to_string(Time1s) + ",\"InternalFallBackData\":" +
         (InternalFallBackData ? InternalFallBackData->ToString() : "null") + ",\"Id\":\"" + Id +
         "\",\"Code\":" + std::to_string(Code()) + "}";
}

}  // namespace liveops
