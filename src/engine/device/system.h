#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Facts about the machine and the few things that the game asks of the desktop.
namespace system_info {

std::string Model();       // "Linux" and the machine's product name where it is known
std::string AppVersion();  // "1.0"
int TotalMemoryMegabytes();
int AvailableMemoryMegabytes();
std::int64_t FreeDiskBytes(const std::filesystem::path& folder);  // -1 when it can't be told
std::vector<std::string> PreferredLanguages();  // "de-DE", "en", the most wanted first; never empty

}  // namespace system_info

// Opens an address (http, https or mailto) with the desktop's own program; never through a shell.
// False for any other address.
bool OpenAddress(const std::string& url);

}  // namespace engine
