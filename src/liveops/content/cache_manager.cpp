/*
 * Keeps packs on disk and, through the data provider, a record of their versions and of updates
 * that wait. A new version can be staged beside the pack in use and take its place later, when
 * updates are applied. `_data` is the copy in memory that all methods work on; those that change
 * it do the file work first and then call `Store`.
 */
#include "liveops/content/cache_manager.h"

#include <algorithm>

#include "engine/device/folders.h"

namespace liveops {

// The record is found again by this key; under another one the packs on disk would count as
// unknown.
static constexpr const char* DataKey = "Orvane.ResourceManagers.CacheManager";

CacheManager::CacheManager(core::IDataProvider& provider)
    : _provider(provider),
      _files(engine::Folders::Get().Persistent / "LiveOps"),
      _data(provider.GetValue<CacheManagerData>(DataKey)) {}

void CacheManager::Store() { _provider.SetValue(DataKey, _data); }

std::string CacheManager::GetVersion(const std::string& name) const {
  const auto found = _data.Versions.find(name);
  // Needs both the record and the file, so a pack whose file has gone counts as not cached.
  return found != _data.Versions.end() && _files.Has(name) ? found->second : "";
}

// Points into the list, so the result holds only until the list changes.
const CacheManager::PackToUpdate* CacheManager::FindUpdate(const std::string& name) const {
  const auto found = std::ranges::find(_data.PackToUpdates, name, &PackToUpdate::OriginalPackPath);
  return found == _data.PackToUpdates.end() ? nullptr : &*found;
}

std::string CacheManager::GetNewestVersion(const std::string& name) const {
  const PackToUpdate* update = FindUpdate(name);
  // With version 3 in use and 4 staged this gives 4, but 3 again if the staged file is missing.
  return update && _files.Has(update->UpdatedPackPath) ? update->PackVersion : GetVersion(name);
}

bool CacheManager::SaveToCache(const std::string& name, const engine::Bytes& pack,
                               const std::string& version) {
  // The record changes only after the file is written, so it never names a version that failed to
  // save.
  if (!_files.Save(name, pack)) return false;
  _data.Versions[name] = version;
  Store();
  return true;
}

// Only the newest one waits.
bool CacheManager::AddToUpdate(const std::string& name, const engine::Bytes& pack,
                               const std::string& version) {
  const PackToUpdate update{name, core::PackFolder::Staged(name, version), version};
  // Saved before the earlier update is dropped: if this fails, that one still waits.
  if (!_files.Save(update.UpdatedPackPath, pack)) return false;
  std::erase_if(_data.PackToUpdates, [&](const PackToUpdate& earlier) {
    if (earlier.OriginalPackPath != name) return false;
    // The paths are equal when the same version is staged again. The file is then the one just
    // written and must stay.
    if (earlier.UpdatedPackPath != update.UpdatedPackPath) _files.Remove(earlier.UpdatedPackPath);
    return true;
  });
  _data.PackToUpdates.push_back(update);
  Store();
  return true;
}

template <class Test>
void CacheManager::ApplyWhere(Test test) {
  // Does the work while it decides what to erase. An update that is not wanted now, or whose file
  // could not be moved, returns false and stays in the list for another call.
  const auto apply = [&](const PackToUpdate& update) {
    if (!test(update) || !_files.Replace(update.OriginalPackPath, update.UpdatedPackPath))
      return false;
    _data.Versions[update.OriginalPackPath] = update.PackVersion;
    return true;
  };
  // One `Store` for all that were applied, and none if nothing was.
  if (std::erase_if(_data.PackToUpdates, apply) > 0) Store();
}

void CacheManager::ApplyUpdates() {
  ApplyWhere([](const PackToUpdate&) { return true; });
}

void CacheManager::ApplyUpdates(const std::set<std::string>& names) {
  ApplyWhere([&](const PackToUpdate& update) { return names.contains(update.OriginalPackPath); });
}

void CacheManager::RemoveFromCache(const std::string& name) {
  if (GetVersion(name).empty()) return;
  _files.Remove(name);
  _data.Versions.erase(name);
  Store();
}

void CacheManager::RemoveUnusedCache(const std::set<std::string>& used) {
  std::erase_if(_data.Versions, [&](const auto& version) {
    // The comma makes the result true whatever `Remove` returns, so the record goes in any case.
    // For a used name `&&` stops before the file is touched.
    return !used.contains(version.first) && (_files.Remove(version.first), true);
  });
  std::erase_if(_data.PackToUpdates, [&](const PackToUpdate& update) {
    // Judged by the name of the pack it would replace, but it is the staged file that goes.
    return !used.contains(update.OriginalPackPath) && (_files.Remove(update.UpdatedPackPath), true);
  });
  Store();
}

}  // namespace liveops
