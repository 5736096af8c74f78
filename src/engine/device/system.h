#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/date_time.h"

namespace engine {

// Facts about the machine.
namespace system_info {

std::string Model();       // "Linux" and the machine's product name where it is known
std::string AppVersion();  // "1.0"
int TotalMemoryMegabytes();
int AvailableMemoryMegabytes();
// What the player may still fill, also for a folder that is yet to be made; -1 when it can't be
// told.
std::int64_t FreeDiskBytes(const std::filesystem::path& folder);
// Whether a disk that refuses to write has no room left.
inline bool IsDiskFull(const std::filesystem::path& folder) {
  const std::int64_t free = FreeDiskBytes(folder);
  return free >= 0 && free < 1 << 20;
}
// When a file or folder was made; now, where that can't be told.
DateTime CreationTime(const std::filesystem::path& path);
std::vector<std::string> PreferredLanguages();  // "de-DE", "en", the most wanted first; never empty
// Whether the desktop's own windows are dark; nothing where it does not say. It takes its time: ask
// on a thread of your own.
std::optional<bool> IsDesktopDark();

}  // namespace system_info

// Whether the screen stays on while nobody touches anything; otherwise it goes dark when the
// desktop wants.
void KeepScreenOn(bool isKept);

// Opens an address (https or mailto) with the desktop's own program; never through a shell.
// False for any other address, and where the desktop has no such program.
bool OpenAddress(const std::string& url);

}  // namespace engine
