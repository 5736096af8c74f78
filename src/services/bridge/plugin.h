#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/base/ref.h"

namespace services {

// Takes the replies of all plug-ins: their names, and their data as JSON.
using MessageProxy = std::function<void(std::string name, std::string data)>;

// What can be handed to a plug-in, and what it answers.
using PluginValue =
    std::variant<std::monostate, bool, int, std::int64_t, float, std::string, MessageProxy>;
using PluginArguments = std::vector<PluginValue>;

// There is no such plug-in or method, or it takes or gives something else.
struct PluginError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Something that the game reaches by name: a class with methods. Those that ship with it stand in
// services/local.
//
//   struct RatePlugin : Plugin {
//     RatePlugin() {
//       On("RateInit", [] {});
//       On("RateDialogShow", [this](const std::string& json) { return Show(json); });
//     }
//   };
class Plugin : public engine::Trackable {
 public:
  virtual ~Plugin() = default;
  virtual PluginValue Call(std::string_view method, const PluginArguments& arguments);

 protected:
  template <class Function>
  void On(std::string method, Function function);

  // Answers in a later frame, never inside the call.
  static void Reply(std::string name, std::string data = "{}");
  // Answers now: what the game must hear before the window goes.
  static void ReplyNow(const std::string& name, const std::string& data);
  // Where the answers of all plug-ins go from now on.
  static void SetProxy(MessageProxy proxy) { _proxy = std::move(proxy); }

 private:
  static inline MessageProxy _proxy;
  using Method = std::function<PluginValue(const PluginArguments&)>;
  std::map<std::string, Method, std::less<>> _methods;
};

// ------------------------------------------------------------------------------------------------

namespace detail {

template <class T>
T TakeArgument(const PluginArguments& arguments, std::size_t index) {
  const T* value = index < arguments.size() ? std::get_if<T>(&arguments[index]) : nullptr;
  if (!value) throw PluginError("argument " + std::to_string(index + 1) + " does not fit");
  return *value;
}

template <class Function>
struct PluginMethod : PluginMethod<decltype(&Function::operator())> {};
// One that takes whatever comes.
template <class Owner, class Result>
struct PluginMethod<Result (Owner::*)(const PluginArguments&) const> {
  static PluginValue Call(const Owner& function, const PluginArguments& arguments) {
    return function(arguments);
  }
};
template <class Result>
struct PluginMethod<Result (*)()> {
  static PluginValue Call(Result (*function)(), const PluginArguments&) { return function(); }
};
template <class Owner, class Result, class... Arguments>
struct PluginMethod<Result (Owner::*)(Arguments...) const> {
  static PluginValue Call(const Owner& function, const PluginArguments& arguments) {
    if (arguments.size() != sizeof...(Arguments)) throw PluginError("takes other arguments");
    return [&]<std::size_t... Index>(std::index_sequence<Index...>)->PluginValue {
      if constexpr (std::is_void_v<Result>)
        return function(TakeArgument<std::decay_t<Arguments>>(arguments, Index)...), PluginValue();
      else
        return function(TakeArgument<std::decay_t<Arguments>>(arguments, Index)...);
    }
    (std::index_sequence_for<Arguments...>());
  }
};

}  // namespace detail

template <class Function>
void Plugin::On(std::string method, Function function) {
  _methods[std::move(method)] = [function = std::move(function)](const PluginArguments& arguments) {
    return detail::PluginMethod<Function>::Call(function, arguments);
  };
}

}  // namespace services
