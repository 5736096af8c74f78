#pragma once
#include <concepts>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/type_info.h"
#include "services/bridge/plugin.h"

namespace services {

enum class AndroidModule {
  Lifecycle,
  Consent,
  Ads,
  Ab,
  Analytics,
  Rate,
  EngineUtils,
  CrossPromo,
  Config,
  EnginePlugin,
  Id,
  Stability,
  LumoUtils,
  Crashlytics
};

// Calls the methods of plug-ins by name. A method is a text, or an enumeration's member of that
// name:
//
//   const int session = LumoNativeAndroid::CallStatic<int>(AndroidModule::Lifecycle,
//                                                          LifeCycleMethods::GetCurrentSessionId);
//   LumoNativeAndroid::CallStatic(AndroidModule::Id, IdMethods::SetKuid, kuid);
//
// What is not there, or answers something else, is a PluginError.
class LumoNativeAndroid {
 public:
  template <class Result = void, class Method, class... Arguments>
  static Result CallStatic(AndroidModule module, const Method& method,
                           const Arguments&... arguments) {
    return CallClass<Result>(GetModuleType(module), method, arguments...);
  }
  // The same for a class that stands in no table.
  template <class Result = void, class Method, class... Arguments>
  static Result CallClass(std::string_view className, const Method& method,
                          const Arguments&... arguments) {
    const std::string name = NameOf(method);
    const PluginValue value = Call(className, name, {Boxed(arguments)...});
    if constexpr (!std::is_void_v<Result>) {
      if (const auto* result = std::get_if<Result>(&value)) return *result;
      throw PluginError(std::string(className) + "." + name + " answers something else");
    }
  }

  // The class that stands for a module.
  static const std::string& GetModuleType(AndroidModule androidModule);
  // "4.17" of whatever a module says of its version.
  static std::string GetModuleVersion(AndroidModule module);

  // Where older modules have their first class.
  static void UseOldEnginePlugin();

  // Makes a plug-in known under its class name; one of that name gives way to it.
  static void Add(std::string className, std::unique_ptr<Plugin> plugin);
  static void Add(AndroidModule module, std::unique_ptr<Plugin> plugin) {
    Add(GetModuleType(module), std::move(plugin));
  }
  static Plugin* Find(std::string_view className);
  static bool Has(AndroidModule module) { return Find(GetModuleType(module)); }
  // Forgets all plug-ins, and what they said.
  static void Clear();

 private:
  static PluginValue Call(std::string_view className, const std::string& method,
                          const PluginArguments& arguments);

  template <class Method>
  static std::string NameOf(const Method& method) {
    if constexpr (std::is_enum_v<Method>)
      return engine::EnumName(method);
    else
      return std::string(method);
  }
  template <class Argument>
  static PluginValue Boxed(const Argument& argument) {
    if constexpr (std::convertible_to<Argument, std::string_view>)
      return std::string(argument);
    else
      return argument;
  }
};

}  // namespace services
