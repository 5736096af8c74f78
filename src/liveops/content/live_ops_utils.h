#pragma once
#include <optional>
#include <string>

namespace liveops {

struct LiveOpsUtils {
  // Of two versions of a package, "2026-12-22T07:00:00Z": 1 when the second is the newer one, 0
  // when they are equal, else -1. An empty one is older than all. Nothing when one of them is no
  // version.
  static std::optional<int> TimeVersionCompare(const std::string& versionOld,
                                               const std::string& versionNew);
  static bool IsVersion(const std::string& text);
};

}  // namespace liveops
