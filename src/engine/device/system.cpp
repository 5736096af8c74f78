/*
 * Answers questions about the machine and the desktop, and passes addresses on to the desktop. The
 * answers come from system files, system calls, environment variables and, for the dark look,
 * another program's output. They are looked up anew at each call, and what can't be found out
 * gives a fallback instead of an error. The only state is the screen saver's, which SDL keeps.
 */
#include "engine/device/system.h"

#include <SDL_video.h>
#include <fcntl.h>
#include <sys/stat.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <string_view>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/address.h"
#include "engine/device/program.h"

namespace engine {
namespace system_info {
namespace {

constexpr std::string_view Version = "1.0";

// A line of /proc/meminfo: "MemTotal:       16301080 kB".
int MemoryMegabytes(std::string_view wanted) {
  // If the file can't be opened, the loop never runs and the answer is 0.
  std::ifstream file("/proc/meminfo");
  std::string name, unit;
  // Reading the rest of the line skips the unit, which some lines lack. 16301080 kB become 15919
  // megabytes, rounded down.
  for (std::int64_t kilobytes = 0; file >> name >> kilobytes; std::getline(file, unit))
    if (name == wanted) return static_cast<int>(kilobytes / 1024);
  return 0;
}

std::string Variable(const char* name) {
  // An unset variable gives null, from which no string may be made; here it is the same as an
  // empty one.
  const char* value = std::getenv(name);
  return value ? value : "";
}

// "de_DE.UTF-8" -> "de-DE", "C.UTF-8" -> "en"; empty for what is no language at all.
std::string LanguageOf(std::string_view locale) {
  // Cuts off the encoding and the variant: "de_DE@euro" becomes "de_DE". Without either, the whole
  // text stays.
  std::string language(locale.substr(0, locale.find_first_of(".@")));
  if (language == "C" || language == "POSIX") return "en";
  std::ranges::replace(language, '_', '-');
  const bool isName = std::ranges::all_of(language, [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-';
  });
  return isName ? language : "";
}

}  // namespace

std::string Model() {
  std::string product;
  // Where there is no such file the name stays empty, and "Linux" stands alone.
  std::getline(std::ifstream("/sys/class/dmi/id/product_name"), product);
  return product.empty() ? "Linux" : "Linux " + product;
}

std::string AppVersion() { return std::string(Version); }
int TotalMemoryMegabytes() { return MemoryMegabytes("MemTotal:"); }
int AvailableMemoryMegabytes() { return MemoryMegabytes("MemAvailable:"); }

std::int64_t FreeDiskBytes(const std::filesystem::path& folder) {
  std::error_code error;
  std::filesystem::path existing = std::filesystem::absolute(folder, error);
  // The space can only be asked for a path that exists, so this climbs to the nearest one: for
  // /a/b/c with only /a there, it is /a. At the root it stops.
  while (!std::filesystem::exists(existing, error) && existing.has_relative_path())
    existing = existing.parent_path();
  // Sets the error anew, so what went wrong on the way up does not count.
  const auto space = std::filesystem::space(existing, error);
  return error ? -1 : static_cast<std::int64_t>(space.available);
}

DateTime CreationTime(const std::filesystem::path& path) {
  struct statx times {};
  // The call can succeed on a file system that keeps no creation time; only the mask tells whether
  // the field was filled. Otherwise the present time is the answer.
  const bool isKnown = statx(AT_FDCWD, path.c_str(), 0, STATX_BTIME, &times) == 0 &&
                       (times.stx_mask & STATX_BTIME) != 0;
  return isKnown ? DateTime::FromUnix(times.stx_btime.tv_sec) : Clock::Get().UtcNow();
}

std::vector<std::string> PreferredLanguages() {
  std::string locale;
  // The first that is not empty wins, in the order in which the system itself ranks them.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (locale.empty()) locale = Variable(variable);
  // Whoever asks for the plain "C" wants no translation, whatever else the desktop has set.
  if (locale == "C" || locale == "POSIX") return {"en"};

  std::vector<std::string> languages;
  // LANGUAGE is a list by preference, and the locale comes last: "de:en" and "fr_FR.UTF-8" give
  // de, en, fr-FR.
  const std::string wanted = Variable("LANGUAGE") + ":" + locale;
  for (std::size_t start = 0, end = 0; end != wanted.npos; start = end + 1) {
    // The last piece has no colon behind it; the end is then npos, which takes the rest and ends
    // the loop.
    end = wanted.find(':', start);
    const std::string language = LanguageOf(std::string_view(wanted).substr(start, end - start));
    // An unset LANGUAGE leaves an empty piece in front, which is dropped here, as are repeated
    // languages.
    if (!language.empty() && std::ranges::find(languages, language) == languages.end())
      languages.push_back(language);
  }
  return languages.empty() ? std::vector<std::string>{"en"} : languages;
}

std::optional<bool> IsDesktopDark() {
  // Without a session there is nobody to be asked, and none must be started for it.
  if (Variable("DBUS_SESSION_BUS_ADDRESS").empty()) return std::nullopt;
  // This waits for the other program, so a desktop that does not answer can hold up the caller for
  // about two seconds.
  const auto answer = OutputOf(
      "gdbus", {"call", "--session", "--timeout=2", "--dest=org.freedesktop.portal.Desktop",
                "--object-path=/org/freedesktop/portal/desktop",
                "--method=org.freedesktop.portal.Settings.Read", "org.freedesktop.appearance",
                "color-scheme"});
  // "(<<uint32 1>>,)": 1 is dark, 2 light, 0 the desktop's usual look.
  constexpr std::string_view Number = "uint32 ";
  const auto start = answer ? answer->find(Number) : std::string::npos;
  if (start == std::string::npos) return std::nullopt;
  // The bracket is compared too, so that a number which merely begins with 1 is not taken for
  // dark. Both 0 and 2 give false, not nothing.
  return answer->substr(start + Number.size(), 2) == "1>";
}

}  // namespace system_info

void KeepScreenOn(bool isKept) {
  if (isKept)
    SDL_DisableScreenSaver();
  else
    SDL_EnableScreenSaver();
}

// Bytes are compared as unsigned, so letters outside ASCII pass; as negative numbers they would
// count as blanks.
bool OpenAddress(const std::string& url) {
  const std::string scheme = SchemeOf(url);
  const bool isAllowed = scheme == "https" || scheme == "mailto";
  // Blanks and control characters are written as %20 and the like in a whole address.
  const bool isWhole =
      std::ranges::none_of(url, [](unsigned char c) { return c <= ' ' || c == 127; });
  if (!isAllowed || !isWhole) {
    LogWarning("Not opened, since it is no web or mail address: " + url);
    return false;
  }
  // True means that xdg-open was started, not that it found anything to open the address with.
  return StartProgram("xdg-open", {url});
}

}  // namespace engine
