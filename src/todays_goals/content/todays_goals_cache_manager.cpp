/*
 * Stores downloaded packs as files in one folder, and their paths and versions as one record under
 * a key of the data provider. Save writes a pack that is not here straight into use, but stages a
 * newer version of one that is. ApplyUpdates later swaps the staged files in. Lookups go through
 * Find, and a change to the record happens in memory first and is then written back whole.
 */
#include "todays_goals/content/todays_goals_cache_manager.h"

#include "core/packages/qpk_package_parser.h"
#include "engine/device/folders.h"

namespace todays_goals {

namespace fs = std::filesystem;

namespace {

fs::path Folder() { return engine::Folders::Get().Persistent / "Orvane/com.orvane.todaysgoals"; }

// Drops one leading slash, so "/levels/1.qpk" becomes "levels/1.qpk". With std::filesystem a path
// that starts with a slash would replace the folder it is joined to.
std::string FileName(const std::string& path) { return path.substr(path.starts_with('/') ? 1 : 0); }

}  // namespace

TodaysGoalsCacheManager::TodaysGoalsCacheManager(core::IDataProvider& provider)
    : _provider(provider), _files(Folder()), _data(provider.GetValue<CacheManagerData>(Key)) {}

// Without a number this is never null: before any download it points to a record with an empty
// path. The pointer leads into _data, so it must not be used after that entry is erased.
const TodaysGoalsCacheManager::PackVersion* TodaysGoalsCacheManager::Find(PackId pack) const {
  if (!pack) return &_data.BalancePackageVersion;
  const auto found = _data.ContentPackagesVersions.find(*pack);
  return found == _data.ContentPackagesVersions.end() ? nullptr : &found->second;
}

// Needs both the record and the file, so a pack whose file has vanished counts as absent and is
// wanted again.
bool TodaysGoalsCacheManager::IsPackageExist(PackId pack) const {
  const PackVersion* version = Find(pack);
  return version && _files.Has(FileName(version->Key));
}

bool TodaysGoalsCacheManager::IsWanted(PackId pack, const PackVersion& version) const {
  if (!IsPackageExist(pack)) return true;
  // Find cannot be null here, as IsPackageExist has just held.
  return *Find(pack) != version && !(pack && _data.ContentPackagesToUpdates.contains(*pack));
}

bool TodaysGoalsCacheManager::Save(PackId pack, const PackVersion& version,
                                   const engine::Bytes& content) {
  const std::string name = FileName(version.Key);
  if (!IsPackageExist(pack)) {
    // The file goes first: when writing fails, the record has not been touched yet.
    if (!_files.Save(name, content)) return false;
    (pack ? _data.ContentPackagesVersions[*pack] : _data.BalancePackageVersion) = version;
    // Raised for a first copy only; a staged one is announced by ApplyUpdates, once it is in use.
    if (pack) LevelPackageSaved.Raise(*pack);
  } else {
    // The staged name is made from the version too, which keeps it apart from the file in use.
    const std::string staged = core::PackFolder::Staged(name, version.Value);
    if (!_files.Save(staged, content)) return false;
    (pack ? _data.ContentPackagesToUpdates[*pack] : _data.BalancePackageToUpdate) =
        PackToUpdate{Find(pack)->Key, version.Key, staged, version.Value};
  }
  SaveData();
  return true;
}

void TodaysGoalsCacheManager::SaveData() {
  _provider.SetValue(Key, _data);
  CacheManagerDataChanged.Raise(_data);
}

void TodaysGoalsCacheManager::ApplyUpdates() {
  Apply(std::exchange(_data.BalancePackageToUpdate, {}), _data.BalancePackageVersion);
  // The waiting list is emptied before it is worked through, so an update that fails is dropped,
  // not kept for another attempt.
  for (const auto& [sequence, update] : std::exchange(_data.ContentPackagesToUpdates, {}))
    if (Apply(update, _data.ContentPackagesVersions[sequence])) LevelPackageSaved.Raise(sequence);
  SaveData();
}

bool TodaysGoalsCacheManager::Apply(const PackToUpdate& update, PackVersion& version) const {
  const std::string name = FileName(update.NewPackPath), old = FileName(update.OldPackPath);
  if (!_files.Has(update.NewPackPathWithVersion) ||
      !_files.Replace(name, update.NewPackPathWithVersion))
    return false;
  // A new version may lie under another path. Where the names are equal, this is the file just put
  // in place, and removing it would lose the new pack.
  if (old != name) _files.Remove(old);
  version = {update.NewPackPath, update.NewPackVersion};
  return true;
}

void TodaysGoalsCacheManager::DeletePackage(PackId pack) {
  const PackVersion* version = Find(pack);
  // If the file is not removed, the record stays, so the two keep matching.
  if (!version || !_files.Remove(FileName(version->Key))) return;
  if (pack)
    _data.ContentPackagesVersions.erase(*pack);
  else
    _data.BalancePackageVersion = {};
  SaveData();
}

fs::path TodaysGoalsCacheManager::GetFilePath(const std::string& path) const {
  return _files.PathOf(FileName(path)).value_or(fs::path());
}

fs::path TodaysGoalsCacheManager::GetFilePath(PackId pack) const {
  const PackVersion* version = Find(pack);
  // An unknown pack gives an empty path, which GetResourceBytes answers with nullopt.
  return version ? GetFilePath(version->Key) : fs::path();
}

std::optional<engine::Bytes> TodaysGoalsCacheManager::GetResourceBytes(
    const fs::path& file, const std::string& assetName) {
  std::error_code error;
  core::QPKPackageParser package;
  if (!fs::is_regular_file(file, error) || !package.Initialize(file)) return std::nullopt;
  return package.ResourceBytes(assetName);
}

std::string TodaysGoalsCacheManager::GetResourceString(const fs::path& file,
                                                       const std::string& assetName) {
  const auto bytes = GetResourceBytes(file, assetName);
  // Empty text can mean a missing file, a missing resource or a resource that is empty.
  return bytes ? engine::ToText(*bytes) : "";
}

void TodaysGoalsCacheManager::RemoveCachedData(core::IDataProvider& provider) {
  // This is the key of TodaysGoalsResourcesManager: its lists and tags go together with the files
  // that they describe.
  provider.Delete("TodaysGoalsResourceManager.Data");
  provider.Delete(Key);
  std::error_code error;
  fs::remove_all(Folder(), error);
}

}  // namespace todays_goals
