#include "engine/device/only_copy.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <csignal>
#include <thread>

#include "engine/base/files.h"
#include "engine/device/wake_up.h"

namespace engine {
namespace {

std::atomic<bool> isCalled = false;
std::filesystem::path errandFile;

// The program may be resting: a thread of its own waits for the signal, and wakes it.
void ListenForCalls() {
  sigset_t calls;
  sigemptyset(&calls);
  sigaddset(&calls, SIGUSR1);
  pthread_sigmask(SIG_BLOCK, &calls, nullptr);
  std::thread([calls] {
    for (int signal; sigwait(&calls, &signal) == 0;) {
      isCalled = true;
      WakeUp();
    }
  }).detach();
}

}  // namespace

bool IsOnlyCopy(const std::filesystem::path& folder, const std::string& errand) {
  ListenForCalls();
  errandFile = folder / "errand";
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  const int file = open((folder / "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (file < 0) return true;  // where nothing can be written, nothing is lost

  // It stays open, and so the lock stays until the program ends.
  struct flock lock {};
  lock.l_type = F_WRLCK;
  if (fcntl(file, F_SETLK, &lock) == 0 || (errno != EACCES && errno != EAGAIN)) {
    std::filesystem::remove(errandFile, ignored);  // of those who called the one before
    return true;
  }
  if (!errand.empty()) WriteWhole(errandFile, errand);
  if (fcntl(file, F_GETLK, &lock) == 0 && lock.l_type != F_UNLCK && lock.l_pid > 0)
    kill(lock.l_pid, SIGUSR1);
  close(file);
  return false;
}

std::optional<std::string> TakeErrand() {
  if (!isCalled.exchange(false)) return std::nullopt;
  const std::string errand = ReadText(errandFile).value_or("");
  std::error_code ignored;
  std::filesystem::remove(errandFile, ignored);
  return errand;
}

}  // namespace engine
