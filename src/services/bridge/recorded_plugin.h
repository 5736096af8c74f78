/*
 * Stands in for the native modules during a test. RecordedPlugins registers one recorder for each
 * module and clears the whole registry when it goes, so a test holds it for as long as the code
 * under test may call a module. In between, a test looks up a recorder by its module, sets Answers
 * before the call and reads Calls after it.
 */
#pragma once
#include <map>

#include "services/bridge/lumo_native_android.h"

namespace services {

// For tests: takes every call, writes it down, and answers what it was told to.
class RecordedPlugin : public Plugin {
 public:
  std::vector<std::string> Calls;  // "SetKuid abc"
  std::map<std::string, PluginValue> Answers;

  PluginValue Call(std::string_view method, const PluginArguments& arguments) override {
    std::string call(method);
    for (const PluginValue& argument : arguments) call += " " + TextOf(argument);
    Calls.push_back(call);
    const auto answer = Answers.find(std::string(method));
    // A method without a prepared answer returns an empty value and doesn't throw, unlike
    // Plugin::Call.
    return answer == Answers.end() ? PluginValue() : answer->second;
  }

  static RecordedPlugin& Put(AndroidModule module) {
    auto plugin = std::make_unique<RecordedPlugin>();
    // Taken before the move, which leaves the pointer empty; the registry owns the recorder from
    // then on.
    RecordedPlugin& put = *plugin;
    LumoNativeAndroid::Add(module, std::move(plugin));
    return put;
  }

 private:
  static std::string TextOf(const PluginValue& value) {
    return std::visit(
        []<class T>(const T& held) -> std::string {
          // The order matters: bool is arithmetic too, and would be written as "1" if it came
          // after the numbers.
          if constexpr (std::is_same_v<T, std::string>)
            return held;
          else if constexpr (std::is_same_v<T, bool>)
            return held ? "true" : "false";
          else if constexpr (std::is_arithmetic_v<T>)
            return std::to_string(held);
          else if constexpr (std::is_same_v<T, MessageProxy>)
            return "proxy";
          else
            return "nothing";
        },
        value);
  }
};

// All modules recorded, of a version; gone with it.
struct RecordedPlugins {
  explicit RecordedPlugins(const std::string& version = "4.17") {
    for (const AndroidModule module : engine::EnumValues<AndroidModule>())
      RecordedPlugin::Put(module);
    (*this)[AndroidModule::EnginePlugin].Answers["GetModuleVersion"] = version;
  }
  ~RecordedPlugins() { LumoNativeAndroid::Clear(); }
  RecordedPlugins(const RecordedPlugins&) = delete;
  RecordedPlugins& operator=(const RecordedPlugins&) = delete;

  RecordedPlugin& operator[](AndroidModule module) {
    // The cast is unchecked, so it holds only while the module is registered with a
    // RecordedPlugin.
    return static_cast<RecordedPlugin&>(
        *LumoNativeAndroid::Find(LumoNativeAndroid::GetModuleType(module)));
  }
};

}  // namespace services
