#pragma once
#include <functional>

#include "liveops/content/live_ops_resource_manager.h"
#include "liveops/events/live_ops_contracts.h"
#include "liveops/events/live_ops_event_progress.h"
#include "ui/localization/localization_listener.h"
#include "ui/windows/windows_manager.h"

namespace liveops {

class LiveOpsEvent;

struct LiveOpsFinishedEvent {
  int Id = 0;
  std::int64_t FinishedTimeLong = 0;  // when it was to end; 0 when it never began
  LiveOpsEventState State = LiveOpsEventState::Idle;

  using Described =
      engine::Fields<&LiveOpsFinishedEvent::Id, &LiveOpsFinishedEvent::FinishedTimeLong,
                     &LiveOpsFinishedEvent::State>;
};

// From where an event's screen is opened.
enum class LiveOpsScreenPlacement {
  Tutorial = 1,
  RewardPopup = 2,
  GameScreen = 4,
  WinScreen = 8,
  Banner = 16,
  LoseScreen = 32,
  Deeplink = 64,
};

// Decides which event there is, and is asked and told everything about it.
class LiveOpsController : public engine::Component {
 public:
  // What it works with; all of it outlives it.
  struct LiveOpsInitializationData {
    const LiveOpsSettings& Settings;
    ILiveOpsAppStateSender& AppStateSender;
    core::IDataProvider& DataProvider;
    const core::IJsonProvider& JsonProvider;
    ui::ILocalizationListener& LocalizationListener;
    const ILiveOpsLocalizationAdapter* LocalizationAdapter;  // may be null
    ILiveOpsNotificationAdapter& NotificationAdapter;
    ILiveOpsProgressCollection& ProgressCollection;
    ILiveOpsUiAdapter& UiAdapter;
    LiveOpsResourceManager& ResourceManager;
    ui::WindowsManager& WindowsManager;         // in which its screens open
    std::function<void()> InitializedCallback;  // once, when the first list of events is there
  };

  // Events can end in here: whoever wants to hear of it adds himself before.
  void Initialize(const LiveOpsInitializationData& data, const std::string& startDeeplink = {});

  engine::Event<int, const std::vector<LiveOpsRewardItem>&> ApplyReward;  // the event's id
  engine::Event<int, LiveOpsEventState> EventFinished;                    // it never comes again
  engine::Event<> EventChanged;                                           // to none, too
  engine::Event<LiveOpsEvent&, LiveOpsEventState> EventStateChanged;
  engine::Event<LiveOpsEvent&> EventInitializationStateChanged;

  // The present event; null when there is none.
  LiveOpsEvent* CurrentEvent() const;
  int CurrentEventId() const;  // -1 when there is none
  int CurrentSegment() const;
  LiveOpsEventState GetStartEventState() const;  // of the one for new players
  std::vector<int> GetFinishedEvents() const;

  // A text out of the present event's package of levels.
  std::string GetLevelString(const std::string& name) const;

  bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement);
  bool OpenLiveOpsScreenFromDeeplink(const std::string& link);
  void OpenStartScreen();
  void HideAllLiveOpsUi();

 public:
  using Described = engine::Fields<>;
};

}  // namespace liveops
