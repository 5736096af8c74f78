/*
 * Brings the game up in stages, each of which makes services that later ones look up. The basics,
 * themes, languages and support pages come first; consent then leads to the services, the
 * migration of earlier data, the start of the group tests and at last the modules. Migration and
 * tests go on through callbacks, so the modules may be made well after OnGdprAccepted has
 * returned. Ready is raised at the very end, and a failure while services or modules are made ends
 * the program.
 */
#include "app/sudoku_project_context.h"

#include "app/application_focus_observer.h"
#include "app/application_pause_listener.h"
#include "app/content_client.h"
#include "app/notice.h"
#include "app/screen.h"
#include "app/sleep_controller.h"
#include "app/sudoku_app_controller.h"
#include "awards/install.h"
#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "daily_challenge/module/install.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "game_screen/install.h"
#include "liveops/game/install.h"
#include "math_puzzle/install.h"
#include "menus/install.h"
#include "migration/imports.h"
#include "migration/migration_manager.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/session/install.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/config/config_controller.h"
#include "services/device/lumo_utils.h"
#include "services/install.h"
#include "services/local/local_plugins.h"
#include "stats/install.h"
#include "todays_goals/goals/install.h"
#include "tournaments/install.h"
#include "ui/contract/global_signals.h"
#include "ui/localization/install.h"
#include "ui/sound/install.h"
#include "ui/themes/install.h"
#include "ui/windows/client_windows.h"
#include "ui/windows/device_orientations_manager.h"

namespace app {

using core::Service;

namespace {

// Half a game is none: when something can't be made, the player is told, and the program ends.
void OrEnd(const std::function<void()>& make) {
  // Guard tells by its result whether everything was made. On false the message comes first, then
  // the request to quit with code 1.
  if (engine::Guard("bringing the game up", make)) return;
  engine::App::ShowFailure("The game can't be started.\nInstalling it again may help.");
  engine::App::Get().Quit(1);
}

}  // namespace

// First what needs no consent, and what it takes to ask for it.
void SudokuProjectContext::InitContainer() {
  InstallBasics();
  ui::InstallThemes(*this);
  ui::InstallLanguages(*this);
  menus::InstallSupportPages(*this);
}

// Then what stores data, talks to others or shows windows.
void SudokuProjectContext::OnGdprAccepted() {
  OrEnd([this] { MakeServices(); });
}

void SudokuProjectContext::MakeServices() {
  services::InstallDevice(*this);
  puzzle::InstallSettings(*this);
  puzzle::InstallLevels(*this);
  InstallContentClient(*this);
  ui::InstallFonts(*this);
  ui::InstallWindows(*this);
  ui::InstallSounds(*this);
  services::InstallOnline(*this);
  menus::InstallSupport(*this);
  // The manager belongs to the owner node as a component; the container is only given a pointer to
  // it.
  auto& earlier = Owner().Add<migration::MigrationManager>();
  Bind(&earlier);
  // The tests start from the callback, so no module is made before the migration has reported
  // back.
  earlier.Migrate([this] { StartTests(); });
}

// Last the modules: they look for the player's groups while they are made.
void SudokuProjectContext::MakeModules() {
  menus::InstallRewards(*this);
  InstallSleep();
  puzzle::InstallPlay(*this);
  menus::Install(*this);
  // Keep this ahead of the daily challenge, as the import of events below stays ahead of the live
  // events.
  migration::ImportDays();
  daily_challenge::Install(*this);
  awards::Install(*this);
  stats::InstallTrends(*this);
  stats::InstallStatistics(*this);
  migration::ImportEvents();
  liveops::Install(*this);
  todays_goals::Install(*this);
  tournaments::Install(*this);
  math_puzzle::Install(*this);
  game_screen::Install(*this);
  Service<puzzle::StartLevelController>().PreparingFailed.Add(this, Notice::ShowNoLevels);
  Service<services::LumoUtils>().RequestPermissionForNotifications();
  // Set before Ready is raised, so that a listener that asks IsReady already gets true. Both stay
  // undone if a step above fails.
  _isReady = true;
  Ready.Raise();
}

void SudokuProjectContext::StartTests() {
  auto& tests = Service<services::LumoAbController>();
  // Listening begins before Initialize, so the signal is not missed even if it comes during that
  // call.
  tests.AllTestsStarted.Add<&SudokuProjectContext::OnAllTestsStarted>(this);
  tests.Initialize();
}

void SudokuProjectContext::OnAllTestsStarted() {
  auto& tests = Service<services::LumoAbController>();
  // Taken off first, as a second signal would make all the modules again.
  tests.AllTestsStarted.Remove<&SudokuProjectContext::OnAllTestsStarted>(this);
  Bind<services::AppSpecificAbTestController>(
      std::make_unique<services::AppSpecificAbTestController>(tests));
  // Guarded on its own: this may run when the guard around MakeServices has long returned.
  OrEnd([this] { MakeModules(); });
}

void SudokuProjectContext::InstallBasics() {
  // The order matters here: the data provider is given the address of the JSON provider, and the
  // app controller keeps a reference to the data provider.
  auto& json = Bind<core::IJsonProvider>(std::make_unique<core::JsonProvider>());
  auto& data = Bind<core::IDataProvider>(std::make_unique<core::PrefsDataProvider>(&json));
  Bind<services::LocalPlugins>(std::make_unique<services::LocalPlugins>());
  puzzle::SudokuAnalytics::Initialize();
  Bind<services::ILumoAppController>(std::make_unique<SudokuAppController>(data));
  Bind<ui::DeviceOrientationsManager>(std::make_unique<ui::DeviceOrientationsManager>());
  Bind<ui::GlobalSignals>(std::make_unique<ui::GlobalSignals>());
  Bind<ui::IScreen>(std::make_unique<Screen>());
  // These two are not made here. They are components that the owner node must already have.
  Bind<IApplicationFocusObserver>(Owner().Get<ApplicationFocusObserver>());
  Bind<IApplicationPauseListener>(Owner().Get<ApplicationPauseListener>());
}

// Where a player goes on who was away.
void SudokuProjectContext::InstallSleep() {
  // Can't move up to the basics: the config controller that it is given is not bound there.
  auto& sleep = Bind<SleepController>(std::make_unique<SleepController>(
      Service<services::ILumoAppController>(), Service<services::IConfigController>(),
      Service<core::IDataProvider>()));
  // One object under two types. Only the first binding hands over ownership, this one passes a
  // plain pointer.
  Bind<ISleepController>(&sleep);
}

}  // namespace app
