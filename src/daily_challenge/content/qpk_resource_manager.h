#pragma once
#include <map>

#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "daily_challenge/content/daily_challenge_cache_manager.h"

namespace daily_challenge {

// Reads out of the packs in the cache, and keeps each open, for whoever reads much of the same one.
// A newer pack of the month is seen once the old one was released.
class QPKResourceManager {
 public:
  explicit QPKResourceManager(const DailyChallengeCacheManager& cache) : _cache(cache) {}

  // A pack that can't be opened is an exception; a resource that it lacks is nothing.
  std::optional<engine::Bytes> GetResourceBytes(const std::string& fileName,
                                                std::uint32_t assetHash);
  std::optional<engine::Bytes> GetResourceBytes(const std::string& fileName,
                                                std::string_view assetName) {
    return GetResourceBytes(fileName, core::HashValue::Hash(assetName));
  }
  std::string GetResourceString(const std::string& fileName, std::string_view assetName) {
    const auto bytes = GetResourceBytes(fileName, assetName);
    return bytes ? engine::ToText(*bytes) : "";
  }
  void ReleaseResource(const std::string& fileName) { _packages.erase(fileName); }

 private:
  const DailyChallengeCacheManager& _cache;
  std::map<std::string, core::QPKPackageParser> _packages;  // by the names of their files
};

}  // namespace daily_challenge
