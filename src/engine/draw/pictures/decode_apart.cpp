#include "engine/draw/pictures/decode_apart.h"

#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <fstream>

namespace engine {
namespace {

// In the process that opens a stranger's picture: it ends after so long, or when it wants more
// memory.
void LimitYourself() {
  constexpr rlim_t Seconds = 2, MoreBytes = 512 << 20;
  const rlimit time{Seconds, Seconds};
  setrlimit(RLIMIT_CPU, &time);
  alarm(5);  // a lock that another thread held is never released in here
  rlim_t pages = 0;
  std::ifstream("/proc/self/statm") >> pages;
  const rlim_t bytes = pages * rlim_t(sysconf(_SC_PAGESIZE)) + MoreBytes;
  const rlimit memory{bytes, bytes};
  setrlimit(RLIMIT_AS, &memory);
  // Not all libraries expect that. The game itself is well, and reports no crash.
  for (const int death : {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL})
    std::signal(death, [](int) { _exit(1); });
}

}  // namespace

std::optional<Bitmap> DecodeApart(int width, int height,
                                  const std::function<std::optional<Bitmap>()>& decode) {
  Bitmap bitmap(width, height);
  const std::size_t count = bitmap.Pixels.size(), size = (count + 1) * sizeof(Pixel);
  void* const shared =
      mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  if (shared == MAP_FAILED) return std::nullopt;
  const auto pixels = static_cast<Pixel*>(shared);
  std::uint8_t& isMade = pixels[count].A;
  const pid_t process = fork();
  if (process == 0) {
    try {
      LimitYourself();
      std::ranges::copy(decode().value().Pixels, pixels);
      isMade = 1;
    } catch (...) {
    }
    _exit(0);
  }
  while (process > 0 && waitpid(process, nullptr, 0) < 0 && errno == EINTR) {
  }
  std::optional<Bitmap> result;
  if (isMade) {
    std::copy_n(pixels, count, bitmap.Pixels.begin());
    result = std::move(bitmap);
  }
  munmap(shared, size);
  return result;
}

}  // namespace engine
