/*
 * Reads whole files and replaces them in one step. Both public WriteWhole overloads end in the
 * private one, which finds the real place, fills a neighbour called .new through OutputFile and
 * renames it over the old file. SetAside resolves links the same way, so the damaged file itself
 * moves and the link stays.
 */
#include "engine/base/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <fstream>

#include "engine/base/log.h"

namespace engine {
namespace {

template <class Content>
std::optional<Content> ReadAll(const std::filesystem::path& path) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(path, error)) return std::nullopt;
  // Opened at its end, so that tellg gives the size. An empty file then reads zero bytes and
  // counts as read, with empty content.
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (!file) return std::nullopt;
  Content content(static_cast<std::size_t>(file.tellg()), 0);
  file.seekg(0);
  file.read(reinterpret_cast<char*>(content.data()), static_cast<std::streamsize>(content.size()));
  if (!file) return std::nullopt;
  return content;
}

// A file that closes itself and names what went wrong.
class OutputFile {
 public:
  explicit OutputFile(const std::filesystem::path& path)
      : _descriptor(open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644)) {}
  ~OutputFile() {
    if (_descriptor >= 0) close(_descriptor);
  }
  bool Write(const char* data, std::size_t size) {
    if (_descriptor < 0) return false;
    // One write may take only part of the data: of 10 bytes it may take 4, and the next turn
    // starts at the fifth. An interrupted call is repeated.
    while (size > 0) {
      const ssize_t written = write(_descriptor, data, size);
      if (written < 0 && errno == EINTR) continue;
      if (written <= 0) return false;
      data += written;
      size -= static_cast<std::size_t>(written);
    }
    return fsync(_descriptor) == 0;
  }

 private:
  int _descriptor;
};

bool WriteWhole(const std::filesystem::path& name, const char* data, std::size_t size) {
  const std::filesystem::path path = PlaceOf(name);
  std::error_code error;
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), error);
  std::filesystem::path fresh = path;
  fresh += ".new";
  // The OutputFile is a temporary: its descriptor is closed by the end of this line, before the
  // rename. Write returns true only after the flush, so the rename waits for the content to be on
  // its way to the disk.
  const bool isWritten = OutputFile(fresh).Write(data, size);
  if (isWritten && std::rename(fresh.c_str(), path.c_str()) == 0) return true;
  LogError("Can't write " + path.string() + ": " + std::strerror(errno));
  std::filesystem::remove(fresh, error);
  return false;
}

}  // namespace

std::optional<std::string> ReadText(const std::filesystem::path& path) {
  return ReadAll<std::string>(path);
}
std::optional<Bytes> ReadBytes(const std::filesystem::path& path) { return ReadAll<Bytes>(path); }

std::filesystem::path PlaceOf(const std::filesystem::path& path) {
  constexpr int LongestChain = 40;  // the system follows no more either
  std::filesystem::path place = path;
  std::error_code error;
  for (int links = 0; links <= LongestChain; ++links) {
    const std::filesystem::path next = std::filesystem::read_symlink(place, error);
    if (error) return place;
    // A relative link counts from its own folder: saves/a leading to ../b gives saves/../b. An
    // absolute one replaces the whole path.
    place = place.parent_path() / next;
  }
  return path;
}

bool WriteWhole(const std::filesystem::path& path, std::string_view content) {
  return WriteWhole(path, content.data(), content.size());
}
bool WriteWhole(const std::filesystem::path& path, const Bytes& content) {
  return WriteWhole(path, reinterpret_cast<const char*>(content.data()), content.size());
}

std::optional<std::filesystem::path> SetAside(const std::filesystem::path& name) {
  const std::filesystem::path path = PlaceOf(name);
  std::error_code error;
  for (int number = 1; number < 1000; ++number) {
    std::filesystem::path aside = path;
    aside += number == 1 ? ".damaged" : ".damaged-" + std::to_string(number);
    // A rename would replace an older set-aside file without a word, so the first free number is
    // taken.
    if (std::filesystem::exists(aside, error)) continue;
    std::filesystem::rename(path, aside, error);
    if (error) break;
    HasFoundDamage = true;
    LogWarning("Set aside " + path.string() + " as " + aside.filename().string());
    return aside;
  }
  return std::nullopt;
}

}  // namespace engine
