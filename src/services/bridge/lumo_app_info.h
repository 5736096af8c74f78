#pragma once
#include <string>

#include "engine/base/event.h"

namespace services {

// Which version of the game ran last time. After an update, and at the very first start, whoever
// asks a server waits until the plug-ins are ready.
class LumoAppInfo {
 public:
  static inline engine::Event<> ModuleInitialized;

  // Whether requests may start now; otherwise ModuleInitialized tells when.
  static bool AllowRequests() { return !IsAppVersionChanged() || _isModuleInitialized; }
  static bool IsAppVersionChanged();
  static bool IsModuleVersionChanged();
  static const std::string& PreviousAppAppVersion();  // empty at the first start
  static const std::string& ModuleVersion();

  static void SetModuleInitialized();

  // As before the first question: for a program that starts the game more than once.
  static void Clear();

 private:
  static void Load();

  static inline bool _isInitialized = false, _isModuleInitialized = false;
  static inline bool _isAppVersionChanged = false, _isModuleVersionChanged = false;
  static inline std::string _previousAppVersion;
};

}  // namespace services
