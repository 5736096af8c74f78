/*
 * Sends each line to standard error and then to the listeners, which are kept in one list for the
 * whole process under a lock. Adding and removing change that list by number, while logging works
 * on a copy of it. Exceptions caught by Guard are turned into text here and take the same path.
 */
#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <mutex>
#include <vector>

#include "engine/base/game_file.h"

namespace engine {
namespace {

struct Listeners {
  std::mutex Lock;
  std::vector<std::pair<int, LogListener>> List;
  int LastId = 0;
};

Listeners& All() {
  static Listeners listeners;
  return listeners;
}

const char* Prefix(LogLevel level) {
  switch (level) {
    case LogLevel::Info: return "";
    case LogLevel::Warning: return "warning: ";
    case LogLevel::Error: return "error: ";
    case LogLevel::Exception: return "exception: ";
  }
  return "";
}

}  // namespace

void Log(LogLevel level, std::string_view text) {
  // The length is passed along because a string_view need not end in a zero.
  std::fprintf(stderr, "%s%.*s\n", Prefix(level), static_cast<int>(text.size()), text.data());
  std::vector<std::pair<int, LogListener>> listeners;
  {
    // Copied so that listeners run without the lock: one that logs, or adds or removes a listener,
    // would otherwise block on the mutex its own thread holds. A listener removed meanwhile may
    // still hear this line.
    std::lock_guard lock(All().Lock);
    listeners = All().List;
  }
  for (const auto& [id, listener] : listeners) listener(level, text);
}

int AddLogListener(LogListener listener) {
  std::lock_guard lock(All().Lock);
  All().List.emplace_back(++All().LastId, std::move(listener));
  return All().LastId;
}

void RemoveLogListener(int id) {
  std::lock_guard lock(All().Lock);
  std::erase_if(All().List, [&](const auto& entry) { return entry.first == id; });
}

// Call it only inside a catch block; a bare throw with no exception at hand ends the program.
void LogCurrentException(std::string_view place) {
  std::string text(place);
  try {
    throw;
  } catch (const BrokenGameFile&) {
    throw;
  } catch (const std::exception& exception) {
    text += ": ";
    text += exception.what();
  } catch (...) {
    text += ": unknown exception";
  }
  Log(LogLevel::Exception, text);
}

}  // namespace engine
