/*
 * Checks and orders package versions, which are UTC times in one fixed text form.
 */
#include "liveops/content/live_ops_utils.h"

#include "engine/base/date_time.h"

namespace liveops {

static std::optional<engine::DateTime> ReadVersion(const std::string& text) {
  constexpr std::string_view Format = "yyyy-MM-ddTHH:mm:ssZ";
  // The length is tested first, so text[10] exists; the digits are left to Parse.
  const bool hasForm = text.size() == Format.size() && text[10] == 'T' && text.back() == 'Z';
  return hasForm ? engine::DateTime::Parse(text) : std::nullopt;
}

std::optional<int> LiveOpsUtils::TimeVersionCompare(const std::string& versionOld,
                                                    const std::string& versionNew) {
  // The bools subtract as 0 and 1: an empty old version gives 1, an empty new one -1.
  if (versionOld.empty() || versionNew.empty()) return versionOld.empty() - versionNew.empty();
  const auto older = ReadVersion(versionOld), newer = ReadVersion(versionNew);
  if (!older || !newer) return std::nullopt;
  return (*newer > *older) - (*newer < *older);
}

bool LiveOpsUtils::IsVersion(const std::string& text) { return ReadVersion(text).has_value(); }

}  // namespace liveops
