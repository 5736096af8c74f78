/*
 * Finds event awards that have no picture and downloads the packages that contain them.
 * TryLoadAwards fills the queue, LoadNext moves a part of it into the batch, LoadBatch asks for
 * the host and the catalogue, and LoadPackage fetches and stores each package, after which
 * LoadNext goes on. The routines share a Run; a stop marks it and puts a new one in its place, so
 * whatever resumes later can tell that its work is over.
 */
#include "awards/pictures/award_graphics_loader.h"

#include <algorithm>

#include "awards/store/awards_analytics.h"
#include "core/content/retries.h"
#include "core/util/text_extensions.h"
#include "engine/scene/node.h"

namespace awards {

using services::LumoSessionState;

namespace {

struct KnownHosts : core::HostsReply {
  using Described = engine::Extends<core::HostsReply>;
  // An empty list counts as a failure too, so LoadBatch may take the front host without a check.
  std::string Problem() const {
    const std::string problem = HostsReply::Problem();
    return problem.empty() && Hosts().empty() ? "no host" : problem;
  }
};
struct AwardsGraphicCatalog {
  std::optional<std::vector<AwardsGraphicPackage>> content;
  using Described = engine::Fields<&AwardsGraphicCatalog::content>;
  // A null content is a failure and is tried again; an empty list is a valid answer that knows
  // none of the awards.
  std::string Problem() const { return content ? "" : "no packages"; }
};

bool Contains(const std::vector<std::string>& ids, const std::string& id) {
  return std::ranges::find(ids, id) != ids.end();
}

// The awards among these whose pictures lie in a package.
std::vector<std::string> Among(const std::vector<std::string>& ids,
                               const AwardsGraphicPackage& package) {
  std::vector<std::string> found;
  for (const AwardsGraphicPackageItem& item : package.awards)
    if (Contains(ids, item.id)) found.push_back(item.id);
  return found;
}

void Remove(std::vector<std::string>& ids, const std::vector<std::string>& removed) {
  std::erase_if(ids, [&](const std::string& id) { return Contains(removed, id); });
}

}  // namespace

// When --------------------------------------------------------------------------------------------

void AwardGraphicsLoader::Initialize(const Services& services) {
  _services.emplace(services);
  // Services and source must be in place before TryLoadAwards runs, which may start a download at
  // once.
  _source.emplace(Owner().Add<core::WebRequestProvider>(), services.Json, services.Url);
  services.Awards.EventAwardsChanged.Add<&AwardGraphicsLoader::TryLoadAwards>(this);
  services.App.SessionStateChanged.Add<&AwardGraphicsLoader::OnSessionStateChanged>(this);
  TryLoadAwards();
}

void AwardGraphicsLoader::OnSessionStateChanged(LumoSessionState state) {
  const bool isPlaying = state == LumoSessionState::started || state == LumoSessionState::merged;
  isPlaying ? TryLoadAwards() : StopLoadingAwards();
}

bool AwardGraphicsLoader::AwardInLoadOrQueue(const std::string& id) const {
  return Contains(_run->Batch, id) || Contains(_run->Queue, id);
}

// The newest ones first.
void AwardGraphicsLoader::TryLoadAwards() {
  if (_services->Url.empty()) return;
  std::vector<const AwardEvent*> missing;
  for (const AwardEvent& award : _services->Awards.GetAllEventAwards())
    if (award.state != AwardState::Hidden && award.resource_id.empty() &&
        !AwardInLoadOrQueue(award.id) && !_services->Packages.GetPath(award.id))
      missing.push_back(&award);
  // The order holds within one call; the ids are appended behind those already queued.
  std::ranges::stable_sort(missing, std::greater(), &AwardEvent::received_timestamp);
  for (const AwardEvent* award : missing) _run->Queue.push_back(award->id);
  LoadNext(_run);
}

void AwardGraphicsLoader::StopLoadingAwards() {
  // Routines that wait hold the old run and see this mark when they resume. Its batch is left as
  // it is, because a package that arrives late is still compared with it.
  _run->IsStopped = true;
  _run->Queue.clear();
  _run = std::make_shared<Run>();
}

// What --------------------------------------------------------------------------------------------

void AwardGraphicsLoader::LoadNext(const RunPtr& run) {
  // One batch at a time: the next begins when the last id of this one has been loaded or given up.
  if (!run->Batch.empty() || run->Queue.empty()) return;
  const auto limit = static_cast<std::size_t>(_services->Awards.Settings().LiveOpsAwardsLimit);
  const auto end = run->Queue.begin() + std::min(run->Queue.size(), limit);
  run->Batch.assign(run->Queue.begin(), end);
  run->Queue.erase(run->Queue.begin(), end);
  Start(LoadBatch(run));
}

engine::Routine AwardGraphicsLoader::LoadBatch(RunPtr run) {
  co_await engine::NextFrame();
  // The host outlives batches and stops, so it is asked for again only while it is unknown.
  if (_host.empty())
    if (const auto hosts = co_await Ask<KnownHosts>(run, "api/coord"))
      _host = hosts->Hosts().front();
  if (run->IsStopped) co_return;

  std::optional<std::vector<AwardsGraphicPackage>> packages;
  if (!_host.empty())
    if (auto catalog = co_await Ask<AwardsGraphicCatalog>(
            run, "api/v1/awards?id=" + core::Joined(run->Batch, ",")))
      packages = std::move(catalog->content);

  if (!packages) {  // the server is out of order: nobody waits for the others either
    // Both lists are emptied before the failures are told, so a listener already gets false from
    // AwardInLoadOrQueue.
    Ids left = std::exchange(run->Batch, {});
    left.insert(left.end(), run->Queue.begin(), run->Queue.end());
    run->Queue.clear();
    Fail(run, left);
    co_return;
  }
  // Packages without a wanted award are dropped, and awards without a package fail. With the batch
  // 5, 4, 2 and a package of 1 and 2, the ids 5 and 4 are unknown and the batch shrinks to 2.
  Ids unknown = run->Batch;
  std::erase_if(*packages, [&](const AwardsGraphicPackage& package) {
    const Ids wanted = Among(run->Batch, package);
    Remove(unknown, wanted);
    return wanted.empty();
  });
  Remove(run->Batch, unknown);
  Fail(run, unknown);
  for (AwardsGraphicPackage& package : *packages) Start(LoadPackage(run, std::move(package)));
  // Does something only if the batch is empty by now, as when no award was known.
  LoadNext(run);
}

template <class Reply>
engine::RoutineFor<std::optional<Reply>> AwardGraphicsLoader::Ask(RunPtr run, std::string path) {
  const AwardsManagerSettings& settings = _services->Awards.Settings();
  core::Retries retries(settings.RequestDelays);
  for (bool isFirst = true;; isFirst = false) {
    core::WebRequestOptions options = core::Patience(settings.ConfigsTimeOut);
    auto reply = co_await _source->Ask<Reply>(path, "", options);
    if (reply.Content) co_return std::move(reply.Content);
    // Later failures of the same question are not reported. The -1 marks an answer that arrived
    // but could not be used.
    if (isFirst)
      AwardsAnalytics::DownloadError(AwardsAnalytics::NoPackage, AwardsLoadFailReason::config_error,
                                     reply.Why(), reply.Response.Success ? -1 : reply.Seconds);
    const auto delay = retries.Next();
    if (!delay) co_return std::nullopt;
    if (!_host.empty()) Fail(run, run->Batch);  // no host yet: nothing is lost
    co_await engine::RealSeconds(*delay);
    if (run->IsStopped) co_return std::nullopt;
  }
}

engine::Routine AwardGraphicsLoader::LoadPackage(RunPtr run, AwardsGraphicPackage package) {
  const AwardsManagerSettings& settings = _services->Awards.Settings();
  // True if the stop came before this download began. Such a package is still stored, but not
  // tried again; one that is interrupted by a stop is dropped.
  const bool isLate = run->IsStopped;
  const std::string url = core::JoinUrl(_host, package.url);
  core::Retries retries(settings.RequestDelays);
  // With delays of 30, 60, 120 and 300 seconds, a package waits 60, 120 and 300, which makes four
  // tries.
  retries.Next();  // the first delay is for what leads here
  for (bool isFirst = true;; isFirst = false) {
    core::WebRequestOptions options = core::Patience(settings.ContentsTimeOut);
    const auto reply = co_await _source->AskPackage(url, options);
    if (run->IsStopped && !isLate) co_return;

    std::string error = reply.Why();
    if (reply.Content && !_services->Packages.Store(package, *reply.Content))
      error = "a picture is missing, or it was not saved";
    // Worked out anew on each try, as another package may have brought some of these awards
    // meanwhile.
    const Ids wanted = Among(run->Batch, package);
    if (error.empty()) {
      // A success is reported only if an earlier try had failed.
      if (!isFirst)
        AwardsAnalytics::DownloadSuccess(package.id, reply.Seconds,
                                         _services->Device.GetAvailableDiskMemoryBytes());
      Remove(run->Batch, wanted);
      // Queued awards that came along need no question of their own.
      Remove(run->Queue, Among(run->Queue, package));
      for (const AwardsGraphicPackageItem& item : package.awards) AwardLoaded.Raise(item.id);
      break;
    }
    if (isFirst)
      AwardsAnalytics::DownloadError(package.id, AwardsLoadFailReason::content, error,
                                     reply.Seconds);
    const auto delay = retries.Next();
    // After the last try the ids leave the batch before the failure is told; until then they stay,
    // as the picture may still come.
    if (!delay) Remove(run->Batch, wanted);
    Fail(run, wanted);
    if (!delay) break;
    co_await engine::RealSeconds(*delay);
    if (run->IsStopped) co_return;
  }
  LoadNext(run);
}

void AwardGraphicsLoader::Fail(const RunPtr& run, const Ids& ids) {
  if (run->IsStopped) return;
  // A copy, because the ids may be the run's own batch, which listeners can change through the
  // loader.
  for (const std::string& id : Ids(ids)) AwardLoadFail.Raise(id);
}

}  // namespace awards
