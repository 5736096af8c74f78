#include "services/local/local_plugins.h"

#include "services/bridge/lumo_native_android.h"
#include "services/local/engine_plugin.h"

namespace services {

LocalPlugins::LocalPlugins(OnlineSettings settings) : _settings(std::move(settings)) {
  const auto add = []<class Local>(AndroidModule module, std::unique_ptr<Local> plugin) {
    LumoNativeAndroid::Add(module, std::move(plugin));
  };
  add(AndroidModule::EnginePlugin, std::make_unique<EnginePlugin>());
}

LocalPlugins::~LocalPlugins() { LumoNativeAndroid::Clear(); }

}  // namespace services
