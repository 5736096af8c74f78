#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Info, Warning, Error, Exception };

// Writes one line to the program's log (standard error) and to every listener. Any thread.
void Log(LogLevel level, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogLevel::Info, text); }
inline void LogWarning(std::string_view text) { Log(LogLevel::Warning, text); }
inline void LogError(std::string_view text) { Log(LogLevel::Error, text); }

// Hears every line from now on; the returned number ends that. Called on the thread that logs.
using LogListener = std::function<void(LogLevel, std::string_view)>;
int AddLogListener(LogListener listener);
void RemoveLogListener(int id);

// Runs an action; what it throws is logged with the name of the place and goes no further (only a
// BrokenGameFile does). True when nothing was thrown.
template <class Action>
bool Guard(std::string_view place, Action&& action);

// The part of Guard that needs the exception at hand.
void LogCurrentException(std::string_view place);

template <class Action>
bool Guard(std::string_view place, Action&& action) {
  try {
    action();
    return true;
  } catch (...) {
    LogCurrentException(place);
    return false;
  }
}

}  // namespace engine
