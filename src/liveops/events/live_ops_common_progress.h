#pragma once
#include <vector>

#include "core/storage/data_provider.h"
#include "engine/base/date_time.h"
#include "liveops/content/live_ops_config.h"
#include "liveops/events/live_ops_event_progress.h"

namespace liveops {

struct LiveOpsFinishedEvent {
  int Id = 0;
  std::int64_t FinishedTimeLong = 0;  // when it was to end; 0 when it never began
  LiveOpsEventState State = LiveOpsEventState::Idle;

  using Described =
      engine::Fields<&LiveOpsFinishedEvent::Id, &LiveOpsFinishedEvent::FinishedTimeLong,
                     &LiveOpsFinishedEvent::State>;
};

// What is kept of all events together. Dates are numbers of LiveOpsTimeManager.
struct LiveOpsCommonProgress {
  std::int64_t InstallDateLong = 0;       // the earliest known
  std::int64_t UpdateModuleDateLong = 0;  // since when the record has been of this version
  std::string AppVersion, ModuleVersion, InstallModuleVersion;
  int CurrentEventId = -1;  // -1: none
  std::vector<LiveOpsFinishedEvent> FinishedEvents;
  std::vector<LiveOpsEventType> FinishedTutorials;
  bool IsOldUser = false;                                       // and remains so
  LiveOpsEventState StartEventState = LiveOpsEventState::Idle;  // of the event for new players

  static constexpr const char* Key = "LiveOps.CommonProgress";

  // That of a player who has the game since then, and this version of the module.
  static LiveOpsCommonProgress Begin(std::string appVersion, const std::string& moduleVersion,
                                     const engine::DateTime& installDate);

  bool IsEventFinished(int id) const;
  engine::DateTime InstallDate() const;

  using Described = engine::Fields<
      &LiveOpsCommonProgress::InstallDateLong, &LiveOpsCommonProgress::UpdateModuleDateLong,
      &LiveOpsCommonProgress::AppVersion, &LiveOpsCommonProgress::ModuleVersion,
      &LiveOpsCommonProgress::InstallModuleVersion, &LiveOpsCommonProgress::CurrentEventId,
      &LiveOpsCommonProgress::FinishedEvents, &LiveOpsCommonProgress::FinishedTutorials,
      &LiveOpsCommonProgress::IsOldUser, &LiveOpsCommonProgress::StartEventState>;
};

// The record as it is stored.
class CommonData {
 public:
  // Begins one for a new player. What an earlier version of the module has stored is taken over;
  // then IsUpgraded says that its list of events is not.
  CommonData(core::IDataProvider& provider, const std::string& appVersion,
             const engine::DateTime& installDate);

  const LiveOpsCommonProgress& operator*() const { return _progress; }
  const LiveOpsCommonProgress* operator->() const { return &_progress; }
  bool IsUpgraded() const { return _isUpgraded; }

  template <class Change>
  void Set(const Change& change) {
    change(_progress);
    Save();
  }

 private:
  void Save() { _provider.SetValue(LiveOpsCommonProgress::Key, _progress); }

  core::IDataProvider& _provider;
  LiveOpsCommonProgress _progress;
  bool _isUpgraded = false;
};

}  // namespace liveops
