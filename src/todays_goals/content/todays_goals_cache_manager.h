#pragma once
#include <map>
#include <optional>

#include "core/content/pack_folder.h"
#include "core/storage/data_provider.h"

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

  explicit TodaysGoalsCacheManager(core::IDataProvider& provider);
  const CacheManagerData& Data() const { return _data; }

  bool IsPackageExist(PackId pack) const;
  // Whether this version is yet to be downloaded.
  bool IsWanted(PackId pack, const PackVersion& version) const;
  // False when it could not be written; then all is as before.
  bool Save(PackId pack, const PackVersion& version, const engine::Bytes& content);
  void ApplyUpdates();
  void DeletePackage(int sequence);
  // A text out of a pack; empty when it is not there.
  std::string GetResourceString(PackId pack, const std::string& assetName) const;

  // Everything that was downloaded.
  static void RemoveCachedData(core::IDataProvider& provider);

 private:
  const PackVersion* Find(PackId pack) const;
  void Apply(const PackToUpdate& update, PackVersion& version) const;
  void Store() { _provider.SetValue(Key, _data); }

  static constexpr const char* Key = "TodaysGoalsCacheManager.Data";
  core::IDataProvider& _provider;
  const core::PackFolder _files;
  CacheManagerData _data;
};

}  // namespace todays_goals
