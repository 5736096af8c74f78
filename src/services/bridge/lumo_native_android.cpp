/*
 * Keeps the table of class names for the modules and the plug-ins registered under those names,
 * and sends each call to the plug-in of its class. A module is first turned into its class name,
 * then the name is looked up, so a plug-in must be added under the name that the table holds at
 * the time of the call.
 */
#include "services/bridge/lumo_native_android.h"

#include <array>
#include <cctype>
#include <map>

#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"

namespace services {
namespace {

constexpr std::size_t EnginePluginIndex = static_cast<std::size_t>(AndroidModule::EnginePlugin);
const std::string EnginePluginName = "com.orvane.modules.engine.EnginePlugin";

// The order is that of AndroidModule, whose members serve as the index: a new module needs its
// name at the same place here. The table can change, because the name of EnginePlugin does.
std::array<std::string, 14>& Names() {
  static std::array<std::string, 14> names = {
      "com.orvane.lifecycle.engine.LifecyclePlugin",
      "com.orvane.consent2.engine.ConsentPlugin",
      "com.orvane.ads.engine.AdsPlugin",
      "com.orvane.abtest.engine.AbTestPlugin",
      "com.orvane.analytics.engine.AnalyticsPlugin",
      "com.orvane.rate.engine.RateDialogPlugin",
      "com.orvane.engine.EngineUtils",
      "com.orvane.crosspromo.engine.CrossPromoPlugin",
      "com.orvane.config.engine.ConfigPlugin",
      EnginePluginName,
      "com.orvane.identification.engine.IdentificationPlugin",
      "com.orvane.stability.engine.StabilityPlugin",
      "com.orvane.wrappers.LumoUtils",
      "com.orvane.wrappers.Crashlytics"};
  return names;
}

// Owns the plug-ins. The transparent std::less<> lets Find search by string_view without making a
// string.
std::map<std::string, std::unique_ptr<Plugin>, std::less<>>& Plugins() {
  static std::map<std::string, std::unique_ptr<Plugin>, std::less<>> plugins;
  return plugins;
}

// The first two or three numbers of one to three digits with dots between them; where there are
// none, the whole text.
std::string VersionIn(const std::string& text) {
  // Counts the digits from a place on, up to the given number; past the end of the text it gives
  // 0.
  const auto digits = [&text](std::size_t at, std::size_t most) {
    std::size_t count = 0;
    while (count < most && at + count < text.size() &&
           std::isdigit(static_cast<unsigned char>(text[at + count])))
      ++count;
    return count;
  };
  // In "beta 3.11.9" the first match starts at 5: the 3 ends at 6, the 11 at 9 and the 9 at 11,
  // which gives 3.11.9. From "4.12.1-rc2" it takes 4.12.1.
  for (std::size_t start = 0; start < text.size(); ++start) {
    std::size_t end = start + digits(start, 2);
    if (end == start || end == text.size() || text[end] != '.') continue;
    const std::size_t second = digits(end + 1, 2);
    if (second == 0) continue;
    end += 1 + second;
    // The third number is optional, and a dot without one is left out: "4.17." gives 4.17.
    if (end < text.size() && text[end] == '.')
      if (const std::size_t third = digits(end + 1, 3)) end += 1 + third;
    return text.substr(start, end - start);
  }
  return text;
}

}  // namespace

const std::string& LumoNativeAndroid::GetModuleType(AndroidModule androidModule) {
  const auto index = static_cast<std::size_t>(androidModule);
  // The reference returned points into the table, so it shows a later change of the name.
  if (index >= Names().size())
    throw PluginError("Wrong android module type: " + std::to_string(index));
  return Names()[index];
}

std::string LumoNativeAndroid::GetModuleVersion(AndroidModule module) {
  return VersionIn(CallStatic<std::string>(module, "GetModuleVersion"));
}

void LumoNativeAndroid::UseOldEnginePlugin() {
  // Changes only the table; a plug-in added before under the newer name is no longer found through
  // the module.
  Names()[EnginePluginIndex] = "com.orvane.engine.EnginePlugin";
}

void LumoNativeAndroid::Add(std::string className, std::unique_ptr<Plugin> plugin) {
  // A plug-in that is replaced is destroyed, and pointers that Find gave for it no longer hold.
  Plugins()[std::move(className)] = std::move(plugin);
}

Plugin* LumoNativeAndroid::Find(std::string_view className) {
  const auto found = Plugins().find(className);
  return found == Plugins().end() ? nullptr : found->second.get();
}

void LumoNativeAndroid::Clear() {
  Plugins().clear();
  Names()[EnginePluginIndex] = EnginePluginName;
  // The version, the listeners and the answers about updates go too, since they belong to the
  // plug-ins just removed.
  LumoDispatcherAndroid::Clear();
  LumoAppInfo::Clear();
}

PluginValue LumoNativeAndroid::Call(std::string_view className, const std::string& method,
                                    const PluginArguments& arguments) {
  Plugin* plugin = Find(className);
  // Has is the way to ask beforehand; a call to a class without a plug-in ends here.
  if (!plugin) throw PluginError("there is no plug-in " + std::string(className));
  return plugin->Call(method, arguments);
}

}  // namespace services
