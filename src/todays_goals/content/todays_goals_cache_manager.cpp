#include "todays_goals/content/todays_goals_cache_manager.h"

#include "engine/device/folders.h"

namespace todays_goals {
namespace {

std::string FileName(const std::string& path) { return path.substr(path.starts_with('/') ? 1 : 0); }

}  // namespace

TodaysGoalsCacheManager::TodaysGoalsCacheManager(core::IDataProvider& provider)
    : _provider(provider),
      _files(engine::Folders::Get().Persistent / "Orvane/com.orvane.todaysgoals"),
      _data(provider.GetValue<CacheManagerData>(Key)) {}

const TodaysGoalsCacheManager::PackVersion* TodaysGoalsCacheManager::Find(PackId pack) const {
  if (!pack) return &_data.BalancePackageVersion;
  const auto found = _data.ContentPackagesVersions.find(*pack);
  return found == _data.ContentPackagesVersions.end() ? nullptr : &found->second;
}

bool TodaysGoalsCacheManager::IsPackageExist(PackId pack) const {
  const PackVersion* version = Find(pack);
  return version && _files.Has(FileName(version->Key));
}

bool TodaysGoalsCacheManager::IsWanted(PackId pack, const PackVersion& version) const {
  if (!IsPackageExist(pack)) return true;
  return *Find(pack) != version && !(pack && _data.ContentPackagesToUpdates.contains(*pack));
}

bool TodaysGoalsCacheManager::Save(PackId pack, const PackVersion& version,
                                   const engine::Bytes& content) {
  const std::string name = FileName(version.Key);
  if (!IsPackageExist(pack)) {
    if (!_files.Save(name, content)) return false;
    (pack ? _data.ContentPackagesVersions[*pack] : _data.BalancePackageVersion) = version;
  } else {
    const std::string staged = core::PackFolder::Staged(name, version.Value);
    if (!_files.Save(staged, content)) return false;
    (pack ? _data.ContentPackagesToUpdates[*pack] : _data.BalancePackageToUpdate) = {
        Find(pack)->Key, version.Key, staged, version.Value};
  }
  Store();
  return true;
}

void TodaysGoalsCacheManager::ApplyUpdates() {
  Apply(_data.BalancePackageToUpdate, _data.BalancePackageVersion);
  _data.BalancePackageToUpdate = {};
  for (const auto& [sequence, update] : _data.ContentPackagesToUpdates)
    Apply(update, _data.ContentPackagesVersions[sequence]);
  _data.ContentPackagesToUpdates.clear();
  Store();
}

void TodaysGoalsCacheManager::Apply(const PackToUpdate& update, PackVersion& version) const {
  const std::string name = FileName(update.NewPackPath), old = FileName(update.OldPackPath);
  if (!_files.Has(update.NewPackPathWithVersion) ||
      !_files.Replace(name, update.NewPackPathWithVersion))
    return;
  if (old != name) _files.Remove(old);
  version = {update.NewPackPath, update.NewPackVersion};
}

void TodaysGoalsCacheManager::DeletePackage(int sequence) {
  const PackVersion* version = Find(sequence);
  if (!version || !_files.Remove(FileName(version->Key))) return;
  _data.ContentPackagesVersions.erase(sequence);
  Store();
}

std::string TodaysGoalsCacheManager::GetResourceString(PackId pack,
                                                       const std::string& assetName) const {
  const PackVersion* version = Find(pack);
  const auto bytes = version ? _files.Read(FileName(version->Key), assetName) : std::nullopt;
  return bytes ? engine::ToText(*bytes) : "";
}

void TodaysGoalsCacheManager::RemoveCachedData(core::IDataProvider& provider) {
  provider.Delete("TodaysGoalsResourceManager.Data");
  TodaysGoalsCacheManager cache(provider);
  CacheManagerData& data = cache._data;
  data.ContentPackagesVersions[-1] = data.BalancePackageVersion;
  data.ContentPackagesToUpdates[-1] = data.BalancePackageToUpdate;
  for (const auto& [sequence, version] : data.ContentPackagesVersions)
    cache._files.Remove(FileName(version.Key));
  for (const auto& [sequence, update] : data.ContentPackagesToUpdates)
    cache._files.Remove(update.NewPackPathWithVersion);
  data = {};
  cache.Store();
}

}  // namespace todays_goals
