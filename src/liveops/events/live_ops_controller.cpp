/*
 * Connects the game, the downloads and the windows to the parts that choose and run the current
 * event. Initialize builds those parts, adds the listeners, applies the cached list of events and
 * then asks the service for a new one. Cached and loaded lists both go through OnConfigLoaded,
 * which has the selector rebuild its events when the list has changed. Progress comes back through
 * the callbacks made in ListenToEvents, which update the records and then raise the controller's
 * own events. CurrentEvent, Config, Resources and Progress give an empty answer before Initialize,
 * while whatever goes through Started() throws.
 */
#include "liveops/events/live_ops_controller.h"

#include <algorithm>

#include "core/util/delayed_calls.h"
#include "core/util/screen_utils.h"
#include "engine/device/system.h"
#include "liveops/content/live_ops_localization.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/live_ops_constants.h"
#include "liveops/events/live_ops_controller_parts.h"
#include "liveops/events/live_ops_deeplink.h"
#include "liveops/events/live_ops_failures.h"
#include "liveops/events/live_ops_reminders.h"

namespace liveops {

// The parts ---------------------------------------------------------------------------------------

LiveOpsController::Parts::Parts(LiveOpsController& owner, const LiveOpsInitializationData& data)
    : Data(data),
      Common(data.DataProvider, engine::system_info::AppVersion(),
             data.AppStateSender.InstallDate()),
      States(data.DataProvider),
      Timers(owner.Owner().Add<TimerBehaviour>()),
      Rules({Common, data.AppStateSender, data.ProgressCollection, States, owner.EventFinished}),
      Current({Common, data.ResourceManager, Timers, data.UiAdapter, data.WindowsManager,
               data.LocalizationListener, owner.EventChanged,
               owner.EventInitializationStateChanged}),
      Events(ListenToEvents(owner)),
      Selector({owner, Common, Rules, Current, Timers, Events}),
      Levels(data.AppStateSender, Current),
      Loader(owner),
      Sounds(data.ResourceManager.Settings().Sounds) {}

// Runs while Parts is still being built, before Selector, Levels, Loader and Sounds exist. The
// callbacks may therefore name the selector, but must not be called until construction is over.
// They keep `this`, so a Parts object has to stay where it was made.
LiveOpsEventInitializationData LiveOpsController::Parts::ListenToEvents(LiveOpsController& owner) {
  LiveOpsEventInitializationData events{Data.AppStateSender, Data.ProgressCollection,
                                        Data.ResourceManager, Data.JsonProvider, States};
  // The current event leaves its changes to PresentEvent. Another one matters only at the moment
  // it gains pass_conditions while there is no current event: if it had the flag before, or
  // something is being played, nothing is selected.
  events.InitializationChanged = [this](LiveOpsEvent& event, InitState now, InitState before) {
    if (Current.Is(event)) return Current.OnInitializationChanged(now);
    const bool isReady = HasFlagFast(now, InitState::pass_conditions);
    if (isReady && !HasFlagFast(before, InitState::pass_conditions) && !Current.Get())
      Selector.SelectEvent();
  };
  events.InitializeEventData = [this](LiveOpsEvent& event) {
    if (Current.Is(event)) Current.PrepareScreens();
  };
  // States above Started count as completed, so this relies on the order of the enum: Won is
  // reported as progress, and what else lies above Started as time. The records are updated before
  // the event is raised, so that listeners find them up to date.
  events.StateChanged = [this, &owner](LiveOpsEvent& event, LiveOpsEventState state) {
    if (state == LiveOpsEventState::Started && Current.Is(event)) Current.OnStarted();
    if (state > LiveOpsEventState::Started)
      States.OnCompleted(
          event.Config(),
          state == LiveOpsEventState::Won ? AMessageCompleted::progress : AMessageCompleted::time,
          event.SegmentId());
    Rules.SetStartEventState(event.Config(), state);
    owner.EventStateChanged.Raise(event, state);
  };
  events.ApplyReward = [&owner](int eventId, const std::vector<LiveOpsRewardItem>& rewards) {
    owner.ApplyReward.Raise(eventId, rewards);
  };
  events.CatchUp = [&owner](LiveOpsEvent& event) { owner.EventCatchesUp.Raise(event); };
  return events;
}

LiveOpsController::LiveOpsController() = default;
LiveOpsController::~LiveOpsController() {
  // The adapter is shared by the whole program. A controller that was never initialized has not
  // set it and so leaves it alone.
  if (_parts) LiveOpsLocalization::Adapter = nullptr;
}

LiveOpsController::Parts& LiveOpsController::Started() const {
  // Methods that come through here need no check of their own, and may use _parts directly
  // afterwards.
  if (!_parts) throw LiveOpsException("Module is not initialized completely");
  return *_parts;
}

// The beginning -----------------------------------------------------------------------------------

void LiveOpsController::Initialize(const LiveOpsInitializationData& data,
                                   const std::string& startDeeplink) {
  // A second call changes nothing; its data and its link are ignored.
  if (_parts) return;
  if (data.AppId > 0) data.ResourceManager.Settings().AppId = data.AppId;
  LiveOpsLocalization::Adapter = data.LocalizationAdapter;
  // Until the constructor of Parts returns, _parts is still null: whoever asks the controller from
  // in there gets no current event, and Started() throws.
  _parts = std::make_unique<Parts>(*this, data);
  // Has to come before GetCachedConfig below, so that an upgraded module does not begin with the
  // list that was saved before.
  if (_parts->Common.IsUpgraded()) data.ResourceManager.ClearSavedConfig();

  const auto link = LiveOpsDeeplink::Parse(startDeeplink);
  // Stays empty when the link can't be parsed, is not meant for events, or names no event.
  const auto linked = link && link->IsLiveOpsLink() ? link->EventId() : std::nullopt;
  CommonData& common = _parts->Common;
  // A link only fills an empty place: it neither replaces an event that is already current nor
  // brings back a finished one. The id is stored before the first list is applied, so that it is
  // there when the selector makes its choice.
  if (linked && common->CurrentEventId == -1 && !common->IsEventFinished(*linked))
    common.Set([&](LiveOpsCommonProgress& progress) { progress.CurrentEventId = *linked; });

  // The listeners come first, because applying a list can start downloads and events at once, and
  // because the loader gets its Request, Loaded and Failed callbacks in ListenToResources.
  ListenToResources();
  ListenToGame();
  // Nothing is stored in Parts::Config yet, so this first list counts as changed even if it is
  // empty. InitializedCallback is thus called from within Initialize, without waiting for the
  // service.
  OnConfigLoaded(data.ResourceManager.GetCachedConfig(), true);
  _parts->Loader.LoadConfig();
}

void LiveOpsController::ListenToGame() {
  ILiveOpsAppStateSender& game = _parts->Data.AppStateSender;
  // What is overdue goes first, so that it is not selected again. The choice is made from the list
  // at hand, and only then is the loader told of the session.
  game.SessionChanged.Add(this, [this] {
    _parts->Selector.SkipOverdue();
    _parts->Selector.SelectEvent();
    _parts->Loader.OnSessionChanged();
  });
  _parts->Sounds.SoundRequest.Add(
      this, [&game](AudioType, const std::string& clip, bool) { game.RequestPlaySound(clip); });
  _parts->Data.UiAdapter.HideLiveOpsUi.Add(
      this, [this] { _parts->Data.WindowsManager.CloseTopmost(false); });
  _parts->Data.NotificationAdapter.NotificationsRequest.Add(this, [this] {
    // Looked up when the player leaves, not when the listener is added, so the reminders are about
    // the event of that moment. One that is not initialized gets none.
    const LiveOpsEvent* event = CurrentEvent();
    if (event && event->IsInitialized())
      _parts->Data.NotificationAdapter.AddNotification(GetReminders(*event));
  });
}

// What is downloaded ------------------------------------------------------------------------------

void LiveOpsController::ListenToResources() {
  LiveOpsResourceManager& resources = _parts->Data.ResourceManager;
  resources.ReadyToShow.Add(this, [this](const EventToDownload& job) {
    // A download may outlast the list it was queued for, so its event is looked up by id and may
    // be gone. Only the current event has its banner validated; another one just keeps the flag.
    LiveOpsEvent* event = _parts->Selector.Find(job.Id);
    if (!event) return;
    event->AddInitState(InitState::download_banner);
    if (event == CurrentEvent()) event->ValidateBanner();
  });
  resources.DownloadComplete.Add(this, [this, &resources](const EventToDownload& job) {
    // Reported before the event is looked up, so a download counts even if its event has left the
    // list. Updates, and jobs that had no packages to fetch, are not reported as downloads.
    if (job.PackagesCount > 0 && !job.IsUpdate)
      LiveOpsAnalytics::LiveOpsDownloadSuccess({job.AnalyticsId, job.Id},
                                               LiveOpsTimeManager::GetTime1s(job.StartDownloadTime),
                                               resources.GetAvailableSpace());
    LiveOpsEvent* event = _parts->Selector.Find(job.Id);
    if (!event) return;
    event->AddInitState(InitState::download_packs);
    // The flag has to be added first, since it tells that the packs are there when initialization
    // is tried.
    if (event == CurrentEvent()) _parts->Current.TryToInitialize();
  });
  resources.PackageDownloaded.Add(
      this,
      [&resources](const EventToDownload& job, const PackageData& package, const std::string& url) {
        LiveOpsAnalytics::LiveOpsPackageDownloadSuccess(
            {job.AnalyticsId, job.Id}, LiveOpsTimeManager::GetTime1s(package.StartDownloadTime),
            resources.GetAvailableSpace(), url, package.ResourceType, package.IsUpdate);
      });
  resources.DownloadError.Add(
      this, [&resources](const EventToDownload& job, const LiveOpsResourceManager::Failure& why) {
        // The failure is reported first, and what ReportFailure returns is handed on to Retry.
        resources.Retry(ReportFailure(why.get(), {job.AnalyticsId, job.Id}));
      });

  ConfigLoader& loader = _parts->Loader;
  // The event id and the banner type are read anew for each request, so a later try tells the
  // service what is true by then.
  loader.Request = [this, &resources](ConfigLoader::OnLoaded onLoaded,
                                      core::FallbackDelegate onFailed) {
    resources.RequestConfig(EventIdForService(), _parts->Data.AppStateSender.GetBannerType(),
                            std::move(onLoaded), std::move(onFailed));
  };
  loader.Loaded = [this](const LiveOpsConfig& config, bool fromCache) {
    OnConfigLoaded(config, fromCache);
  };
  // A list belongs to no event, hence the empty analytics id and -1.
  loader.Failed = [](const auto& failure) { ReportFailure(failure.get(), {"", -1}); };
}

// The service goes on listing an event that the player has seen, until it is no longer shown.
int LiveOpsController::EventIdForService() const {
  const int id = _parts->Common->CurrentEventId;
  const auto progress = _parts->Data.ProgressCollection.GetProgress<LiveOpsEventProgress>(id);
  // A finish time of 0 means that none is recorded, and then a banner that was shown is enough.
  // Otherwise the event is named until its UI finish time has passed. Without a current event the
  // id is -1 already, so the answer is the same either way.
  const bool isShown =
      progress && progress->IsCustomValue(LiveOpsEventProgress::BannerShown) &&
      (progress->FinishTimeLong == 0 || progress->GetUiFinishTime(0) >= LiveOpsTimeManager::Now());
  return isShown ? id : -1;
}

// Takes a list from the cache or from the service. If the service sends the same list that was
// cached, the events are kept: downloads go on and an event is selected. Only a list that differs
// clears the queue and rebuilds them.
void LiveOpsController::OnConfigLoaded(const LiveOpsConfig& config, bool fromCache) {
  Parts& parts = *_parts;
  const bool isChanged = !parts.Config || !LiveOpsConfig::Equals(*parts.Config, config);
  if (isChanged) parts.Config = config;
  // The list is stored before this, so the callback can already read it through Config().
  // Exchanging it for null first makes sure that it is called once, even if it leads back here.
  if (const auto callback = std::exchange(parts.Data.InitializedCallback, nullptr)) callback();
  parts.Selector.SkipOverdue();
  if (!isChanged) {
    parts.Data.ResourceManager.StartDownloadOnNewSession();
    return parts.Selector.SelectEvent();
  }
  // Done once in the life of Parts, with the first list. The current event and the finished ones
  // are passed along with the list, so this has to run before Rebuild can change which event is
  // current.
  if (!std::exchange(parts.HasRemovedUnused, true)) {
    const std::vector<int> finished = GetFinishedEvents();
    parts.Data.ResourceManager.RemoveUnusedPackages(CurrentEventConfig(), config,
                                                    {finished.begin(), finished.end()});
  }
  // Hears of the new list together with the event that was current under the old one, hence before
  // Rebuild.
  parts.States.ConfigUpdated(config, fromCache, CurrentEventId());
  // Cleared before Rebuild, since clearing afterwards would also drop what the new events have
  // queued.
  parts.Data.ResourceManager.ClearDownloadQueue();
  parts.Selector.Rebuild(config);
}

// The event ---------------------------------------------------------------------------------------

LiveOpsEvent* LiveOpsController::CurrentEvent() const {
  return _parts ? _parts->Current.Get() : nullptr;
}
const LiveOpsConfig& LiveOpsController::Config() const {
  // Gives callers a reference that stays valid when there is no list yet.
  static const LiveOpsConfig none;
  return _parts && _parts->Config ? *_parts->Config : none;
}
LiveOpsResourceManager* LiveOpsController::Resources() const {
  return _parts ? &_parts->Data.ResourceManager : nullptr;
}
ILiveOpsProgressCollection* LiveOpsController::Progress() const {
  return _parts ? &_parts->Data.ProgressCollection : nullptr;
}

LiveOpsEventState LiveOpsController::GetStartEventState() const {
  return Started().Common->StartEventState;
}

std::vector<LiveOpsFinishedEvent> LiveOpsController::GetFinishedEvents(
    LiveOpsEventState state) const {
  // A copy, so that the filter below leaves the stored record as it is. Asking for Won keeps only
  // the events that were won, while Idle skips the filter.
  std::vector<LiveOpsFinishedEvent> finished = Started().Common->FinishedEvents;
  if (state != LiveOpsEventState::Idle)
    std::erase_if(finished,
                  [&](const LiveOpsFinishedEvent& event) { return event.State != state; });
  return finished;
}
std::vector<int> LiveOpsController::GetFinishedEvents() const {
  std::vector<int> ids;
  for (const LiveOpsFinishedEvent& event : Started().Common->FinishedEvents)
    ids.push_back(event.Id);
  return ids;
}

void LiveOpsController::UpdateState(bool allowFinish) {
  // The event is held for the length of the call, since updating its state can end it.
  if (const auto event = Started().Current.Shared())
    event->UpdateState(allowFinish);
  else
    _parts->Selector.SelectEvent();
}

// A session may last for weeks, and what was listed at its beginning is over then: so there is a
// new list for each event.
void LiveOpsController::SetEventFinished() {
  // Also covers a call before Initialize, when there is no current event either.
  if (!CurrentEvent()) return;
  _parts->Selector.SetEventFinished();
  core::InvokeAction(
      *this, [this] { _parts->Loader.OnSessionChanged(); }, 0, true);
}

LiveOpsSoundManager& LiveOpsController::SoundManager() const { return Started().Sounds; }

LiveOpsResourceManager& LiveOpsController::ResourceManager() const {
  return Started().Data.ResourceManager;
}
void LiveOpsController::ClearEventLoader() { ResourceManager().ClearDownloadQueue(); }

int LiveOpsController::GetContentSegment() const {
  return Started().Data.AppStateSender.GetContentSegment();
}
std::optional<std::string> LiveOpsController::ValidateLevelPack() const {
  return Started().Data.AppStateSender.ValidateLevelPack();
}

// Windows -----------------------------------------------------------------------------------------

ui::WindowsManager& LiveOpsController::WindowsManager() const {
  return Started().Data.WindowsManager;
}

bool LiveOpsController::OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement) {
  const LiveOpsEvent* event = CurrentEvent();
  // The order of the checks matters: BundleData is read only once the event is initialized. The
  // bundle must also have an event screen for this kind of device, tablet or phone, or else
  // nothing opens.
  if (!event || !event->IsInitialized() ||
      !event->BundleData->UiScreenSettings->GetViewController(typeid(LiveOpsEventScreenBase),
                                                              core::ScreenUtils::IsTablet()))
    return false;
  WindowsManager().Open<LiveOpsEventScreenBase>(
      EventScreenSettings{.Placement = GetAnalytics(placement), .OpenPlacement = placement});
  return true;
}

