/*
 * Turns exceptions in the log, and errors if asked for, into crash reports. The listener may run
 * on any thread, so it just queues a copy of the line; LogException then counts and reports it on
 * the main thread.
 */
#include "services/crash/lumo_crashlytics.h"

#include "core/util/main_thread_dispatcher.h"
#include "services/crash/lumo_exception_logger.h"

namespace services {

LumoCrashlytics::LumoCrashlytics(bool errorAsNonFatal) : _errorAsNonFatal(errorAsNonFatal) {
  _listener = engine::AddLogListener(
      [this](engine::LogLevel level, std::string_view text) { OnLog(level, text); });
}

// The listener holds a plain this, so it must be gone before the object is.
LumoCrashlytics::~LumoCrashlytics() { engine::RemoveLogListener(_listener); }

// Any thread may write to the log. An exception has no trace here; its line begins with the place.
void LumoCrashlytics::OnLog(engine::LogLevel level, std::string_view text) {
  const bool isReported = level == engine::LogLevel::Exception ||
                          (level == engine::LogLevel::Error && _errorAsNonFatal);
  if (!isReported) return;
  core::MainThreadDispatcher::EnqueueStatic([me = _me, message = std::string(text)] {
    // The object may have gone while the line was queued.
    if (me) me->LogException(message, "");
  });
}

void LumoCrashlytics::LogException(const std::string& message, const std::string& stackTrace) {
  // Traces that share their first 100 characters count as one fault, even if they differ later.
  const int count = ++_seen[(stackTrace.empty() ? message : stackTrace).substr(0, 100)];
  if (count > 1 && count != SpamCount) return;
  LumoExceptionLogger::LogException((count > 1 ? "[spam] " : "") + message, stackTrace);
}

}  // namespace services
