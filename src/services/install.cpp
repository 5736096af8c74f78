/*
 * Binds the services of the device and of the online side into the project context. The order
 * matters: a service that another one needs is bound first and handed on by reference, so it has
 * to live as long as those that were given it.
 */
#include "services/install.h"

#include "app/contract/i_application_pause_listener.h"
#include "core/container/project_context.h"
#include "engine/device/folders.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/ads/ad_module_screen_provider.h"
#include "services/config/lumo_config.h"
#include "services/crash/lumo_crashlytics.h"
#include "services/device/external_utils.h"
#include "services/device/lumo_utils.h"
#include "services/device/notifications_controller.h"
#include "services/local/crash_file.h"
#include "services/session/lumo_app_controller.h"
#include "services/support/lumo_zendesk.h"

namespace services {

void InstallDevice(core::ProjectContext& game) {
  constexpr int secondsBetweenReminders = 600;
  // Comes before all bindings, so that a crash in one of them already leaves a file.
  CrashFile::Watch(engine::Folders::Get().Persistent);
  game.Bind<LumoCrashlytics>(std::make_unique<LumoCrashlytics>());
  auto& reminders = game.Bind<NotificationsController>(std::make_unique<NotificationsController>(
      core::Service<ILumoAppController>(), secondsBetweenReminders));
  auto& utils = game.Bind<LumoUtils>(std::make_unique<LumoUtils>());
  utils.Initialize();
  game.Bind<AdModuleScreenProvider>(std::make_unique<AdModuleScreenProvider>(
      utils, core::Service<app::IApplicationPauseListener>()));
  // One answer is enough: the handler, known by the address of reminders, takes itself off before
  // it passes the answer on.
  utils.RequestForNotificationsResult.Add(&reminders, [&](bool isGiven) {
    utils.RequestForNotificationsResult.RemoveAll(&reminders);
    reminders.SetEnabled(isGiven);
  });
  game.Bind<IExternalUtils>(std::make_unique<ExternalUtilsController>());
}

void InstallOnline(core::ProjectContext& game) {
  game.Bind<IConfigController>(std::make_unique<LumoConfig>()).Initialize();
  // Bound before support, whose Initialize takes the test controller.
  auto& tests = game.Bind<LumoAbController>(std::make_unique<SudokuAbController>());
  game.Bind<LumoZendesk>(std::make_unique<LumoZendesk>()).Initialize(tests);
}

}  // namespace services
