/*
 * Builds the live events part of the game and binds it to the project context. The controller, its
 * windows, the screen adapter and the state sender are made in any case, as is the deep link
 * processor. With an empty address it stops there, and the controller is not initialized.
 * Otherwise storage, notifications, progress, resources and texts follow, then the subscriptions,
 * and last of all the controller's Initialize, which is given nearly all of them.
 */
#include "liveops/game/install.h"

#include "awards/store/sudoku_awards_adapter_events.h"
#include "core/container/project_context.h"
#include "engine/scene/settings.h"
#include "liveops/events/event_rules.h"
#include "liveops/game/game_reader.h"
#include "liveops/game/live_ops_deeplink_processor.h"
#include "liveops/game/live_ops_localization_adapter.h"
#include "liveops/game/sudoku_app_state_listener.h"
#include "liveops/game/sudoku_live_ops_app_state_sender.h"
#include "liveops/game/sudoku_live_ops_notification_adapter.h"
#include "liveops/game/sudoku_live_ops_progress_collection.h"
#include "liveops/game/sudoku_live_ops_ui_adapter.h"
#include "puzzle/save/game_history.h"
#include "services/local/local_plugins.h"
#include "stats/record/stats_manager.h"

namespace liveops {

using core::Service;

namespace {

// What becomes of an event in the rest of the game.
void FollowEvents(LiveOpsController& events, ILiveOpsProgressCollection& progress) {
  // Hints are left out here and not handed to the awards; every other type of reward goes to them
  // one by one.
  events.ApplyReward.Add(&events, [](int eventId, const std::vector<LiveOpsRewardItem>& rewards) {
    for (const LiveOpsRewardItem& reward : rewards)
      if (reward.Type != LiveOpsRewardType::Hint)
        Service<awards::SudokuAwardsAdapterEvents>().Handle(eventId, reward);
  });
  events.EventFinished.Add(&events, [&events, &progress](int eventId, LiveOpsEventState) {
    Service<puzzle::ISaveManager>().ClearLiveOpsProgress(eventId);
    // Of all that have ever been only their ends are remembered. But a clock that ran ahead may
    // have ended the last one that was played: it can go on (EventRules::Reopen).
    const auto ended = progress.GetProgress<LiveOpsEventProgress>(eventId);
    // An event with no record, or one that can't go on, loses its own records and the others are
    // left alone. If it can go on, its records stay and those of the other finished events go:
    // when 7 ends so and 5 and 6 have finished before, 5 and 6 are deleted.
    if (!ended || !ended->CanGoOn()) return EventRules::DeleteRecords(progress, eventId);
    for (const int id : events.GetFinishedEvents())
      if (id != eventId) EventRules::DeleteRecords(progress, id);
  });
  // One that was withdrawn while the player was away has no end.
  events.EventStateChanged.Add(&events, [](const LiveOpsEvent& event, LiveOpsEventState state) {
    // Saved games of every other event are cleared at the start of a new one, which also covers an
    // event that never raised EventFinished.
    if (state == LiveOpsEventState::Started)
      Service<puzzle::ISaveManager>().ClearOtherLiveOpsProgress(event.Id());
  });
}

}  // namespace

void Install(core::ProjectContext& game) {
  auto& data = Service<core::IDataProvider>();
  auto& json = Service<core::IJsonProvider>();
  auto& app = Service<services::ILumoAppController>();
  auto& language = Service<ui::ILocalizationListener>();
  // If the settings can't be loaded, the defaults of LiveOpsSettings are used.
  auto& settings = game.Bind<LiveOpsSettings>(std::make_unique<LiveOpsSettings>(
      engine::LoadSettings<LiveOpsSettings>("settings/liveops.json").value_or(LiveOpsSettings())));
  // Replaces whatever address the settings file gave; the checks for an empty one further down
  // look at this value.
  settings.Url = Service<services::LocalPlugins>().Settings().Address("live_ops");

  auto& windows = *engine::Template::Named("liveops/windows")
                       ->Instantiate<ui::WindowsManager>(&engine::World::Get().Persistent().Root());
  windows.Initialize(&language);
  engine::Node& node = engine::Node::Make("LiveOpsController", &game.Owner());
  // The node owns the controller, so the context is given a plain pointer to it, unlike the
  // adapters below, which are handed over as unique pointers.
  auto& events = node.Add<LiveOpsController>();
  game.Bind<LiveOpsController>(&events);
  // One object answers for three types: it is bound under its own type here, and under its two
  // interfaces by the next lines.
  auto& ui =
      game.Bind<SudokuLiveOpsUiAdapter>(std::make_unique<SudokuLiveOpsUiAdapter>(events, windows));
  game.Bind<ILiveOpsScreen>(&ui);
  game.Bind<ILiveOpsUiAdapter>(&ui);
  auto& sender = game.Bind<SudokuLiveOpsAppStateSender>(
      std::make_unique<SudokuLiveOpsAppStateSender>(SudokuLiveOpsAppStateSender::Services{
          events, ui, app, Service<puzzle::GameProfileManager>(), data,
          Service<puzzle::ISaveManager>(), Service<puzzle::LevelProviders>(),
          Service<puzzle::CrossSceneData>(), Service<puzzle::StartLevelController>()}));
  game.Bind<ILiveOpsAppStateSender>(&sender);
  auto& listener =
      game.Bind<SudokuAppStateListener>(std::make_unique<SudokuAppStateListener>(sender));
  game.Bind<ISudokuAppStateListener>(&listener);
  // Losing the focus counts as a pause and getting it back as the end of one, hence the negation.
  app.EngineFocusChanged.Add(
      &listener, [&listener](bool hasFocus) { listener.ApplicationPause.Raise(!hasFocus); });
  services::DeepLinkHelper::Add(std::make_unique<LiveOpsDeeplinkProcessor>(events, ui));
  // The statistics may not be there, and then nothing is told. Otherwise they learn whether events
  // are on, which depends on the address alone.
  if (auto* stats = core::ProjectContext::GetInstance<stats::StatsManager>())
    stats->SetModeLiveOps(!settings.Url.empty());
  // Whoever asks the context for the types bound below has to reckon with their absence when there
  // is no address.
  if (settings.Url.empty()) return;

  auto& storage = game.Bind<services::IStorageInfoProvider>(
      std::make_unique<services::SudokuStorageInfoProvider>(Service<services::LumoUtils>()));
  auto& notifications =
      game.Bind<ILiveOpsNotificationAdapter>(std::make_unique<SudokuLiveOpsNotificationAdapter>(
          app, Service<services::NotificationsController>()));
  auto& progress = game.Bind<ILiveOpsProgressCollection>(
      std::make_unique<SudokuLiveOpsProgressCollection>(data));
  auto& resources = node.Add<LiveOpsResourceManager>();
  resources.Initialize({settings, data, json, Service<core::IWebRequestProvider>(), storage,
                        Service<services::LumoAbController>()});
  // The subscriptions come before Initialize, so that what the controller raises while it starts
  // is heard too.
  FollowEvents(events, progress);
  // The reader subscribes to the controller in its own constructor, so it also has to exist before
  // Initialize.
  Service<puzzle::GameHistory>().Follow(
      game.Bind<GameReader>(std::make_unique<GameReader>(events, data)));
  const auto& texts = game.Bind<ILiveOpsLocalizationAdapter>(
      std::make_unique<LiveOpsLocalizationAdapter>(Service<ui::LocalizationController>()));
  // Goes last, as it takes the objects bound above, together with the deep link known at this
  // moment.
  events.Initialize(
      {sender, data, json, language, notifications, progress, ui, resources, windows, {}, &texts},
      services::DeepLinkHelper::GetDeepLink());
}

}  // namespace liveops
