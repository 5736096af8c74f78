#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/content/pack_folder.h"
#include "core/storage/data_provider.h"

namespace liveops {

// Keeps the downloaded packages of events, each a file with a version. What is newer than a package
// in use waits beside it until it is applied.
class CacheManager {
 public:
  // Names of files in the cache's folder: "LevelsPack/17.qpk".
  struct PackToUpdate {
    std::string OriginalPackPath, UpdatedPackPath, PackVersion;

    using Described = engine::Fields<&PackToUpdate::OriginalPackPath,
                                     &PackToUpdate::UpdatedPackPath, &PackToUpdate::PackVersion>;
  };
  struct CacheManagerData {
    std::map<std::string, std::string> Versions;
    std::vector<PackToUpdate> PackToUpdates;

    using Described = engine::Fields<&CacheManagerData::Versions, &CacheManagerData::PackToUpdates>;
  };

  explicit CacheManager(core::IDataProvider& provider);

  const core::PackFolder& Files() const { return _files; }
  // Of the package in use; empty when there is none.
  std::string GetVersion(const std::string& name) const;
  // Of the newest one, which may still wait.
  std::string GetNewestVersion(const std::string& name) const;

  // False when it could not be written; then all is as before.
  bool SaveToCache(const std::string& name, const engine::Bytes& pack, const std::string& version);
  bool AddToUpdate(const std::string& name, const engine::Bytes& pack, const std::string& version);
  // Of all packages, or of these.
  void ApplyUpdates();
  void ApplyUpdates(const std::set<std::string>& names);

  void RemoveFromCache(const std::string& name);
  void RemoveUnusedCache(const std::set<std::string>& used);

 private:
  template <class Test>
  void ApplyWhere(Test test);
  const PackToUpdate* FindUpdate(const std::string& name) const;
  void Store();

  core::IDataProvider& _provider;
  const core::PackFolder _files;
  CacheManagerData _data;
};

}  // namespace liveops
