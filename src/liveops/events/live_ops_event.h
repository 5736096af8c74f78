#pragma once
#include <functional>
#include <map>
#include <memory>

#include "core/storage/json_provider.h"
#include "engine/base/flags.h"
#include "engine/scene/template.h"
#include "liveops/content/live_ops_bundle_data.h"
#include "liveops/events/live_ops_condition_checkers.h"
#include "liveops/events/live_ops_event_progress.h"
#include "liveops/events/live_ops_levels.h"

namespace liveops {

using engine::HasFlagFast;

class LiveOpsEvent;
class EventStates;
struct LiveOpsLocalizationSettings;
class LiveOpsResourceManager;
class LiveOpsStageBasedEvent;

// What an event is waiting for, in bits. The names are told in reports.
enum class InitState {
  None = 0,
  download_banner = 1,
  download_packs = 3,
  pass_conditions = 4,
  validate_banner = 8,
  validate_res = 16,
  validate_local = 32,
  validate_levels = 64,
  no_active_event = 128,  // it is the present event
  Data = validate_banner | validate_res | validate_local | validate_levels,
  ReadyToStart = no_active_event | validate_banner | pass_conditions,
  Initialized = 255
};
constexpr InitState operator|(InitState a, InitState b) { return engine::With(a, b); }

// What all events share, and whom they tell.
struct LiveOpsEventInitializationData {
  ILiveOpsAppStateSender& AppStateSender;
  ILiveOpsProgressCollection& ProgressCollection;
  LiveOpsResourceManager& ResourceManager;
  const core::IJsonProvider& JsonProvider;
  EventStates& States;

  std::function<void(LiveOpsEvent&, InitState now, InitState before)> InitializationChanged;
  std::function<void(LiveOpsEvent&)> InitializeEventData;  // its texts and looks are there
  std::function<void(LiveOpsEvent&, LiveOpsEventState)> StateChanged;
  std::function<void(int eventId, const std::vector<LiveOpsRewardItem>&)> ApplyReward;
  std::function<void(LiveOpsEvent&)> CatchUp;  // it is to be told what it has missed
};

// An event that may come, or is there: what it consists of, and how far the player is. Whatever
// changes is on the disk.
class LiveOpsEvent : public engine::Trackable {
 public:
  LiveOpsEvent(LiveOpsEventConfig config, LiveOpsEventProgress progress,
               LiveOpsConditionCheckers checkers, const LiveOpsEventInitializationData& data);
  ~LiveOpsEvent() override;

  int Id() const { return _config.id; }
  const std::string& AnalyticsId() const { return _config.analytics_id; }
  LiveOpsEventType EventType() const { return _config.seasonal_type; }
  bool IsStartEvent() const { return _config.start_event; }
  bool IsLevelPreview() const { return _config.is_preview; }
  bool IsUniversal() const { return _config.is_universal; }
  int SegmentId() const { return _progress.Segment; }
  engine::DateTime StartDate() const;
  engine::DateTime FinishDate() const;
  // It is still shown so long after its end.
  engine::DateTime GetUiFinishTime() const { return _progress.GetUiFinishTime(_config.duration); }
  bool IsUiTimeFinished() const;

  const LiveOpsEventConfig& Config() const { return _config; }
  void UpdateConfig(const LiveOpsEventConfig& newer) { _config.Update(newer); }
  const LiveOpsEventProgress& Progress() const { return _progress; }
  LiveOpsEventProgress& Progress() { return _progress; }  // whoever changes it writes it
  const LiveOpsStageBasedEvent& Implementation() const { return *_implementation; }
  LiveOpsStageBasedEvent& Implementation() { return *_implementation; }

  // What was loaded of its packages; null before.
  std::shared_ptr<const LiveOpsLocalizationSettings> LocalizationSettings;
  std::shared_ptr<const LiveOpsBundleData> BundleData;
  std::shared_ptr<const engine::Template> Banner;

  // On its way to the player ---------------------------------------------------------------------
  liveops::InitState InitState() const { return _initState; }
  bool IsInitialized() const { return _initState == liveops::InitState::Initialized; }
  // Bits never go. An event starts as soon as nothing is in its way.
  void AddInitState(liveops::InitState bits);
  void StartChecking();
  void StopChecking() { _checker.StopChecking(); }
  void ValidateBanner() { AddInitState(CheckBanner()); }
  // Looks at all that has been downloaded. True when the event can be played.
  bool InitializeData();
  // Packages whose newer versions may take their place.
  std::vector<PackId> GetAllowedToUpdatePacks() const;

  // Playing --------------------------------------------------------------------------------------
  LiveOpsEventState State() const { return _progress.State; }
  void SetLevelProgress(const std::string& levelId, float progress);
  void SetLevelComplete(const std::string& levelId);
  // Whether it has been won, or its time is up. Once it is, the player may still end a level that
  // he has begun, unless `allowFinish` says that there is none. True when the state is another one.
  bool UpdateState(bool allowFinish);
  void StartEvent() { SetState(LiveOpsEventState::Started); }
  void StageFinished(int finishedStage);
  // Its time is over, and it was not there to hear what the player has won last.
  void CatchUp();

  // True when there was any: it is granted, and waits to be shown.
  bool ApplyReward();
  bool VisitReward();  // it has been shown

  // What is remembered of the event; see LiveOpsEventProgress.
  bool IsCustomValue(std::string_view key) const { return _progress.IsCustomValue(key); }
  bool SetCustomValue(const std::string& key, std::optional<std::string> value = std::nullopt);
  // A first step of the player. True when it is one.
  bool AddOnBoardingStep(const std::string& step);
  void SetSegment(int segment);
  // Takes over what another copy is further with. True when anything changed.
  bool Merge(const ILiveOpsProgressCollection& other, const LiveOpsEventProgress& progress);

 private:
  friend class LiveOpsStageBasedEvent;
  using Bits = liveops::InitState;

  void SetState(LiveOpsEventState state);
  bool CheckWin();
  void OnStarted();
  void SaveProgress();

  PackId PackageOf(LiveOpsResourceType type) const;
  Bits CheckOnce(Bits bit, LiveOpsResourceType type, Bits (LiveOpsEvent::*check)());
  Bits CheckBanner();
  Bits CheckResources();
  Bits LoadLocalization();
  Bits LoadBanner();
  Bits LoadResources();
  Bits LoadLevels();
  std::optional<std::string> AskForLevelPack();
  void ReportContent(const std::string& problem) const;

  LiveOpsEventConfig _config;
  LiveOpsEventProgress _progress;
  AggregateConditionChecker _checker;
  const LiveOpsEventInitializationData& _data;
  std::unique_ptr<LiveOpsStageBasedEvent> _implementation;
  Bits _initState = Bits::None;
  std::map<LiveOpsResourceType, std::string> _validatedResources;  // the versions looked at
};

}  // namespace liveops