// A link leads to one event, to events of a kind, or to whatever there is.
bool LiveOpsController::OpenLiveOpsScreenFromDeeplink(const std::string& link) {
  const auto parsed = LiveOpsDeeplink::Parse(link);
  const LiveOpsEvent* event = CurrentEvent();
  if (!parsed || !parsed->IsLiveOpsLink() || !event || event->State() != LiveOpsEventState::Started)
    return false;
  // What counts after the end is a level that was open; the start screen tells how it went.
  if (event->FinishDate() <= LiveOpsTimeManager::Now()) return false;
  // A kind decides before an id does. For a universal event `other` is themed, so a themed link is
  // refused and a universal one goes on; the event for new players is refused for either kind. A
  // link with neither kind nor id opens the current event.
  if (const auto type = parsed->EventType()) {
    const auto other =
        event->IsUniversal() ? LiveOpsDeeplinkType::themed : LiveOpsDeeplinkType::universal;
    if (event->IsStartEvent() || type == other) return false;
  } else if (const auto id = parsed->EventId(); id && id != event->Id()) {
    return false;
  }
  return OpenLiveOpsEventScreen(LiveOpsScreenPlacement::Deeplink);
}

void LiveOpsController::OpenStartScreen() {
  // Closes the windows of events before the game's own screen opens. It also throws before
  // Initialize, so _parts can be used on the next line.
  HideAllLiveOpsUi();
  _parts->Data.UiAdapter.OpenStartScreen();
}
void LiveOpsController::HideAllLiveOpsUi() { WindowsManager().CloseAll(); }

void LiveOpsController::OnBannerClicked() {
  if (LiveOpsEvent* event = CurrentEvent())
    event->AddOnBoardingStep(LiveOpsConstants::OnBoarding::Banner);
}

bool LiveOpsController::IsTutorialCompleted(LiveOpsEventType type) const {
  const std::vector<LiveOpsEventType>& known = Started().Common->FinishedTutorials;
  return std::ranges::find(known, type) != known.end();
}
void LiveOpsController::CompleteTutorial(LiveOpsEventType type) {
  // Keeps each kind in the record at most once, and saves a write when nothing is new.
  if (IsTutorialCompleted(type)) return;
  _parts->Common.Set(
      [&](LiveOpsCommonProgress& progress) { progress.FinishedTutorials.push_back(type); });
}

}  // namespace liveops
