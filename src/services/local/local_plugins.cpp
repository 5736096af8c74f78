/*
 * Fills the static registry of LumoNativeAndroid with the desktop's plug-ins, each under its
 * module's name, and empties it at the end. The plug-ins are there for as long as this object
 * lives.
 */
#include "services/local/local_plugins.h"

#include "services/bridge/lumo_native_android.h"
#include "services/local/ads_plugin.h"
#include "services/local/analytics_plugin.h"
#include "services/local/consent_plugin.h"
#include "services/local/device_plugins.h"
#include "services/local/engine_plugin.h"
#include "services/local/identification_plugin.h"
#include "services/local/lifecycle_plugin.h"
#include "services/local/login_plugin.h"
#include "services/local/online_plugins.h"

namespace services {

// The parameter is moved from, so the body must use the member _settings.
LocalPlugins::LocalPlugins(OnlineSettings settings) : _settings(std::move(settings)) {
  // Generic in the name, so that the constants of AndroidModule and plain literals both pass as
  // they are. The registry takes over the plug-in, and no pointer to it is kept here.
  const auto add = [](const auto& name, std::unique_ptr<Plugin> plugin) {
    LumoNativeAndroid::Add(name, std::move(plugin));
  };
  add(AndroidModule::EnginePlugin, std::make_unique<EnginePlugin>());
  add(AndroidModule::Lifecycle, std::make_unique<LifecyclePlugin>());
  add(AndroidModule::Consent, std::make_unique<ConsentPlugin>(_settings));
  add(AndroidModule::Id, std::make_unique<IdentificationPlugin>());
  add(AndroidModule::Analytics, std::make_unique<AnalyticsPlugin>());
  add(AndroidModule::Crashlytics, std::make_unique<CrashlyticsPlugin>());
  add(AndroidModule::Config, std::make_unique<ConfigPlugin>(_settings));
  add(AndroidModule::Ab, std::make_unique<AbTestPlugin>(_settings));
  add(AndroidModule::Ads, std::make_unique<AdsPlugin>(_settings));
  add(AndroidModule::CrossPromo, std::make_unique<CrossPromoPlugin>(_settings));
  add(AndroidModule::Rate, std::make_unique<RateDialogPlugin>(_settings));
  add(AndroidModule::EngineUtils, std::make_unique<EngineUtilsPlugin>(_settings));
  add(AndroidModule::LumoUtils, std::make_unique<LumoUtilsPlugin>());
  add(AndroidModule::Stability, std::make_unique<StabilityPlugin>());
  // From here on the names are written out, and have to match letter by letter what the game asks
  // for.
  add("com.orvane.facebook.login.engine.FacebookLoginPlugin", std::make_unique<LoginPlugin>());
  add("com.orvane.minigames.MiniGamesPlugin", std::make_unique<MiniGamesPlugin>());
  add("com.orvane.sudoku.engine.SudokuUtils", std::make_unique<SudokuUtilsPlugin>());
}

// Runs while _settings still exists, since members are destroyed after the body. It clears the
// whole registry, so a second LocalPlugins alive at the same time would lose its plug-ins too.
LocalPlugins::~LocalPlugins() { LumoNativeAndroid::Clear(); }

}  // namespace services
