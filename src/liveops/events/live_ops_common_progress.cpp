/*
 * Begins, loads and brings up to date the one record kept of all events together. The constructor
 * of CommonData either stores a fresh record or corrects the one it has read, first its install
 * date and then its module version. Changes to a read record go through Set, which saves after
 * each, so a correction is stored as soon as it is made.
 */
#include "liveops/events/live_ops_common_progress.h"

#include <algorithm>

#include "liveops/content/live_ops_settings.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/live_ops_constants.h"

namespace liveops {

using Time = LiveOpsTimeManager;

LiveOpsCommonProgress LiveOpsCommonProgress::Begin(std::string appVersion,
                                                   const std::string& moduleVersion,
                                                   const engine::DateTime& installDate) {
  LiveOpsCommonProgress progress;
  progress.InstallDateLong = progress.UpdateModuleDateLong = Time::ToLiveOpsLong(installDate);
  progress.AppVersion = std::move(appVersion);
  progress.ModuleVersion = progress.InstallModuleVersion = moduleVersion;
  return progress;
}

bool LiveOpsCommonProgress::IsEventFinished(int id) const {
  return std::ranges::find(FinishedEvents, id, &LiveOpsFinishedEvent::Id) != FinishedEvents.end();
}

engine::DateTime LiveOpsCommonProgress::InstallDate() const {
  return Time::FromLiveopsLong(InstallDateLong);
}

CommonData::CommonData(core::IDataProvider& provider, const std::string& appVersion,
                       const engine::DateTime& installDate)
    : _provider(provider) {
  const std::int64_t installed = Time::ToLiveOpsLong(installDate);
  const std::string version = LiveOpsSettings::Version;
  // Nothing could be read, so the player counts as new: the record is begun and saved at once, and
  // IsUpgraded stays false.
  if (!provider.ReadRecord(LiveOpsCommonProgress::Key, _progress)) {
    _progress = LiveOpsCommonProgress::Begin(appVersion, version, installDate);
    Save();
    return;
  }
  // The install date only ever moves back: an earlier one replaces what is stored, a later one is
  // ignored.
  if (installed < _progress.InstallDateLong)
    Set([&](LiveOpsCommonProgress& progress) { progress.InstallDateLong = installed; });
  if (_progress.ModuleVersion == version) return;
  _isUpgraded = true;
  Set([&](LiveOpsCommonProgress& progress) {
    // Must look at the old version before the next line overwrites it. A record without one is
    // taken to come from the first module version.
    if (progress.ModuleVersion.empty())
      progress.InstallModuleVersion = LiveOpsConstants::FirstModuleVersion;
    progress.ModuleVersion = version;
    progress.UpdateModuleDateLong = Time::ToLiveOpsLong(Time::Now());
  });
}

}  // namespace liveops
