/*
 * Builds the goals module and binds its parts in the project context, provided that the test has
 * the goals switched on. The parts are made in order of need: settings, the sender that stands for
 * the game, the controller, and then the notifications and game events that use what the
 * controller hands out.
 */
#include "todays_goals/goals/install.h"

#include "core/container/project_context.h"
#include "engine/scene/node.h"
#include "engine/scene/settings.h"
#include "liveops/events/live_ops_controller.h"
#include "puzzle/save/game_history.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/local/local_plugins.h"
#include "todays_goals/goals/game_events.h"
#include "todays_goals/goals/todays_goals_app_state_sender.h"
#include "todays_goals/goals/todays_goals_controller.h"
#include "todays_goals/goals/todays_goals_notification_controller.h"

namespace todays_goals {

using core::Service;

namespace {

// Of the present event: how many are still to be won.
int CountOfEventLevels() { return Service<liveops::LiveOpsController>().GetCountOfLevelsToPlay(); }

}  // namespace

void Install(core::ProjectContext& game) {
  // Leaves before anything is bound, so with the goals off none of these services can be found.
  if (!Service<services::AppSpecificAbTestController>().IsTodayGoalsOn()) return;
  auto& data = Service<core::IDataProvider>();
  // Without readable settings the defaults of TodaysGoalsSettings apply.
  auto& settings = game.Bind<TodaysGoalsSettings>(std::make_unique<TodaysGoalsSettings>(
      engine::LoadSettings<TodaysGoalsSettings>("settings/todays_goals.json")
          .value_or(TodaysGoalsSettings())));
  // Set before the controller is made, because TodaysGoalsBackendApi hands the address to its
  // content source when it is constructed.
  settings.Url = Service<services::LocalPlugins>().Settings().Address("todays_goals");

  // CountOfEventLevels is passed as a function, so the number can be asked for when it is needed,
  // not fixed at installation.
  auto& sender = game.Bind<TodaysGoalsAppStateSender>(
      std::make_unique<TodaysGoalsAppStateSender>(TodaysGoalsAppStateSender::Services{
          data, Service<puzzle::ISaveManager>(), Service<puzzle::LevelProviders>(),
          Service<puzzle::CrossSceneData>(), Service<puzzle::StartLevelController>(),
          Service<puzzle::GameProfileManager>(), CountOfEventLevels}));
  // The same object again, under the interface by which the game reports secret levels.
  game.Bind<ITodaysGoalsAppStateSender>(&sender);
  auto& app = Service<services::ILumoAppController>();
  auto& module = game.Bind<TodaysGoalsController>(std::make_unique<TodaysGoalsController>(
      TodaysGoalsController::Services{engine::Node::Make("TodaysGoals", &game.Owner()),
                                      {settings, app, Service<services::LumoAbController>(), data,
                                       Service<core::IJsonProvider>()},
                                      sender}));
  module.Initialize();
  game.Bind<ITodaysGoalsUiDataProvider>(&module.UiDataProvider());
  game.Bind<TodaysGoalsNotificationController>(std::make_unique<TodaysGoalsNotificationController>(
      module.UiDataProvider(), app, Service<services::NotificationsController>(),
      Service<ui::LocalizationController>()));
  // GameEvents gets the same sender as the controller, so what it raises there reaches whoever
  // listens to that sender in the module.
  Service<puzzle::GameHistory>().Follow(game.Bind<GameEvents>(std::make_unique<GameEvents>(
      sender, module.Levels(), Service<puzzle::UserProfileManager>())));
}

}  // namespace todays_goals
