#pragma once
#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "daily_challenge/content/daily_challenge_cache_manager.h"

namespace daily_challenge {

// Reads out of the packs in the cache, by the months' keys. What is not there, or can't be read, is
// nothing.
class DailyChallengeQpkResourceManager {
 public:
  explicit DailyChallengeQpkResourceManager(const DailyChallengeCacheManager& cache)
      : _cache(cache) {}

  std::optional<engine::Bytes> GetResourceBytes(const std::string& fileName,
                                                std::uint32_t assetHash) const {
    if (!_cache.IsFileExists(fileName)) return std::nullopt;
    core::QPKPackageParser package;
    if (!package.Initialize(*_cache.GetFilePath(fileName))) return std::nullopt;
    return package.ResourceBytes(assetHash);
  }
  std::optional<engine::Bytes> GetResourceBytes(const std::string& fileName,
                                                std::string_view assetName) const {
    return GetResourceBytes(fileName, core::HashValue::Hash(assetName));
  }
  std::string GetResourceString(const std::string& fileName, std::string_view assetName) const {
    const auto bytes = GetResourceBytes(fileName, assetName);
    return bytes ? std::string(bytes->begin(), bytes->end()) : "";
  }

 private:
  const DailyChallengeCacheManager& _cache;
};

}  // namespace daily_challenge
