#include "awards/pictures/award_graphics_loader.h"

#include <algorithm>
#include <stdexcept>

#include "awards/store/awards_analytics.h"
#include "engine/base/clock.h"
#include "engine/scene/node.h"

namespace awards {

using services::LumoSessionState;

namespace {

// What the server answers.
struct CdnResponseUrls {
  std::vector<std::string> api;
  using Described = engine::Fields<&CdnResponseUrls::api>;
};
struct CdnResponse {
  std::optional<CdnResponseUrls> content;
  using Described = engine::Fields<&CdnResponse::content>;
};
struct AwardsGraphicCatalog {
  std::optional<std::vector<AwardsGraphicPackage>> content;
  using Described = engine::Fields<&AwardsGraphicCatalog::content>;
};

std::string Join(std::string address, std::string_view path) {
  while (address.ends_with('/')) address.pop_back();
  while (path.starts_with('/')) path.remove_prefix(1);
  return address + "/" + std::string(path);
}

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

struct AwardGraphicsLoader::Reply {
  double SentAt = engine::Clock::Get().PlaySeconds();
  std::optional<core::WebRequestResponse> Response;

  int Seconds() const { return static_cast<int>(engine::Clock::Get().PlaySeconds() - SentAt); }
};

// When --------------------------------------------------------------------------------------------

void AwardGraphicsLoader::Initialize(const Services& services) {
  _services.emplace(services);
  _web = &Owner().Add<core::WebRequestProvider>();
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
  for (const AwardEvent& award : _services->Awards.Data().MedalsEvents)
    if (award.state != AwardState::Hidden && award.resource_id.empty() &&
        !AwardInLoadOrQueue(award.id) && !_services->Packages.GetPath(award.id))
      missing.push_back(&award);
  std::ranges::stable_sort(missing, std::greater(), &AwardEvent::received_timestamp);
  for (const AwardEvent* award : missing) _run->Queue.push_back(award->id);
  LoadNext(_run);
}

void AwardGraphicsLoader::StopLoadingAwards() {
  _run->IsStopped = true;
  _run->Queue.clear();
  _run = std::make_shared<Run>();
}

// What --------------------------------------------------------------------------------------------

void AwardGraphicsLoader::LoadNext(const RunPtr& run) {
  if (!run->Batch.empty() || run->Queue.empty()) return;
  const auto limit = static_cast<std::size_t>(_services->Awards.Settings().LiveOpsAwardsLimit);
  const auto end = run->Queue.begin() + std::min(run->Queue.size(), limit);
  run->Batch.assign(run->Queue.begin(), end);
  run->Queue.erase(run->Queue.begin(), end);
  Start(LoadBatch(run));
}

engine::Routine AwardGraphicsLoader::LoadBatch(RunPtr run) {
  co_await engine::NextFrame();
  const core::IJsonProvider& json = _services->Json;
  const std::string coord = "api/coord";
  const Reader readHost = [&](const std::string& text) {
    const auto content = json.FromJson<CdnResponse>(text).content;
    if (!content || content->api.empty()) throw std::runtime_error("no host");
    _host = content->api.front();
  };
  if (_host.empty()) co_await Ask(run, coord, readHost);
  if (run->IsStopped) co_return;

  std::string awards = "api/v1/awards?id=";
  for (const std::string& id : run->Batch) awards += (awards.ends_with('=') ? "" : ",") + id;
  std::optional<std::vector<AwardsGraphicPackage>> packages;
  const Reader readPackages = [&](const std::string& text) {
    packages = json.FromJson<AwardsGraphicCatalog>(text).content;
    if (!packages) throw std::runtime_error("no packages");
  };
  if (!_host.empty()) co_await Ask(run, awards, readPackages);

  if (!packages) {  // the server is out of order: nobody waits for the others either
    Ids left = std::exchange(run->Batch, {});
    left.insert(left.end(), run->Queue.begin(), run->Queue.end());
    run->Queue.clear();
    Fail(run, left);
    co_return;
  }
  Ids unknown = run->Batch;
  std::erase_if(*packages, [&](const AwardsGraphicPackage& package) {
    const Ids wanted = Among(run->Batch, package);
    Remove(unknown, wanted);
    return wanted.empty();
  });
  Remove(run->Batch, unknown);
  Fail(run, unknown);
  for (AwardsGraphicPackage& package : *packages) Start(LoadPackage(run, std::move(package)));
  LoadNext(run);
}

engine::Routine AwardGraphicsLoader::Ask(const RunPtr& run, const std::string& path,
                                         const Reader& read) {
  const AwardsManagerSettings& settings = _services->Awards.Settings();
  for (std::size_t failures = 0;; ++failures) {
    const auto reply = Get(Join(_services->Url, path), settings.ConfigsTimeOut);
    while (!reply->Response) co_await engine::NextFrame();
    std::string error = reply->Response->Error;
    int seconds = reply->Seconds();
    try {
      if (error.empty()) {
        read(reply->Response->GetText());
        co_return;
      }
    } catch (const std::exception& exception) {
      error = exception.what();
      seconds = -1;
    }
    if (failures == 0)
      AwardsAnalytics::DownloadError(AwardsAnalytics::NoPackage, AwardsLoadFailReason::config_error,
                                     error, seconds);
    if (failures == settings.RequestDelays.size()) co_return;
    if (!_host.empty()) Fail(run, run->Batch);  // no host yet: nothing is lost
    co_await engine::RealSeconds(settings.RequestDelays[failures]);
    if (run->IsStopped) co_return;
  }
}

engine::Routine AwardGraphicsLoader::LoadPackage(RunPtr run, AwardsGraphicPackage package) {
  const AwardsManagerSettings& settings = _services->Awards.Settings();
  const bool isLate = run->IsStopped;
  const std::string url = Join(_host, package.url);
  for (std::size_t failures = 0;; ++failures) {
    const auto reply = Get(url, settings.ContentsTimeOut);
    while (!reply->Response) co_await engine::NextFrame();
    if (run->IsStopped && !isLate) co_return;

    std::string error = reply->Response->Error;
    if (error.empty() && !_services->Packages.Store(package, *reply->Response->Bytes))
      error = "damaged, or not saved";
    const Ids wanted = Among(run->Batch, package);
    if (error.empty()) {
      if (failures > 0)
        AwardsAnalytics::DownloadSuccess(package.id, reply->Seconds(),
                                         _services->Device.GetAvailableDiskMemoryBytes());
      Remove(run->Batch, wanted);
      Remove(run->Queue, Among(run->Queue, package));
      for (const AwardsGraphicPackageItem& item : package.awards) AwardLoaded.Raise(item.id);
      break;
    }
    if (failures == 0)
      AwardsAnalytics::DownloadError(package.id, AwardsLoadFailReason::content, error,
                                     reply->Seconds());
    // The first delay is for what leads here.
    const std::size_t next = failures + 1;
    const bool isLast = next >= settings.RequestDelays.size();
    if (isLast) Remove(run->Batch, wanted);
    Fail(run, wanted);
    if (isLast) break;
    co_await engine::RealSeconds(settings.RequestDelays[next]);
    if (run->IsStopped) co_return;
  }
  LoadNext(run);
}

std::shared_ptr<AwardGraphicsLoader::Reply> AwardGraphicsLoader::Get(const std::string& url,
                                                                     int timeOut) {
  const auto reply = std::make_shared<Reply>();
  _web->Get(url,
            {.TimeOut = timeOut,
             .LargestBody = core::LargestPackage,
             .Headers = {{"keep-alive", "timeout=" + std::to_string(timeOut) + ", max=1000"}}},
            [reply](const core::WebRequestResponse& response) { reply->Response = response; });
  return reply;
}

void AwardGraphicsLoader::Fail(const RunPtr& run, const Ids& ids) {
  if (run->IsStopped) return;
  for (const std::string& id : Ids(ids)) AwardLoadFail.Raise(id);
}

}  // namespace awards
