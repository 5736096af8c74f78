#pragma once
#include <sys/resource.h>

#include <csignal>
#include <cstdint>

namespace engine {

// For tests: no file can grow beyond this many bytes.
class FullDisk {
 public:
  explicit FullDisk(std::uintmax_t bytes) {
    getrlimit(RLIMIT_FSIZE, &_before);
    const rlimit full{bytes, _before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_before); }

 private:
  decltype(std::signal(SIGXFSZ, SIG_IGN)) _ignored = std::signal(SIGXFSZ, SIG_IGN);
  rlimit _before{};
};

}  // namespace engine
