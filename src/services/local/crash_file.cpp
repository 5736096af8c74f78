/*
 * Keeps the last lines of the log in a fixed ring and writes them out with the signal's name and
 * the call stack when a fatal signal arrives. Watch has to run first, since it sets the path and
 * adds the listener that fills the ring. The file's modification time later tells when the program
 * died.
 */
#include "services/local/crash_file.h"

#include <execinfo.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstring>

#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace services {
namespace {

// The lines lie ready where they can be written without any memory being asked for.
constexpr std::size_t LineCount = 40, LineLength = 240;
char lines[LineCount][LineLength];
std::atomic<std::size_t> nextLine = 0;
char path[4096];

void Keep(engine::LogLevel, std::string_view text) {
  // The counter only grows and the remainder picks the slot, so entry 40 overwrites slot 0.
  char* line = lines[nextLine++ % LineCount];
  // Leaves room for the line break and the terminator: at most 238 characters are kept.
  const std::size_t length = std::min(text.size(), LineLength - 2);
  std::memcpy(line, text.data(), length);
  line[length] = '\n';
  line[length + 1] = '\0';
}

void Write(int file, const char* text) {
  if (write(file, text, std::strlen(text)) < 0) return;  // then there is nothing to be done
}

extern "C" void OnDeath(int signal) {
  const int file = open(path, O_WRONLY | O_CREAT | O_TRUNC, 0600);
  if (file >= 0) {
    const std::size_t next = nextLine;
    // Starts at the oldest line still held: after 101 entries i runs from 61 to 100.
    for (std::size_t i = next > LineCount ? next - LineCount : 0; i < next; ++i)
      Write(file, lines[i % LineCount]);
    // The short name, "ABRT" for SIGABRT, or null for a signal it does not know.
    const char* name = sigabbrev_np(signal);
    Write(file, name ? name : "unknown signal");
    Write(file, "\n");
    void* calls[64];
    backtrace_symbols_fd(calls, backtrace(calls, 64), file);
    close(file);
  }
  // With the default action back, the program still ends by the same signal.
  std::signal(signal, SIG_DFL);
  std::raise(signal);
}

}  // namespace

void CrashFile::Watch(const std::filesystem::path& folder) {
  // Initialised once, so watching another folder later does not add the listener twice.
  static const int listener = engine::AddLogListener(Keep);
  static_cast<void>(listener);
  const std::string file = (folder / "crash.txt").string();
  if (file.size() >= sizeof path) return;
  std::memcpy(path, file.c_str(), file.size() + 1);
  void* call;
  backtrace(&call, 1);  // loads what it needs now, since it can't be loaded later
  for (const int signal : {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL}) std::signal(signal, OnDeath);
}

std::int64_t CrashFile::SecondsFromLastCrash() {
  struct stat file {};
  // The path is empty until Watch has accepted a folder.
  if (!*path || stat(path, &file) != 0) return -1;
  const auto diedAt = engine::DateTime::FromUnix(file.st_mtime);
  return static_cast<std::int64_t>(engine::Clock::Get().UtcNow().SecondsSince(diedAt));
}

}  // namespace services
