/*
 * Compares version numbers, adds up checksums, passes on whether there is a network and fails on
 * purpose for tests. A comparison walks both versions side by side: TakePart cuts off the next
 * part and PartNumber makes a number of it, until two parts differ or both versions have run out.
 */
#include "core/util/application_utils.h"

#include <unicode/unistr.h>

#include <chrono>
#include <cstdlib>
#include <limits>
#include <numeric>
#include <optional>
#include <stdexcept>
#include <thread>

#include "core/util/text_extensions.h"
#include "engine/base/log.h"
#include "engine/device/http_client.h"

namespace core {
namespace {

// Takes the text up to the next point; "0" when there is nothing left.
std::string_view TakePart(std::optional<std::string_view>& version) {
  if (!version) return "0";
  const std::string_view part = version->substr(0, version->find('.'));
  // The last part has no point behind it, so it is as long as the rest. After "5." an empty part
  // is still to come, which is why the end is an empty optional and not an empty text.
  if (part.size() == version->size())
    version.reset();
  else
    version->remove_prefix(part.size() + 1);
  return part;
}

// Below every number when it is none of 32 bits.
std::int64_t PartNumber(std::string_view part) {
  const std::int64_t number = ParseInteger(part).value_or(std::numeric_limits<std::int64_t>::min());
  const bool fits = static_cast<std::int32_t>(number) == number;
  return fits ? number : std::numeric_limits<std::int64_t>::min();
}

}  // namespace

bool ApplicationUtils::IsInternetConnection() { return engine::IsNetworkReachable(); }

int ApplicationUtils::CompareVersions(std::string_view first, std::string_view second) {
  // Only the first empty gives 1 - 0 = 1, both empty give 0.
  if (first.empty() || second.empty()) return int{first.empty()} - int{second.empty()};
  std::optional<std::string_view> firstRest = first, secondRest = second;
  while (firstRest || secondRest) {
    const std::int64_t a = PartNumber(TakePart(firstRest)), b = PartNumber(TakePart(secondRest));
    // Parts count as numbers and not as text: "5.9" against "5.10" compares 9 with 10 and gives 1.
    if (a != b) return a < b ? 1 : -1;
    if (a == std::numeric_limits<std::int64_t>::min()) return 0;  // nothing to compare from here on
  }
  return 0;
}

int ApplicationUtils::CalculateChecksum(const engine::Bytes& bytes) {
  // The unsigned sum may wrap round without harm to the result, since 256 divides the range it
  // wraps at.
  return std::accumulate(bytes.begin(), bytes.end(), 0u) % 256;
}

int ApplicationUtils::CalculateChecksum(std::string_view text) {
  const auto wide = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
  unsigned sum = 0;
  for (int at = 0; at < wide.length(); at = wide.moveIndex32(at, 1)) {
    // No code point is above 0x10FFFF, so three bytes are enough: U+1F600 adds 0x00 + 0xF6 + 0x01
    // = 247.
    const auto character = static_cast<unsigned>(wide.char32At(at));
    sum += (character & 255) + (character >> 8 & 255) + (character >> 16);
  }
  return static_cast<int>(sum % 256);
}

void ApplicationUtils::TestNonfatal() { throw std::runtime_error("TestNonfatal"); }

void ApplicationUtils::TestAnr() { std::this_thread::sleep_for(std::chrono::seconds(7)); }

void ApplicationUtils::TestCrash() {
  engine::LogError("This is a test crash, ignore.");
  std::abort();
}

}  // namespace core
