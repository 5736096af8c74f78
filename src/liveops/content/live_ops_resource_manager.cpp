/*
 * Fetches the list of events and the packages they need, stores both, and opens stored packages
 * for use. DownloadDependencies turns an event into a job in _eventsToLoad; a single routine,
 * Download, takes the first job that hasn't failed and fetches its packages from the back until
 * none is left. A failure ends that routine until Retry, a new session or another request starts
 * it again. _data keeps the list, the hosts and their hashes, and _cache the files with their
 * versions. Initialize has to run first, since it creates the API and the cache that the rest
 * relies on.
 */
#include "liveops/content/live_ops_resource_manager.h"

#include <algorithm>

#include "awards/pictures/pvr_sprite.h"
#include "core/util/delayed_calls.h"
#include "engine/base/log.h"
#include "liveops/content/live_ops_localization_settings.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/content/live_ops_utils.h"

namespace liveops {
namespace {

using engine::Sprite;
using DownloadState = EventToDownload::DownloadState;

// The others are bundles.
bool IsQpk(LiveOpsResourceType type) {
  // This decides both the file name and whether DownloadPackage tests the content as a bundle.
  return type == LiveOpsResourceType::LevelsPack || type == LiveOpsResourceType::CustomReward;
}

std::string GetResourceName(const PackId& package) {
  // Level pack 17 becomes "LevelsPack/17.qpk". The cache knows files and versions by this name, so
  // changing it would lose touch with what is stored.
  return package.ToString() + (IsQpk(package.Type) ? ".qpk" : "");
}

}  // namespace

void LiveOpsResourceManager::Initialize(const Services& services) {
  _services.emplace(services);
  _data = services.Data.GetValue<ResourceManagerData>("LiveOpsResourceManager.Data");
  _api.emplace(services.Web, services.Json, services.Settings);
  _cache.emplace(services.Data);
  // Updates set aside by SaveResource go into place now, before a package is opened.
  _cache->ApplyUpdates();
}

void LiveOpsResourceManager::Store() const {
  _services->Data.SetValue("LiveOpsResourceManager.Data", _data);
}

// The list of events -----------------------------------------------------------------------------

void LiveOpsResourceManager::RequestConfig(int currentEventId, const std::string& bannerType,
                                           ConfigResult onComplete,
                                           core::FallbackDelegate onError) {
  services::LumoAbController& ab = _services->Ab;
  UrlBuilder query;
  // -1 stands for no current event and is sent as an empty text. The group is empty as well until
  // all tests have started.
  query.AddParameter("cached", currentEventId == -1 ? "" : std::to_string(currentEventId))
      .AddParameter("ab", ab.IsAllTestsStarted() ? ab.GetGroup("ab_liveops_event") : "")
      .AddParameter("banner_type", bannerType);
  Start(AskForConfig(std::move(query), std::move(onComplete), std::move(onError)));
}

engine::Routine LiveOpsResourceManager::AskForConfig(UrlBuilder query, ConfigResult onComplete,
                                                     core::FallbackDelegate onError) {
  // The hash of the stored list goes along, so that an unchanged list need not be sent again.
  const auto reply = co_await _api->RequestConfig(std::move(query), _data.ConfigHash);
  if (reply.Failure) {
    onError(reply.Failure);
    co_return;
  }
  // A reply without a list is no failure: the stored list is handed on, and the second argument of
  // onComplete is then true.
  const bool isNew = reply.Content && *reply.Content;
  if (isNew) {
    _data.Config = **reply.Content;
    auto& events = _data.Config.content;
    // Of 130 events the first 100 stay.
    events.resize(std::min(events.size(), LiveOpsConfig::MostEvents));
    // The hash is stored together with its list. With one but not the other, an answer of
    // "unchanged" would refer to a list that isn't here.
    _data.ConfigHash = reply.Tag;
    Store();
  }
  // A copy, because onComplete may call back into this class and change _data.Config while the
  // list is still being read.
  const LiveOpsConfig config = _data.Config;
  onComplete(config, !isNew);
}

void LiveOpsResourceManager::ClearSavedConfig() {
  _data.Config = {};
  // The hash has to go too, or the next request would claim to have the list.
  _data.ConfigHash.clear();
  Store();
}

// What is to be downloaded -----------------------------------------------------------------------

LiveOpsResourceManager::Job LiveOpsResourceManager::MakeJob(const LiveOpsEventConfig& event) const {
  const auto job = std::make_shared<EventToDownload>();
  job->Id = event.id;
  job->AnalyticsId = event.analytics_id;
  const auto addIfNeeded = [&](LiveOpsResourceType type,
                               const std::optional<LiveOpsConfigResource>& resource) {
    if (!resource) return false;
    const std::string name = GetResourceName({type, resource->id});
    // Only a version that is surely newer is fetched. An equal, older or unreadable one gives 0,
    // -1 or no result, and none of these equals 1.
    const bool isNeeded =
        LiveOpsUtils::TimeVersionCompare(_cache->GetNewestVersion(name), resource->updated_at) == 1;
    // The last value tells whether some version is here already, which makes this an update and
    // not a first download.
    if (isNeeded) job->Packages.push_back({type, *resource, !_cache->GetVersion(name).empty()});
    return isNeeded;
  };
  // The last one is the first to be fetched: a player sees an event's banner before all else.
  addIfNeeded(LiveOpsResourceType::Localization, event.localization);
  addIfNeeded(LiveOpsResourceType::LevelsPack, event.level_pack);
  addIfNeeded(LiveOpsResourceType::ResourcePack, event.resource_pack);
  const bool needsBanner = addIfNeeded(LiveOpsResourceType::Banner, event.banner_pack);
  // An event without a banner isn't ready yet; it becomes so when its whole job is done.
  job->IsReadyToShow = event.banner_pack && !needsBanner;
  // Packages shrinks as they arrive, so the count at the start is kept apart.
  job->PackagesCount = static_cast<int>(job->Packages.size());
  return job;
}

void LiveOpsResourceManager::MarkReadyToShow(EventToDownload& job) {
  // Both the banner's arrival and the end of the job lead here, but ReadyToShow is raised just for
  // the first of them.
  if (!std::exchange(job.IsReadyToShow, true)) ReadyToShow.Raise(job);
}

void LiveOpsResourceManager::DownloadDependencies(const std::vector<LiveOpsEventConfig>& events) {
  // Addresses are compared, so only the first element of the list counts as the current event.
  for (const LiveOpsEventConfig& event : events)
    DownloadDependencies(event, &event == &events.front());
}

void LiveOpsResourceManager::DownloadDependencies(const LiveOpsEventConfig& event, bool isCurrent) {
  const Job job = MakeJob(event);
  // Taken once, before StartDownload below can alter the job, since three later decisions depend
  // on it.
  const DownloadState state = job->State();
  if (state != DownloadState::Progress) {
    job->StartDownload();
    job->IsReadyToShow = true;
  }
  if (job->IsReadyToShow) ReadyToShow.Raise(*job);
  if (state != DownloadState::Progress) DownloadComplete.Raise(*job);
  if (state == DownloadState::Complete) return;

  // A newer job replaces the queued one of the same event, so an event isn't queued twice.
  std::erase_if(_eventsToLoad, [&](const Job& queued) { return queued->Id == job->Id; });
  // The current event goes to the front. That doesn't break off a package on its way; it counts
  // when Download next picks a job.
  _eventsToLoad.insert(isCurrent ? _eventsToLoad.begin() : _eventsToLoad.end(), job);
  StartDownload();
}

void LiveOpsResourceManager::DownloadMissing(const LiveOpsEventConfig& event) {
  // This job serves only to look. Without the test, a complete event would raise ReadyToShow and
  // DownloadComplete again.
  if (MakeJob(event)->State() == DownloadState::Progress) DownloadDependencies(event, true);
}

void LiveOpsResourceManager::StartDownloadOnNewSession() {
  // Jobs that had been given up get another chance, with their tries counted afresh.
  for (const Job& job : _eventsToLoad) {
    job->IsFailed = false;
    for (PackageData& package : job->Packages) package.Tries.Reset();
  }
  StartDownload();
}

void LiveOpsResourceManager::ClearDownloadQueue() {
  // The hosts are asked for again with the next download.
  _isCdnUpdated = false;
  _eventsToLoad.clear();
}

// Meant for after a failure: waits and then tries the same package again, or gives the job up when
// no tries are left and goes on with the others.
void LiveOpsResourceManager::Retry(bool isFixableReason) {
  if (_currentEvent && !_currentEvent->IsFailed && !_currentEvent->Packages.empty()) {
    core::Retries& tries = _currentEvent->Packages.back().Tries;
    // The step is taken on a copy. For a fixable reason the copy is dropped, so the player gets
    // the delay but loses no try.
    core::Retries next = tries;
    if (const auto delay = next.Next()) {
      if (!isFixableReason) tries = next;
      // Only one wait may be pending.
      _retry.Stop();
      _retry = core::InvokeAction(
          *this, [this] { StartDownload(); }, static_cast<float>(*delay), true);
      return;
    }
    // Download passes over failed jobs until StartDownloadOnNewSession clears the mark.
    _currentEvent->IsFailed = true;
  }
  StartDownload();
}

// Downloading ------------------------------------------------------------------------------------

void LiveOpsResourceManager::StartDownload() {
  // One routine serves the whole queue; a job added while it runs is found on a later turn of its
  // loop.
  if (_download.IsRunning()) return;
  // A start from elsewhere makes the waiting retry needless.
  _retry.Stop();
  _download = Start(Download());
}

engine::Routine LiveOpsResourceManager::Download() {
  // The frame in between lets a caller queue all its events before the first one is chosen.
  co_await engine::NextFrame();
  while (true) {
    // Searched anew on each turn, because the queue may change while a package is awaited.
    const auto next = std::ranges::find(_eventsToLoad, false, &EventToDownload::IsFailed);
    // It stays set after a failure, which is how Retry knows the job.
    _currentEvent = next == _eventsToLoad.end() ? nullptr : *next;
    if (!_currentEvent) co_return;
    const Job job = _currentEvent;
    job->StartDownload();
    // Packages can also vanish because another event fetched them, so a job may end without a
    // download of its own.
    if (job->Packages.empty()) {
      OnEventDownloaded(job);
      continue;
    }
    const Failure failure = co_await DownloadNext(job);
    // The package that arrived has been erased from the job by now, so the next turn finds another
    // at the back.
    if (!failure) continue;
    _download = {};  // whoever hears of it may begin anew
    DownloadError.Raise(*job, failure);
    co_return;
  }
}

engine::RoutineFor<LiveOpsResourceManager::Failure> LiveOpsResourceManager::DownloadNext(Job job) {
  IsNoDiskSpace = false;
  // The checks run from connection to hosts to space, and the first that fails is reported without
  // touching the package.
  if (!IsInternetConnection()) co_return std::make_shared<core::NetworkFallbackData>();
  if (Failure failure = co_await UpdateCdn()) co_return failure;
  if (CdnUrl().empty())
    co_return std::make_shared<core::ExceptionFallbackData>(
        std::make_exception_ptr(CdnException()));
  const PackageData& package = job->Packages.back();
  if (!IsSpaceAvailable(package.RequiredResource.size)) co_return NoDiskSpace(package);
  co_return co_await DownloadPackage(job, package);
}

// Once for each list of events. The host in use stays in use if it is still there.
engine::RoutineFor<LiveOpsResourceManager::Failure> LiveOpsResourceManager::UpdateCdn() {
  if (_isCdnUpdated) co_return nullptr;
  const auto reply = co_await _api->RequestCdn(_data.CdnHash);
  if (reply.Failure) co_return reply.Failure;
  // No content and no failure means that the stored hosts still hold.
  if (reply.Content) {
    // Read before the list is replaced, since the index means nothing in the new one.
    const std::string used = CdnUrl();
    _data.Cdn = reply.Content->Hosts();
    _data.CdnHash = reply.Tag;
    const auto place = std::ranges::find(_data.Cdn, used);
    // With hosts a, b and index 1, a new list c, a, b moves the index to 2. If b is gone, or the
    // index was 0, the new first host is used.
    const bool isKept = _data.CdnIndex != 0 && place != _data.Cdn.end();
    _data.CdnIndex = isKept ? static_cast<int>(place - _data.Cdn.begin()) : 0;
    Store();
  }
  // Set only after success, so a failed request is made again on the next try.
  _isCdnUpdated = true;
  co_return nullptr;
}

// The package is taken by value: OnPackageDownloaded erases it from the job while still comparing
// with it, so a reference into the job's list would go bad.
engine::RoutineFor<LiveOpsResourceManager::Failure> LiveOpsResourceManager::DownloadPackage(
    Job job, PackageData package) {
  package.StartDownloadTime = LiveOpsTimeManager::Now();
  const std::string url = core::JoinUrl(CdnUrl(), package.RequiredResource.url);
  const auto reply = co_await _api->RequestResource(url);
  Failure failure = reply.Failure;
  // A bundle is opened once before it is saved, so that content which is no bundle counts as a
  // failed download and doesn't replace a good file.
  if (!failure && !IsQpk(package.ResourceType) && !core::AssetBundle::Open(*reply.Content))
    failure = std::make_shared<core::MessageFallbackData>("no bundle");
  if (failure) {
    const auto told = std::make_shared<PackageFallbackData>();
    told->Time1s = LiveOpsTimeManager::GetTime1s(package.StartDownloadTime);
    told->InternalFallBackData = std::move(failure);
    told->Id = package.PackId().ToString();
    // Without a connection the host isn't to blame and is kept.
    if (IsInternetConnection()) UseNextCdn();
    co_return told;
  }
  // A failed save is reported as lack of space.
  if (!SaveResource(package, *reply.Content)) co_return NoDiskSpace(package);
  // Listeners hear of it while the package is still listed in the job.
  PackageDownloaded.Raise(*job, package, url);
  OnPackageDownloaded(package);
  co_return nullptr;
}

// Several events may have waited for it.
void LiveOpsResourceManager::OnPackageDownloaded(const PackageData& package) {
  // The version has to match too: an event that wants another version of the same package keeps it
  // queued.
  const auto isIt = [&](const PackageData& other) {
    return other.PackId() == package.PackId() &&
           other.RequiredResource.updated_at == package.RequiredResource.updated_at;
  };
  // The loop runs over a copy, as listeners of ReadyToShow may change the queue. The erasing
  // stands before the test for a banner, so it happens for packages of every type.
  for (const Job& job : std::vector(_eventsToLoad))
    if (std::erase_if(job->Packages, isIt) > 0 &&
        package.ResourceType == LiveOpsResourceType::Banner)
      MarkReadyToShow(*job);
}

void LiveOpsResourceManager::OnEventDownloaded(const Job& job) {
  // The job leaves the queue before anyone is told, so a listener that queues events or retries
  // doesn't meet it again.
  _currentEvent = nullptr;
  std::erase(_eventsToLoad, job);
  MarkReadyToShow(*job);
  DownloadComplete.Raise(*job);
}

std::string LiveOpsResourceManager::CdnUrl() const {
  if (_data.Cdn.empty()) return "";
  // An index outside the list, such as 5 with three hosts, falls back to the first host.
  return _data
      .Cdn[std::cmp_less(_data.CdnIndex, _data.Cdn.size()) && _data.CdnIndex > 0 ? _data.CdnIndex
                                                                                 : 0];
}

void LiveOpsResourceManager::UseNextCdn() {
  const auto used = std::ranges::find(_data.Cdn, CdnUrl());
  // With three hosts, index 2 is followed by (2 + 1) % 3 = 0. The list can't be empty here, since
  // DownloadNext stops when there is no host.
  _data.CdnIndex = static_cast<int>((used - _data.Cdn.begin() + 1) % _data.Cdn.size());
  Store();
}

LiveOpsResourceManager::Failure LiveOpsResourceManager::NoDiskSpace(
    const PackageData& package) const {
  // It stays set until DownloadNext begins another try.
  IsNoDiskSpace = true;
  auto failure = std::make_shared<core::StorageFallbackData>();
  failure->AvailableSpace = static_cast<std::int64_t>(GetAvailableSpace());
  failure->RequiredStorageSpace = package.RequiredResource.size;
  return failure;
}

// What is in use stays as it is until the update is applied.
bool LiveOpsResourceManager::SaveResource(const PackageData& package,
                                          const engine::Bytes& content) {
  const std::string name = GetResourceName(package.PackId());
  const std::string& version = package.RequiredResource.updated_at;
  return _cache->GetVersion(name).empty() ? _cache->SaveToCache(name, content, version)
                                          : _cache->AddToUpdate(name, content, version);
}

// What is here -----------------------------------------------------------------------------------

void LiveOpsResourceManager::RemoveUnusedPackages(const LiveOpsEventConfig* currentEvent,
                                                  const LiveOpsConfig& config,
                                                  const std::set<int>& finishedEvents) {
  std::set<std::string> used;
  const auto use = [&](const LiveOpsEventConfig& event) {
    for (const PackId& package : event.GetPackIds()) used.insert(GetResourceName(package));
  };
  // A finished event no longer holds its packages, but one that it shares with another event
  // stays.
  for (const LiveOpsEventConfig& event : config.content)
    if (!finishedEvents.contains(event.id)) use(event);
  // The current event may be finished or gone from the list, and its packages are still needed.
  if (currentEvent) use(*currentEvent);
  _cache->RemoveUnusedCache(used);
}

void LiveOpsResourceManager::ApplyUpdates(const std::vector<PackId>& packages) {
  std::set<std::string> names;
  for (const PackId& package : packages) names.insert(GetResourceName(package));
  _cache->ApplyUpdates(names);
}

void LiveOpsResourceManager::RemoveDamaged(const PackId& package) {
  const std::string name = GetResourceName(package);
  const core::PackFolder& files = _cache->Files();
  // The insertion comes last, so sound files aren't noted. It succeeds once for each package,
  // which keeps a package that arrives damaged again from being removed and fetched without end.
  if (files.Has(name) && !files.IsSound(name) && _damaged.insert(package).second)
    _cache->RemoveFromCache(name);
}

std::string LiveOpsResourceManager::GetResourceVersion(const PackId& package) const {
  return _cache->GetVersion(GetResourceName(package));
}

std::optional<std::filesystem::path> LiveOpsResourceManager::GetResourceFile(
    const PackId& package) const {
  const std::string name = GetResourceName(package);
  return _cache->Files().Has(name) ? _cache->Files().PathOf(name) : std::nullopt;
}

std::optional<core::AssetBundle> LiveOpsResourceManager::OpenBundle(const PackId& package) const {
  const auto file = GetResourceFile(package);
  return file ? core::AssetBundle::Open(*file) : std::nullopt;
}

std::shared_ptr<const ui::BundleAssets> LiveOpsResourceManager::LoadAssets(
    const PackId& package, core::AssetBundle& bundle) {
  // The pictures of an earlier load are withdrawn before the new ones come in. If the new load
  // fails, the package has no entry at all.
  if (const auto old = _assets.extract(package)) old.mapped()->WithdrawPictures();
  const auto assets = ui::BundleAssets::Load(bundle, EventAssets);
  if (assets) _assets[package] = assets;
  return assets;
}

std::shared_ptr<const LiveOpsBundleData> LiveOpsResourceManager::LoadBundleData(int packId) {
  const PackId package{LiveOpsResourceType::ResourcePack, packId};
  auto bundle = OpenBundle(package);
  // A missing file, an unreadable bundle or missing assets each end in null.
  const auto assets = bundle ? LoadAssets(package, *bundle) : nullptr;
  return assets ? LiveOpsBundleData::Load(*bundle, *assets) : nullptr;
}

std::shared_ptr<const engine::Template> LiveOpsResourceManager::LoadBanner(int packId) {
  const PackId package{LiveOpsResourceType::Banner, packId};
  auto bundle = OpenBundle(package);
  const auto assets = bundle ? LoadAssets(package, *bundle) : nullptr;
  return assets ? assets->Find(LiveOpsBannerData::GetBannerPath(*bundle)) : nullptr;
}

std::shared_ptr<const LiveOpsLocalizationSettings> LiveOpsResourceManager::LoadLocalization(
    int packId) const {
  auto bundle = OpenBundle({LiveOpsResourceType::Localization, packId});
  return bundle ? LiveOpsLocalizationSettings::Load(*bundle) : nullptr;
}

std::optional<engine::Bytes> LiveOpsResourceManager::LoadQpkBytes(const std::string& name,
                                                                  const PackId& package) const {
  const std::string file = GetResourceName(package);
  // The log tells a missing package from a name that is missing inside one.
  if (!_cache->Files().Has(file)) engine::LogError("[QPKResourceManager] File not exists: " + file);
  return _cache->Files().Read(file, name);
}

std::string LiveOpsResourceManager::LoadQpkString(const std::string& name,
                                                  const PackId& package) const {
  // A missing file gives an empty text, just as an empty one does.
  return engine::ToText(LoadQpkBytes(name, package).value_or(engine::Bytes()));
}

Sprite LiveOpsResourceManager::LoadQpkSprite(const std::string& name, const PackId& package,
                                             core::QpkTextureType type) {
  constexpr float PixelsPerUnit = 3;
  // The reference is to the slot itself, filled below. After a failed load it stays empty, so the
  // next call tries again. The type is not part of the key: a picture already loaded is returned
  // whatever type is asked for.
  Sprite& sprite = _sprites[package.ToString() + "/" + name];
  if (sprite) return sprite;
  auto content = LoadQpkBytes(name, package);
  if (!content) return {};
  return sprite =
             type == core::QpkTextureType::Standard
                 ? Sprite::FromFileContent(*content, PixelsPerUnit)
                 : awards::ToSprite(core::LoadIntoTexture(core::PVRImage(std::move(*content))));
}

bool LiveOpsResourceManager::UnloadResource(const Sprite& sprite) {
  return std::erase_if(_sprites, [&](const auto& known) { return known.second == sprite; }) > 0;
}

void LiveOpsResourceManager::UnloadResources() {
  _sprites.clear();
  // Others may still hold these shared assets, so dropping the entries wouldn't be enough to
  // withdraw their pictures.
  for (const auto& [package, assets] : _assets) assets->WithdrawPictures();
  _assets.clear();
}

}  // namespace liveops
