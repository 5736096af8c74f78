#pragma once
#include <map>
#include <optional>

#include "core/content/pack_folder.h"
#include "core/storage/data_provider.h"
#include "engine/base/event.h"

namespace todays_goals {

// A pack of secret levels by its number, or, without one, that with the goals.
using PackId = std::optional<int>;

// Keeps the downloaded packs, and which versions they are. A newer one of a pack that is here
// already waits beside it until ApplyUpdates: nothing changes while a day lasts.
class TodaysGoalsCacheManager {
 public:
  // Paths are as the service gives them.
  struct PackVersion {
    std::string Key;    // the path
    std::string Value;  // the version
    bool operator==(const PackVersion&) const = default;
    using Described = engine::Fields<&PackVersion::Key, &PackVersion::Value>;
  };
  struct PackToUpdate {
    std::string OldPackPath, NewPackPath, NewPackPathWithVersion, NewPackVersion;
    using Described =
        engine::Fields<&PackToUpdate::OldPackPath, &PackToUpdate::NewPackPath,
                       &PackToUpdate::NewPackPathWithVersion, &PackToUpdate::NewPackVersion>;
  };
  struct CacheManagerData {
    PackVersion BalancePackageVersion;
    PackToUpdate BalancePackageToUpdate;
    std::map<int, PackVersion> ContentPackagesVersions;
    std::map<int, PackToUpdate> ContentPackagesToUpdates;
    using Described = engine::Fields<
        &CacheManagerData::BalancePackageVersion, &CacheManagerData::BalancePackageToUpdate,
        &CacheManagerData::ContentPackagesVersions, &CacheManagerData::ContentPackagesToUpdates>;
  };

  engine::Event<int> LevelPackageSaved;  // this pack of levels is here, or a newer one in its place
  engine::Event<const CacheManagerData&> CacheManagerDataChanged;

  explicit TodaysGoalsCacheManager(core::IDataProvider& provider);
  const CacheManagerData& Data() const { return _data; }

  bool IsPackageExist(PackId pack) const;
  // Whether this version is yet to be downloaded.
  bool IsWanted(PackId pack, const PackVersion& version) const;
  // False when it could not be written; then all is as before.
  bool Save(PackId pack, const PackVersion& version, const engine::Bytes& content);
  void ApplyUpdates();
  void DeletePackage(PackId pack);

  // Where the file of a path lies; empty for a path that leads out of the folder.
  std::filesystem::path GetFilePath(const std::string& path) const;
  std::filesystem::path GetFilePath(PackId pack) const;
  // Out of the pack in that file; nothing, or an empty text, when it is not there.
  static std::optional<engine::Bytes> GetResourceBytes(const std::filesystem::path& file,
                                                       const std::string& assetName);
  static std::string GetResourceString(const std::filesystem::path& file,
                                       const std::string& assetName);

  // Everything that was downloaded.
  static void RemoveCachedData(core::IDataProvider& provider);

 private:
  const PackVersion* Find(PackId pack) const;
  bool Apply(const PackToUpdate& update, PackVersion& version) const;
  void SaveData();

  static constexpr const char* Key = "TodaysGoalsCacheManager.Data";
  core::IDataProvider& _provider;
  const core::PackFolder _files;
  CacheManagerData _data;
};

}  // namespace todays_goals
