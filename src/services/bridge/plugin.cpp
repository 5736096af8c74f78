/*
 * Finds a plug-in's method by name and runs it, and passes answers to the one proxy that all
 * plug-ins share, either at once or through the main thread's queue.
 */
#include "services/bridge/plugin.h"

#include "core/util/main_thread_dispatcher.h"

namespace services {

PluginValue Plugin::Call(std::string_view method, const PluginArguments& arguments) {
  const auto found = _methods.find(method);
  if (found == _methods.end()) throw PluginError("there is no method " + std::string(method));
  try {
    return found->second(arguments);
  } catch (const PluginError& error) {
    // Puts the method in front: "RateInit: takes other arguments". Exceptions of other kinds pass
    // unchanged.
    throw PluginError(std::string(method) + ": " + error.what());
  }
}

void Plugin::Reply(std::string name, std::string data) {
  core::MainThreadDispatcher::EnqueueStatic(
      [name = std::move(name), data = std::move(data)] { ReplyNow(name, data); });
}

void Plugin::ReplyNow(const std::string& name, const std::string& data) {
  // Without a proxy the answer is dropped.
  if (_proxy) _proxy(name, data);
}

}  // namespace services
