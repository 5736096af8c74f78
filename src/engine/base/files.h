#pragma once
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::vector<std::uint8_t>;
inline std::string ToText(const Bytes& bytes) { return {bytes.begin(), bytes.end()}; }
inline Bytes ToBytes(std::string_view text) { return {text.begin(), text.end()}; }

// The whole file; nothing when it can't be read.
std::optional<std::string> ReadText(const std::filesystem::path& path);
std::optional<Bytes> ReadBytes(const std::filesystem::path& path);

// The place of a file: where a link of this name leads, also when nothing lies there yet. A link
// that leads back to itself has no place but its own.
std::filesystem::path PlaceOf(const std::filesystem::path& path);

// Writes the whole file under another name, flushes it, then renames it: a crash leaves the old
// file or the new one, never half of one. Links stay, and what they lead to is written. Makes
// missing folders. False, and a line in the log, on failure.
bool WriteWhole(const std::filesystem::path& path, std::string_view content);
bool WriteWhole(const std::filesystem::path& path, const Bytes& content);

// Something that was kept for the player is damaged, and was set aside or restored: he is told
// once. Any thread may say so.
inline std::atomic<bool> HasFoundDamage = false;

// Moves a damaged file aside as "name.damaged", "name.damaged-2" and so on, so that a new one can
// take its place, also behind a link. Returns where it went; nothing when it could not be moved.
std::optional<std::filesystem::path> SetAside(const std::filesystem::path& path);

}  // namespace engine
