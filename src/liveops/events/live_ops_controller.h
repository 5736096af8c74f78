#pragma once
#include <functional>
#include <memory>
#include <stdexcept>

#include "liveops/content/live_ops_sound_manager.h"
#include "liveops/events/event_queries.h"
#include "liveops/events/live_ops_common_progress.h"
#include "liveops/events/live_ops_contracts.h"
#include "liveops/events/live_ops_event_screens.h"
#include "ui/localization/localization_listener.h"
#include "ui/windows/windows_manager.h"

namespace liveops {

class ILiveOpsLocalizationAdapter;

// It was asked too early.
struct LiveOpsException : std::logic_error {
  using logic_error::logic_error;
};

// Decides which event there is, and is asked and told everything about it.
class LiveOpsController : public engine::Component, public EventQueries {
 public:
  LiveOpsController();
  ~LiveOpsController() override;

  // What it works with; all of it outlives it, and is ready to be used.
  struct LiveOpsInitializationData {
    ILiveOpsAppStateSender& AppStateSender;
    core::IDataProvider& DataProvider;
    const core::IJsonProvider& JsonProvider;
    ui::ILocalizationListener& LocalizationListener;
    ILiveOpsNotificationAdapter& NotificationAdapter;
    ILiveOpsProgressCollection& ProgressCollection;
    ILiveOpsUiAdapter& UiAdapter;
    LiveOpsResourceManager& ResourceManager;
    ui::WindowsManager& WindowsManager;         // in which its screens open
    std::function<void()> InitializedCallback;  // once, when the first list of events is there
    const ILiveOpsLocalizationAdapter* LocalizationAdapter = nullptr;
    int AppId = 0;  // above 0: by which the service knows the game, whatever its settings say
  };

  // Events can end in here: whoever wants to hear of it adds himself before.
  void Initialize(const LiveOpsInitializationData& data, const std::string& startDeeplink = {});

  engine::Event<int, const std::vector<LiveOpsRewardItem>&> ApplyReward;  // the event's id
  engine::Event<int, LiveOpsEventState> EventFinished;                    // it never comes again
  engine::Event<> EventChanged;                                           // to none, too
  engine::Event<LiveOpsEvent&, LiveOpsEventState> EventStateChanged;
  engine::Event<LiveOpsEvent&> EventInitializationStateChanged;
  // Its time ran out while the game was closed. Whoever knows of levels that it has not heard of
  // tells it now, before it ends.
  engine::Event<LiveOpsEvent&> EventCatchesUp;

  LiveOpsEvent* CurrentEvent() const override;
  const LiveOpsConfig& Config() const override;
  LiveOpsEventState GetStartEventState() const;  // of the one for new players
  std::vector<int> GetFinishedEvents() const;
  std::vector<LiveOpsFinishedEvent> GetFinishedEvents(LiveOpsEventState state) const;  // Idle: all

  // Whether the event has been won, or its time is up; without one the next is looked for. A player
  // who has begun a level may still end it, unless `allowFinish`.
  void UpdateState(bool allowFinish);
  // The player has seen the end of the event.
  void SetEventFinished();

  LiveOpsSoundManager& SoundManager() const;  // by which its screens are heard
  LiveOpsResourceManager& ResourceManager() const;
  const LiveOpsSettings& Settings() const { return ResourceManager().Settings(); }
  bool IsEnabled() const { return _parts != nullptr; }  // there may be events
  void ClearEventLoader();  // nothing more is downloaded until there is another list of events
  // What the game says, see ILiveOpsAppStateSender.
  int GetContentSegment() const;
  std::optional<std::string> ValidateLevelPack() const;

  // Windows --------------------------------------------------------------------------------------
  ui::WindowsManager& WindowsManager() const;
  // False when there is nothing that can be played.
  bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement);
  bool OpenLiveOpsScreenFromGame() {
    return OpenLiveOpsEventScreen(LiveOpsScreenPlacement::GameScreen);
  }
  bool OpenLiveOpsScreenFromWinScreen() {
    return OpenLiveOpsEventScreen(LiveOpsScreenPlacement::WinScreen);
  }
  bool OpenLiveOpsScreenFromLoseScreen() {
    return OpenLiveOpsEventScreen(LiveOpsScreenPlacement::LoseScreen);
  }
  bool OpenLiveOpsFromBanner() { return OpenLiveOpsEventScreen(LiveOpsScreenPlacement::Banner); }
  bool OpenLiveOpsScreenFromDeeplink(const std::string& link);
  void OpenStartScreen();
  void HideAllLiveOpsUi();
  void OnBannerClicked();
  // Whether the player knows how events of a kind are played.
  bool IsTutorialCompleted(LiveOpsEventType type) const;
  void CompleteTutorial(LiveOpsEventType type);

  // Other stores ---------------------------------------------------------------------------------
  // Writes a copy of all that is known, and takes over what another copy is further with.
  void GetSyncData(core::IDataProvider& data, ILiveOpsProgressCollection& collection) const;
  void MergeSyncData(core::IDataProvider& data, ILiveOpsProgressCollection& collection);

 protected:
  LiveOpsResourceManager* Resources() const override;
  ILiveOpsProgressCollection* Progress() const override;

 private:
  struct Parts;
  Parts& Started() const;  // throws before the beginning
  void ListenToResources();
  void ListenToGame();
  void OnConfigLoaded(const LiveOpsConfig& config, bool fromCache);
  int EventIdForService() const;

  std::unique_ptr<Parts> _parts;

 public:
  using Described = engine::Fields<>;
};

}  // namespace liveops
