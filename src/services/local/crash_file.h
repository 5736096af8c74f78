#pragma once
#include <cstdint>
#include <filesystem>

namespace services {

// Writes a file with the last lines of the log when the program dies: "crash.txt" in the player's
// folder. It is for whoever wants to tell the developers; nobody sends it.
class CrashFile {
 public:
  // For the whole run, from now on.
  static void Watch(const std::filesystem::path& folder);
  // Seconds since the program last died; -1 when it never did.
  static std::int64_t SecondsFromLastCrash();
};

}  // namespace services
