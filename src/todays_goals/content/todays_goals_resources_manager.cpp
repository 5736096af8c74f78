/*
 * Asks the service for hosts, for the goals pack and for the list of level packs, and downloads
 * what the cache still wants. Initialize starts the three requests side by side. Each sets a flag
 * when it is done, and a download starts once both the hosts and its own list are known, whichever
 * comes last. All routines share _data, where the fields without "Api" are in force and the "Api"
 * ones hold the latest answer, which is also what gets downloaded. Failed steps wait in
 * MayTryAgain.
 */
#include "todays_goals/content/todays_goals_resources_manager.h"

#include "core/util/text_extensions.h"
#include "engine/scene/node.h"
#include "todays_goals/content/todays_goals_analytics.h"

namespace todays_goals {

using Analytics = TodaysGoalsAnalytics;

void TodaysGoalsResourcesManager::Initialize(const Services& services, bool isNewDay,
                                             std::function<int()> getActualPack) {
  _services.emplace(services);
  _getActualPack = std::move(getActualPack);
  _api.emplace(Owner().Add<core::WebRequestProvider>(), services.Settings, services.Json,
               services.App, services.Ab);
  _cache.emplace(services.Data);
  _data = services.Data.GetValue<ResourceManagerData>(Key);
  // Files and lists switch together, so the lists in force describe the packs in use. The Api
  // fields are filled by a first answer too, so copying them when nothing new has come changes
  // nothing.
  if (isNewDay) {
    _cache->ApplyUpdates();
    _data.Balance = _data.ApiBalance;
    _data.BalanceHash = _data.ApiBalanceHash;
    _data.Packages = _data.ApiPackages;
    _data.PackagesHash = _data.ApiPackagesHash;
    Store();
    // Raised after the switch is complete and stored, so listeners already read the new content.
    ApplyUpdates.Raise();
  }
  Start(UpdateCdn());
  Start(UpdateBalance());
  // The handle is kept so that UpdatedPackagesContentList can stop this request.
  _packagesRequest = Start(UpdatePackages(_getActualPack()));
}

const TodaysGoalsBackendContentModel& TodaysGoalsResourcesManager::Packages() const {
  // Lets a reference be returned even before any list has come.
  static const TodaysGoalsBackendContentModel None;
  return _data.Packages ? *_data.Packages : None;
}

// What there is ----------------------------------------------------------------------------------

// After one more failure of a step: false when there have been enough of them since the start.
engine::RoutineFor<bool> TodaysGoalsResourcesManager::MayTryAgain(ContentUpdateStep step) {
  // try_emplace leaves an existing counter alone, so the waits of a step go on from call to call:
  // 30, 60, then 120 seconds, and then false. A restarted request does not begin again at 30.
  core::Retries& retries = _retries.try_emplace(step, std::vector{30, 60, 120}).first->second;
  const std::optional<int> delay = retries.Next();
  if (delay) co_await engine::RealSeconds(*delay);
  co_return delay.has_value();
}

engine::Routine TodaysGoalsResourcesManager::UpdateCdn() {
  while (true) {
    const TodaysGoalsBackendApi::Hosts reply = co_await _api->RequestCdn();
    if (reply.Content) {
      _data.Cdn = reply.Content->Hosts();
      _data.CdnHash = reply.Tag;
      Store();
    }
    // An answer with neither content nor failure ends the loop as well, and the saved hosts stay
    // in use.
    if (!reply.Failure) break;
    const bool goesOn = co_await MayTryAgain(ContentUpdateStep::Cdn);
    // Giving up leaves _isCdnKnown false, so no pack is downloaded during this run, even if hosts
    // were saved earlier.
    if (!goesOn) co_return;
  }
  _isCdnKnown = true;
  if (_isBalanceKnown) Start(DownloadBalancePackage());
  if (_arePackagesKnown) _packagesDownload = Start(DownloadPackages());
}

engine::Routine TodaysGoalsResourcesManager::UpdateBalance() {
  while (true) {
    const TodaysGoalsBackendApi::Balance reply = co_await _api->RequestBalance(_data.BalanceHash);
    const auto isKnown = [&](const std::string& hash) {
      // An answer without a tag never counts as known, so its content is taken each time.
      return !hash.empty() && hash == reply.Tag;
    };
    // The request carries the tag in force, not the waiting one, so content that waits already may
    // come again. The second check catches that.
    if (reply.Content && !isKnown(_data.BalanceHash) && !isKnown(_data.ApiBalanceHash)) {
      // With nothing in force yet, the first answer is used at once. Later ones fill only the Api
      // fields: with "1" in force and "2" arriving, BalanceHash stays "1" until a new day.
      if (!_data.Balance) {
        _data.Balance = reply.Content;
        _data.BalanceHash = reply.Tag;
      }
      _data.ApiBalance = reply.Content;
      _data.ApiBalanceHash = reply.Tag;
      Analytics::SendRequestFinished("", ContentType::balance, "");
      Store();
    }
    if (!reply.Failure) break;
    Analytics::SendRequestFinished("", ContentType::balance, _api->ErrorOf(reply));
    const bool goesOn = co_await MayTryAgain(ContentUpdateStep::BalanceRequest);
    if (!goesOn) co_return;
  }
  _isBalanceKnown = true;
  if (_isCdnKnown) Start(DownloadBalancePackage());
}

// When Take reports growth, this ends with _arePackagesKnown still false, so UpdateCdn does not
// start the download either. UpdatedPackagesContentList can ask again.
engine::Routine TodaysGoalsResourcesManager::UpdatePackages(int sequence) {
  while (true) {
    const TodaysGoalsBackendApi::Packages reply =
        co_await _api->RequestPackages(sequence, _data.ApiPackagesHash);
    // Where the service has got more packs than before, they are downloaded after the next start.
    if (reply.Content && !Take(*reply.Content, reply.Tag)) co_return;
    if (!reply.Failure) break;
    Analytics::SendRequestFinished(std::to_string(sequence), ContentType::levels,
                                   _api->ErrorOf(reply));
    const bool goesOn = co_await MayTryAgain(ContentUpdateStep::PackagesRequest);
    if (!goesOn) co_return;
    // The player may have moved on to another pack during the wait.
    sequence = _getActualPack();
  }
  _arePackagesKnown = true;
  if (_isCdnKnown) _packagesDownload = Start(DownloadPackages());
}

// False when there are more packs than before, which whoever plays them hears.
bool TodaysGoalsResourcesManager::Take(const TodaysGoalsBackendContentModel& list,
                                       const std::string& hash) {
  // A known list is not stored again, but true lets its download go on, as packs may still be
  // lacking.
  if (!hash.empty() && (hash == _data.PackagesHash || hash == _data.ApiPackagesHash)) return true;
  if (!_data.Packages) {
    _data.Packages = list;
    _data.PackagesHash = hash;
  }
  // Must be worked out before ApiPackages is overwritten below. From 5 to 7 is growth; an equal or
  // lower number, or no earlier list, is not.
  const bool hasGrown = _data.ApiPackages && _data.ApiPackages->max_sequence < list.max_sequence;
  _data.ApiPackages = list;
  _data.ApiPackagesHash = hash;
  std::vector<std::string> ids;
  for (const auto& pack : list.content) ids.push_back(std::to_string(pack.sequence));
  Analytics::SendRequestFinished(core::Joined(ids, ","), ContentType::levels, "");
  Store();
  if (hasGrown) PackagesMaxSequenceChanged.Raise(list);
  return !hasGrown;
}

void TodaysGoalsResourcesManager::UpdatedPackagesContentList(int sequence) {
  _packagesRequest.Stop();
  _packagesDownload.Stop();
  // Otherwise UpdateCdn could start a download from the old list while the new request is still
  // under way.
  _arePackagesKnown = false;
  _packagesRequest = Start(UpdatePackages(sequence));
}

// The packs --------------------------------------------------------------------------------------

engine::Routine TodaysGoalsResourcesManager::DownloadBalancePackage() {
  while (true) {
    // A copy, read anew in each round, since _data can change while the download is awaited.
    const auto balance = _data.ApiBalance.value_or(TodaysGoalsBackendBalanceModel());
    const TodaysGoalsCacheManager::PackVersion version{balance.url, balance.updated_at};
    const bool isThere = co_await Download(std::nullopt, version);
    if (isThere) break;
    const bool goesOn = co_await MayTryAgain(ContentUpdateStep::BalancePackage);
    if (!goesOn) co_return;
  }
  // Also raised when the pack was here already, or when its newer version is only staged.
  BalanceLoaded.Raise();
}

engine::Routine TodaysGoalsResourcesManager::DownloadPackages() {
  while (true) {
    const auto list = _data.ApiPackages.value_or(TodaysGoalsBackendContentModel());
    // False without a list, so that a missing list is not taken for one whose packs are all here.
    bool isAllThere = _data.ApiPackages.has_value();
    for (const TodaysGoalsBackendContent& pack : list.content) {
      const TodaysGoalsCacheManager::PackVersion version{pack.url, pack.updated_at};
      const bool isThere = co_await Download(pack.sequence, version);
      // One failure does not stop the rest. In the next round the packs that have arrived return
      // at once, through IsWanted.
      isAllThere &= isThere;
    }
    if (isAllThere) break;
    const bool goesOn = co_await MayTryAgain(ContentUpdateStep::Packages);
    if (!goesOn) co_return;
  }
  PackagesLoaded.Raise();
}

// From the first host that has it. True as well when it is here already.
engine::RoutineFor<bool> TodaysGoalsResourcesManager::Download(
    PackId pack, TodaysGoalsCacheManager::PackVersion version) {
  const bool hasPath = !version.Key.empty();
  if (hasPath && !_cache->IsWanted(pack, version)) co_return true;
  // Empty text means success, so this starts filled: without a path or hosts the loop is skipped
  // and this value is reported. For a level pack that is "0" with a path and "200" without one.
  std::string error = !pack ? "1001" : hasPath ? "0" : "200";  // there is nobody to ask
  std::vector<std::string> hosts;
  if (hasPath) hosts = _data.Cdn.value_or(hosts);
  // Each failing host, or failing save, overwrites the error, so the event names the last one. If
  // the first host gives "timeout" and the second succeeds, the error ends empty.
  for (std::size_t i = 0; i < hosts.size() && !error.empty(); ++i) {
    const auto reply = co_await _api->RequestResource(core::JoinUrl(hosts[i], version.Key));
    if (!reply.Content)
      error = _api->ErrorOf(reply);
    else
      error = _cache->Save(pack, version, *reply.Content) ? "" : "1001";
  }
  Analytics::SendDownloadPackFinished(pack ? std::to_string(*pack) : "",
                                      pack ? ContentType::levels : ContentType::balance, error);
  co_return error.empty();
}

}  // namespace todays_goals
