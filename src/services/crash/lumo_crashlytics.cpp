#include "services/crash/lumo_crashlytics.h"

#include "core/util/main_thread_dispatcher.h"
#include "core/util/text_extensions.h"
#include "engine/base/log.h"
#include "services/bridge/lumo_native_android.h"

namespace services {

LumoCrashlytics::LumoCrashlytics(bool errorAsNonFatal) : _errorAsNonFatal(errorAsNonFatal) {
  _listener = engine::AddLogListener(
      [this](engine::LogLevel level, std::string_view text) { OnLog(level, text); });
}

LumoCrashlytics::~LumoCrashlytics() { engine::RemoveLogListener(_listener); }

// Any thread may write to the log. An exception has no trace here; the place that its line begins
// with tells them apart.
void LumoCrashlytics::OnLog(engine::LogLevel level, std::string_view text) {
  const bool isReported = level == engine::LogLevel::Exception ||
                          (level == engine::LogLevel::Error && _errorAsNonFatal);
  if (!isReported) return;
  core::MainThreadDispatcher::EnqueueStatic([me = _me, message = std::string(text)] {
    if (me) me->LogException(message, message);
  });
}

void LumoCrashlytics::LogException(const std::string& message, std::string_view stackTrace) {
  const int count = ++_seen[std::string(stackTrace.substr(0, 100))];
  if (count > 1 && count != SpamCount) return;

  const std::string marked = (count > 1 ? "[spam] " : "") + message;
  const auto colon = marked.find(':');
  const bool hasName = colon != marked.npos;
  const std::string_view name = hasName ? std::string_view(marked).substr(0, colon) : "Exception";
  const std::string_view reason = std::string_view(marked).substr(hasName ? colon + 1 : 0);
  LumoNativeAndroid::CallStatic(AndroidModule::Crashlytics, "LogEngineException",
                                std::string(core::WithoutBlanks(name)) + " : " +
                                    std::string(core::WithoutBlanks(reason)) + ". " +
                                    std::string(stackTrace));
}

}  // namespace services
