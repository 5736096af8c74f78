#include "services/local/local_plugins.h"

#include "services/bridge/lumo_native_android.h"
#include "services/local/analytics_plugin.h"
#include "services/local/consent_plugin.h"
#include "services/local/engine_plugin.h"
#include "services/local/identification_plugin.h"
#include "services/local/lifecycle_plugin.h"
#include "services/local/online_plugins.h"

namespace services {

LocalPlugins::LocalPlugins(OnlineSettings settings) : _settings(std::move(settings)) {
  const auto add = []<class Local>(AndroidModule module, std::unique_ptr<Local> plugin) {
    LumoNativeAndroid::Add(module, std::move(plugin));
  };
  add(AndroidModule::EnginePlugin, std::make_unique<EnginePlugin>());
  add(AndroidModule::Lifecycle, std::make_unique<LifecyclePlugin>());
  add(AndroidModule::Consent, std::make_unique<ConsentPlugin>(_settings));
  add(AndroidModule::Analytics, std::make_unique<AnalyticsPlugin>());
  add(AndroidModule::Config, std::make_unique<ConfigPlugin>(_settings));
  add(AndroidModule::Ab, std::make_unique<AbTestPlugin>(_settings));
  add(AndroidModule::Id, std::make_unique<IdentificationPlugin>());
}

LocalPlugins::~LocalPlugins() { LumoNativeAndroid::Clear(); }

}  // namespace services
