#pragma once
#include <map>
#include <optional>
#include <set>

#include "core/content/pack_folder.h"
#include "core/storage/data_provider.h"
#include "daily_challenge/content/daily_challenge_content.h"

namespace daily_challenge {

// Keeps the downloaded packs of levels, a file for each month, and what the catalogue said of them.
// A newer pack of a month that may be played right now lies beside it until the next
// ApplyPackagesUpdate.
class DailyChallengeCacheManager {
 public:
  // A newer pack that waits. Paths are names of files in the cache's folder.
  struct PackToUpdate {
    std::string OriginalPackPath = {};
    std::string CurrentPackPath = {};
    std::string UpdatedAt = {};
    std::string DcPath = {};
    std::string AwardAssetResId = {}, AwardAssetResId2D = {};
    std::string AwardHighResAssetId = {}, AwardHighResAssetId2D = {};

    using Described =
        engine::Fields<&PackToUpdate::OriginalPackPath, &PackToUpdate::CurrentPackPath,
                       &PackToUpdate::UpdatedAt, &PackToUpdate::DcPath,
                       &PackToUpdate::AwardAssetResId, &PackToUpdate::AwardAssetResId2D,
                       &PackToUpdate::AwardHighResAssetId, &PackToUpdate::AwardHighResAssetId2D>;
  };
  // By the months' keys.
  struct CacheManagerData {
    std::map<std::string, DailyChallengeContent> DailyChallengeContents;
    std::map<std::string, PackToUpdate> PacksToUpdates;

    using Described = engine::Fields<&CacheManagerData::DailyChallengeContents,
                                     &CacheManagerData::PacksToUpdates>;
  };

  explicit DailyChallengeCacheManager(core::IDataProvider& provider);
  const CacheManagerData& Data() const { return _data; }

  const core::PackFolder& Files() const { return _files; }
  // A file in the cache's folder; nothing for a name that leads out of it.
  std::optional<std::filesystem::path> GetFilePath(const std::string& fileName) const {
    return _files.PathOf(fileName);
  }
  bool IsFileExists(const std::string& fileName) const { return _files.Has(fileName); }

  // False when it could not be written; then all is as before.
  bool SaveToCache(const DailyChallengeContent& month, const engine::Bytes& pack);
  bool AddToUpdate(const DailyChallengeContent& month, const engine::Bytes& pack);
  void ApplyPackagesUpdate();

  bool IsPackExist(const std::string& monthKey) const {
    return IsPackContentExist(monthKey) && IsFileExists(monthKey);
  }
  bool IsPackContentExist(const std::string& monthKey) const {
    return _data.DailyChallengeContents.contains(monthKey);
  }
  // Which pack of the month is there.
  std::optional<std::string> GetVersion(const std::string& monthKey) const;

  void RemoveUnusedCache(const std::set<std::string>& usedMonths);
  static void RemoveAllCache(core::IDataProvider& provider) {
    DailyChallengeCacheManager(provider).RemoveUnusedCache({});
  }

 private:
  bool Write(const std::string& fileName, const engine::Bytes& pack) const;
  void DeleteFile(const std::string& fileName) const;
  void Store();

  core::IDataProvider& _provider;
  const core::PackFolder _files;
  CacheManagerData _data;
};

}  // namespace daily_challenge
