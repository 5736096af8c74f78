/*
 * Keeps a pack's file and its catalogue entry for each month and stores the entries with the data
 * provider under one key. SaveToCache puts a pack in place at once, whereas AddToUpdate lays it
 * aside under a staged name until ApplyPackagesUpdate moves it over the month's file. Files are
 * written before the records that speak of them, so a failed write leaves the records as they
 * were. Trouble with files is told in events of type os.
 */
#include "daily_challenge/content/daily_challenge_cache_manager.h"

#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"

namespace daily_challenge {
namespace {

constexpr const char* CacheKey = "DailyChallengeCacheManager.Data";

void ReportFile(ErrorCode code, const std::string& context) {
  DailyChallengeAnalytics::DailyChallengeError(code, context, ErrorType::os);
}

}  // namespace

DailyChallengeCacheManager::DailyChallengeCacheManager(core::IDataProvider& provider)
    : _provider(provider),
      _files(engine::Folders::Get().Persistent / "Orvane/com.orvane.dailychallenge"),
      _data(provider.GetValue<CacheManagerData>(CacheKey)) {}

// Writes both maps as a whole. Changes to _data reach the provider only through here, so each
// method that makes some ends with it.
void DailyChallengeCacheManager::Store() { _provider.SetValue(CacheKey, _data); }

std::optional<std::string> DailyChallengeCacheManager::GetVersion(
    const std::string& monthKey) const {
  if (!IsPackExist(monthKey)) return std::nullopt;
  // The check above makes sure of the entry, so at can't throw. An entry whose file is gone counts
  // as no version.
  return _data.DailyChallengeContents.at(monthKey).updated_at;
}

bool DailyChallengeCacheManager::Write(const std::string& fileName,
                                       const engine::Bytes& pack) const {
  if (_files.Save(fileName, pack)) return true;
  ReportFile(ErrorCode::WriteToFile, fileName);
  return false;
}

bool DailyChallengeCacheManager::SaveToCache(const DailyChallengeContent& month,
                                             const engine::Bytes& pack) {
  if (!Write(month.date, pack)) return false;
  _data.DailyChallengeContents[month.date] = month;
  Store();
  return true;
}

bool DailyChallengeCacheManager::AddToUpdate(const DailyChallengeContent& month,
                                             const engine::Bytes& pack) {
  // The name is made from the month and its updated_at, so the file that may be in use is not
  // touched.
  const std::string staged = core::PackFolder::Staged(month.date, month.updated_at);
  if (!Write(staged, pack)) return false;
  _data.PacksToUpdates[month.date] = {
      .OriginalPackPath = month.date,
      .CurrentPackPath = staged,
      .UpdatedAt = month.updated_at,
      .DcPath = month.dc_path,
      .AwardAssetResId = month.award_asset_id,
      .AwardAssetResId2D = month.award_asset_id_2d,
      .AwardHighResAssetId = month.award_hres_asset_id,
      .AwardHighResAssetId2D = month.award_hres_asset_id_2d,
  };
  Store();
  return true;
}

void DailyChallengeCacheManager::ApplyPackagesUpdate() {
  if (_data.PacksToUpdates.empty()) return;
  for (const auto& [month, update] : _data.PacksToUpdates) {
    // An update whose staged file is gone, or whose month is no name within the folder, is passed
    // over without an event and dropped by the clear below.
    if (!_files.PathOf(month) || !_files.Has(update.CurrentPackPath)) continue;
    if (!_files.Replace(month, update.CurrentPackPath)) {
      ReportFile(ErrorCode::ApplyUpdates, month);
      continue;
    }
    // Only reached once the file has been replaced, so the entry does not announce a version that
    // was not put in place.
    _data.DailyChallengeContents[month] = {
        .date = month,
        .dc_path = update.DcPath,
        .updated_at = update.UpdatedAt,
        .award_asset_id = update.AwardAssetResId,
        .award_asset_id_2d = update.AwardAssetResId2D,
        .award_hres_asset_id = update.AwardHighResAssetId,
        .award_hres_asset_id_2d = update.AwardHighResAssetId2D,
    };
  }
  _data.PacksToUpdates.clear();
  Store();
}

// Months are kept by their keys; an empty set, as RemoveAllCache passes it, clears everything. An
// entry goes even if its file can't be deleted, which sends an event.
void DailyChallengeCacheManager::RemoveUnusedCache(const std::set<std::string>& usedMonths) {
  std::erase_if(_data.DailyChallengeContents, [&](const auto& entry) {
    const bool isUnused = !usedMonths.contains(entry.first);
    if (isUnused) DeleteFile(entry.second.date);
    return isUnused;
  });
  std::erase_if(_data.PacksToUpdates, [&](const auto& entry) {
    // Staged files have names of their own, so the month is taken from OriginalPackPath, which
    // AddToUpdate sets to the key.
    const bool isUnused = !usedMonths.contains(entry.second.OriginalPackPath);
    if (isUnused) DeleteFile(entry.second.CurrentPackPath);
    return isUnused;
  });
  Store();
}

void DailyChallengeCacheManager::DeleteFile(const std::string& fileName) const {
  if (!_files.Remove(fileName)) ReportFile(ErrorCode::DeleteFile, fileName);
}

}  // namespace daily_challenge
