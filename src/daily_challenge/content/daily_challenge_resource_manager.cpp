/*
 * Downloads the catalogue of months and then their packs, in one routine at a time: check that the
 * service can be reached, put staged packs in place, ask for the hosts, ask for the catalogue,
 * sort it, and fetch the packs whose version differs. A failure before the packs ends the run
 * through Fail, which plans a retry and tells listeners; a pack that fails is reported by itself.
 * Hosts and catalogue are stored as they arrive, so a restart begins with the last ones known. A
 * second routine fetches the server's time, which serves to explain errors.
 */
#include "daily_challenge/content/daily_challenge_resource_manager.h"

#include <algorithm>

#include "core/util/delayed_calls.h"
#include "core/util/text_extensions.h"
#include "engine/device/system.h"
#include "engine/scene/node.h"

namespace daily_challenge {
namespace {

using engine::DateTime;
using Utils = DailyChallengeUtils;
using Analytics = DailyChallengeAnalytics;

constexpr const char* ContentKey = "DailyChallengeResourceManager.Data";
constexpr const char* CupIdsUpgradedKey =
    "DailyChallengeResourceManager.FromQpkToAssetBundlesCupsMigration";
constexpr int DateForDownloadNextMonth = 20;

}  // namespace

// The order counts: the later steps read _services and _data, and the routines begun at the end
// need _api. SessionChanged empties the list of reported months, so a new session can tell of a
// failed pack again.
void DailyChallengeResourceManager::Initialize(const Services& services) {
  _services.emplace(services);
  _data = services.DataProvider.GetValue<ResourceManagerData>(ContentKey);
  UpgradeCupIds();
  TryCacheCupsForCurrentMonth();
  _api.emplace(Owner().Add<core::WebRequestProvider>(), services.Settings, services.Json,
               services.App, services.Ab);
  _packs.emplace(services.Cache);
  services.AppStateSender.SessionChanged.Add<&DailyChallengeResourceManager::ForgetReportedMonths>(
      this);
  DownloadContent();
}

// The ids of an earlier catalogue stand for pictures of another kind: it is to be sent anew.
void DailyChallengeResourceManager::UpgradeCupIds() {
  if (_services->DataProvider.GetValue(CupIdsUpgradedKey, false)) return;
  _services->DataProvider.SetValue(CupIdsUpgradedKey, true);
  // Only the four cup ids are emptied. Date, path and version stay, so the month can still be
  // found and its pack compared.
  for (DailyChallengeContent& month : _data.Content)
    month = {.date = month.date, .dc_path = month.dc_path, .updated_at = month.updated_at};
  // With no tag kept, UpdateContent takes whatever catalogue comes next.
  _data.ContentHash.clear();
  Store();
}

void DailyChallengeResourceManager::Store() const {
  _services->DataProvider.SetValue(ContentKey, _data);
}

bool DailyChallengeResourceManager::IsReachable() const {
  return core::WebTransfer::IsReachable(_services->Settings.Url);
}

// Downloading ------------------------------------------------------------------------------------

void DailyChallengeResourceManager::DownloadContent() {
  if (_download.IsRunning()) return;
  // A retry still waiting would otherwise start another run after this one.
  _retry.Stop();
  _serverTimeUpdate.Stop();
  _serverTimeUpdate = Start(UpdateServerTime());
  _download = Start(Download());
}

engine::Routine DailyChallengeResourceManager::UpdateServerTime() {
  co_await engine::NextFrame();
  // These delays are counted apart from _retries: 30, 60, 120 and then 300 seconds over and over,
  // so Next has a value each time.
  for (core::Retries retries = UsualRetries();;) {
    std::optional<ServerTime> time;
    if (IsReachable()) time = co_await GetServerTime();
    // A failed try also clears an older time, and CheckForServerTimeError then claims no error.
    _serverTime = time;
    if (time) co_return;
    co_await engine::RealSeconds(*retries.Next());
  }
}

engine::Routine DailyChallengeResourceManager::Download() {
  co_await engine::NextFrame();
  const DateTime today = DailyChallengeTimeManager::Today();
  // On 19 May 2026 the catalogue is asked for up to 5_2026, on the 20th up to 6_2026.
  const bool isNextMonthNear = today.Day() >= DateForDownloadNextMonth;
  const std::string from = Utils::ToDateStringBackend(_services->Progress.FirstMonthData());
  const std::string to = Utils::ToDateStringBackend(today.AddMonths(isNextMonthNear ? 1 : 0));
  if (!IsReachable()) {
    Fail(std::make_shared<core::NetworkFallbackData>());
    Analytics::DailyChallengeDownloadCatalogFinished(from, to, false, "no internet");
    co_return;
  }

  // This comes before versions are compared: a staged pack put in place now brings its version
  // with it, and DownloadPacks passes it over if the catalogue still names that one.
  _services->Cache.ApplyPackagesUpdate();
  Failure failure = co_await UpdateCdn();
  if (!failure && _data.Cdn.empty()) {
    Analytics::DailyChallengeDownloadCatalogFinished(from, to, false, "cdn list is null");
    failure = std::make_shared<core::ExceptionFallbackData>();
  }
  if (!failure) failure = co_await UpdateContent(from, to);
  if (failure) {
    Fail(failure);
    co_return;
  }
  SortContent();
  if (!_services->Settings.UseLocalQpk) co_await DownloadPacks();
}

engine::RoutineFor<DailyChallengeResourceManager::Failure>
DailyChallengeResourceManager::UpdateCdn() {
  const auto reply = co_await _api->RequestCdn(_data.CdnHash);
  if (reply.Failure) co_return reply.Failure;
  const auto hosts = reply.Content ? reply.Content->Hosts() : std::vector<std::string>();
  // A reply with a new tag but no hosts counts as a failure, and the hosts known before stay. With
  // no tag kept yet it passes here, and Download stops at the empty list.
  if (hosts.empty() && !_data.CdnHash.empty() && _data.CdnHash != reply.Tag)
    co_return std::make_shared<core::ExceptionFallbackData>();
  if (reply.Content) {
    _data.Cdn = hosts;
    _data.CdnHash = reply.Tag;
    Store();
  }
  co_return nullptr;
}

engine::RoutineFor<DailyChallengeResourceManager::Failure>
DailyChallengeResourceManager::UpdateContent(std::string from, std::string to) {
  const auto reply = co_await _api->RequestContent(
      _data.ContentHash, engine::system_info::AppVersion(), std::move(from), std::move(to));
  if (reply.Failure) co_return reply.Failure;
  if (reply.Content && (_data.ContentHash.empty() || _data.ContentHash != reply.Tag)) {
    _data.Content = *reply.Content;
    _data.ContentHash = reply.Tag;
    Store();
    TryCacheCupsForCurrentMonth();
  }
  // Raised even when the tag was the same and nothing changed, and before the months are sorted.
  OnContentUpdated.Raise();
  co_return nullptr;
}

// The newest month first, but the present one before all.
void DailyChallengeResourceManager::SortContent() {
  std::ranges::stable_sort(_data.Content,
                           [](const auto& a, const auto& b) { return a.CompareTo(b) < 0; });
  const std::string today = Utils::ToDateStringBackend(DailyChallengeTimeManager::Today());
  const auto present = std::ranges::find(_data.Content, today, &DailyChallengeContent::date);
  // A swap, not a shift: with May as the present month, the months 7, 6, 5, 4 become 5, 6, 7, 4.
  if (present != _data.Content.end()) std::swap(*present, _data.Content.front());
}

// The packs --------------------------------------------------------------------------------------

engine::Routine DailyChallengeResourceManager::DownloadPacks() {
  const DailyChallengeCacheManager& cache = _services->Cache;
  Failure lastFailure;
  // Both loops are suspended while a pack loads and hold references into _data, so its lists must
  // not change meanwhile. DownloadContent sees to that by refusing a second run while this one
  // goes on.
  for (const DailyChallengeContent& month : _data.Content) {
    if (cache.GetVersion(month.date) == month.updated_at) continue;
    if (cache.Data().PacksToUpdates.contains(month.date)) continue;
    for (const std::string& cdn : _data.Cdn) {
      lastFailure = co_await DownloadPack(month, cdn);
      if (!lastFailure) break;
    }
  }
  // Only what was asked for last tells whether it is worth trying again.
  if (lastFailure) ScheduleRetry();
}

engine::RoutineFor<DailyChallengeResourceManager::Failure>
DailyChallengeResourceManager::DownloadPack(const DailyChallengeContent& month, std::string cdn) {
  Analytics::DailyChallengeDownloadPackStart(month.date);
  const std::function<void(float)> tell = [&](float part) {
    OnQpkDownloadProgressChanged.Raise(month.date, part);
  };
  const auto reply =
      co_await _api->RequestResource(core::JoinUrl(std::move(cdn), month.dc_path), tell);
  if (reply.Content && Keep(month, *reply.Content)) {
    Analytics::DailyChallengeDownloadPackFinish(month.date, true, "");
    co_return nullptr;
  }
  std::string error = _api->ErrorOf(reply.Response);
  if (error.empty()) error = reply.Content ? "not saved" : reply.Why();
  Failure failure = std::make_shared<PackageFallbackData>(reply.Failure, month.date);
  // Report goes by the failure's type, so this one replaces the pack's own failure and can lead to
  // the popup for a missing connection.
  if (reply.Response.Code == -1) failure = std::make_shared<core::NetworkFallbackData>();
  Report(failure);
  // The insertion succeeds only for a month not yet in the set: if three hosts fail in each of
  // several retries, one event goes out until the session changes.
  if (_reportedMonths.insert(month.date).second)
    Analytics::DailyChallengeDownloadPackFinish(month.date, false, error);
  co_return failure;
}

// A pack that may be in use is replaced by the next download.
bool DailyChallengeResourceManager::Keep(const DailyChallengeContent& month,
                                         const engine::Bytes& pack) {
  if (_services->Cache.IsPackExist(month.date)) return _services->Cache.AddToUpdate(month, pack);
  if (!_services->Cache.SaveToCache(month, pack)) return false;
  OnQpkDownloaded.Raise(month.date);
  return true;
}

// When it fails ----------------------------------------------------------------------------------

void DailyChallengeResourceManager::Fail(Failure failure) {
  _download = {};  // whoever hears of it may begin anew
  // Planned before Report, so that a listener who calls DownloadContent stops this retry too.
  ScheduleRetry();
  Report(failure);
}

void DailyChallengeResourceManager::ScheduleRetry() {
  _retry = core::InvokeAction(
      *this, [this] { DownloadContent(); }, static_cast<float>(*_retries.Next()), true);
}

void DailyChallengeResourceManager::Report(const Failure& failure) {
  using Popups = DailyChallengeLumoPopupDataProvider;
  // A network failure is judged by whether the service can be reached now; any other may be laid
  // to a wrong clock. The popup is kept before the event is raised, so LastErrorPopupData agrees
  // with what listeners get.
  if (!dynamic_cast<const core::NetworkFallbackData*>(failure.get()))
    _lastErrorPopupData = DefineErrorPopupData();
  else
    _lastErrorPopupData =
        IsReachable() ? Popups::GetSmthWrongPopupData() : Popups::GetNoInternetPopupData();
  OnDownloadError.Raise(_lastErrorPopupData, failure);
}

bool DailyChallengeResourceManager::CheckForServerTimeError() const {
  const DateTime today = DailyChallengeTimeManager::Today();
  // Without a server time there is no error to claim. Days are not compared: 1 May against 31 May
  // passes, 31 May against 1 June does not.
  return _serverTime && (_serverTime->month != today.Month() || _serverTime->year != today.Year());
}

DailyChallengeLumoPopupData DailyChallengeResourceManager::DefineErrorPopupData() const {
  using Popups = DailyChallengeLumoPopupDataProvider;
  return CheckForServerTimeError() ? Popups::GetTimeErrorPopupData()
                                   : Popups::GetSmthWrongPopupData();
}

// What was downloaded ----------------------------------------------------------------------------

const DailyChallengeContent* DailyChallengeResourceManager::FindContent(
    const std::string& monthKey) const {
  // The pointer leads into _data.Content and is good only until the next catalogue or sort.
  const auto found = std::ranges::find(_data.Content, monthKey, &DailyChallengeContent::date);
  return found == _data.Content.end() ? nullptr : &*found;
}

std::optional<engine::Bytes> DailyChallengeResourceManager::GetResourceBytes(
    const DateTime& date, const std::string& assetName) const {
  const DailyChallengeContent* month = GetContentByDate(date);
  return month ? _packs->GetResourceBytes(month->date, assetName) : std::nullopt;
}

std::string DailyChallengeResourceManager::GetResourceString(const DateTime& date,
                                                             const std::string& assetName) const {
  const DailyChallengeContent* month = GetContentByDate(date);
  return month ? _packs->GetResourceString(month->date, assetName) : "";
}

const std::string& DailyChallengeResourceManager::CupId(const DailyChallengeContent& content,
                                                        bool isHighRes) const {
  if (_services->Settings.Graphics2DStyle)
    return isHighRes ? content.award_hres_asset_id_2d : content.award_asset_id_2d;
  return isHighRes ? content.award_hres_asset_id : content.award_asset_id;
}

void DailyChallengeResourceManager::CacheHResCupForMonth(const std::string& monthKey) {
  const DailyChallengeContent* month = FindContent(monthKey);
  // Unlike TryCacheCupsForCurrentMonth this does not wait: a call before the cups are ready is
  // dropped.
  if (month && _services->Cups.Inited()) _services->Cups.CacheCupSprite(CupId(*month, true));
}

void DailyChallengeResourceManager::TryCacheCupsForCurrentMonth() {
  IDailyChallengeCupsProvider& cups = _services->Cups;
  // Taken off first, so that repeated calls before the cups are ready leave one subscription, and
  // none once they are.
  cups.OnInited.Remove<&DailyChallengeResourceManager::TryCacheCupsForCurrentMonth>(this);
  if (!cups.Inited())
    return cups.OnInited.Add<&DailyChallengeResourceManager::TryCacheCupsForCurrentMonth>(this);
  const DailyChallengeContent* month = GetContentByDate(DailyChallengeTimeManager::Today());
  for (const bool isHighRes : {false, true})
    if (month && !CupId(*month, isHighRes).empty()) cups.CacheCupSprite(CupId(*month, isHighRes));
}

void DailyChallengeResourceManager::LoadQpkCupSprite(
    const DateTime& date, std::function<void(const engine::Sprite&, DateTime)> onSuccess,
    std::function<void(bool)> onFailed, bool isHighRes) {
  const DailyChallengeContent* month = GetContentByDate(date);
  if (!month)
    Analytics::DailyChallengeError(ErrorCode::NoExpectedData, std::to_string(date.Month()),
                                   ErrorType::cup);
  // Here false means that the catalogue knows no such cup; true further down means that the cup is
  // known but no picture came.
  if (!month || CupId(*month, isHighRes).empty()) return onFailed(false);
  // The callbacks may run after this method has ended, so they hold copies of the date and of both
  // functions.
  _services->Cups.ProvideCupSprite(
      CupId(*month, isHighRes),
      [=](const engine::Sprite& sprite) { sprite ? onSuccess(sprite, date) : onFailed(true); },
      [=] { onFailed(true); });
}

}  // namespace daily_challenge
