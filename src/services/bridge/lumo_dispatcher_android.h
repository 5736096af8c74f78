#pragma once
#include <string>

#include "engine/base/event.h"

namespace services {

// Hands the replies of all plug-ins to whoever listens, on the main thread. Each listener sees
// every reply and takes those whose names it knows:
//
//   LumoDispatcherAndroid::RegisterListener<&LumoUtilsAndroid::OnMessage>(this);
class LumoDispatcherAndroid {
 public:
  template <auto Method, class Listener>
  static void RegisterListener(Listener* listener) {
    Initialize();
    if (!_onMessage.Has<Method>(listener)) _onMessage.Add<Method>(listener);
  }
  template <auto Method, class Listener>
  static void UnregisterListener(Listener* listener) {
    _onMessage.Remove<Method>(listener);
  }

  // Tells the plug-ins where their replies go; once, also when that fails.
  static void Initialize();
  // Of the plug-ins; what some of them can do depends on it. Asked once.
  static const std::string& ModuleVersion();
  static bool IsModuleAtLeast(std::string_view version);

  // A reply; main thread.
  static void OnMessage(const std::string& methodName, const std::string& data);

  // As before the first listener.
  static void Clear();

 private:
  static inline engine::Event<const std::string&, const std::string&> _onMessage;
  static inline std::string _moduleVersion;
  static inline bool _isInitialized = false;
};

}  // namespace services
