#pragma once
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
    return _cache.Files().Read(fileName, assetHash);
  }
  std::optional<engine::Bytes> GetResourceBytes(const std::string& fileName,
                                                std::string_view assetName) const {
    return _cache.Files().Read(fileName, assetName);
  }
  std::string GetResourceString(const std::string& fileName, std::string_view assetName) const {
    const auto bytes = GetResourceBytes(fileName, assetName);
    return bytes ? engine::ToText(*bytes) : "";
  }

 private:
  const DailyChallengeCacheManager& _cache;
};

}  // namespace daily_challenge
