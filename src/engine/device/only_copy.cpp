#include "engine/device/only_copy.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>

namespace engine {
namespace {

volatile std::sig_atomic_t isCalled = 0;

}  // namespace

bool IsOnlyCopy(const std::filesystem::path& folder) {
  std::signal(SIGUSR1, [](int) { isCalled = 1; });
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  const int file = open((folder / "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (file < 0) return true;  // where nothing can be written, nothing is lost

  // It stays open, and so the lock stays until the program ends.
  struct flock lock {};
  lock.l_type = F_WRLCK;
  if (fcntl(file, F_SETLK, &lock) == 0 || (errno != EACCES && errno != EAGAIN)) return true;
  if (fcntl(file, F_GETLK, &lock) == 0 && lock.l_type != F_UNLCK && lock.l_pid > 0)
    kill(lock.l_pid, SIGUSR1);
  close(file);
  return false;
}

bool WasCalled() {
  if (!isCalled) return false;
  isCalled = 0;
  return true;
}

}  // namespace engine
