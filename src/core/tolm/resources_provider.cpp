#include "core/tolm/resources_provider.h"

#include <algorithm>
#include <charconv>

#include "core/storage/hash_utils.h"
#include "core/util/delayed_calls.h"
#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"

namespace core {
namespace {

constexpr int RequestStartedProgressValue = 1;
constexpr int CoordAvailableRequestProgressValue = 3;
constexpr int SublinkAvailableRequestProgressValue = 6;
constexpr int DeliveredProgressValue = 100;
constexpr double FileExistsTimeoutSeconds = 5;

struct ResourceResponseModel {
  std::string url;
  std::string sha256;  // of the resource; empty where the service does not tell
  using Described = engine::Fields<&ResourceResponseModel::url, &ResourceResponseModel::sha256>;
};

// Networks answer in a host's place, with a page to sign in or with half of a file.
bool IsWhole(const engine::Bytes& content, const std::string& sha256) {
  return sha256.empty() || HashUtils::GetHashUtf8Encoding(
                               {reinterpret_cast<const char*>(content.data()), content.size()},
                               HashAlgorithmType::SHA256) == sha256;
}

int ToNumber(const std::string& text) {
  int number = 0;
  const auto end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, number);
  return read.ec == std::errc() && read.ptr == end ? number : 0;
}

// What the service has told for good is not asked again.
bool NeedRetryByCode(const WebRequestResponse& response) {
  const std::string code = response.GetHeader("responseCode");
  return code != "200" && code != "304" && code != "404";
}

}  // namespace

// A resource on its way.
struct ResourcesProvider::Request {
  std::string ResourceId;
  int Priority = 0;
  ResourceCallbacks<engine::Bytes> Callbacks = {};
  bool NeedsBytes = false;  // or else it only brings the cache up to date
  bool IsSilent = false;    // a further try, which starts no others
  std::shared_ptr<TOLMRequest> Handle = {};

  bool HoldsSlot = false;
  bool IsRepeated = false;  // the service has said "unchanged" of what is not there
  std::string ETag = {};
  std::string Sha256 = {};
  int ExpirationSeconds = 0;

  void Report(int progress) const {
    if (Handle) Handle->SetProgress(progress);
  }
};

void ResourcesProvider::Initialize(const TOLMServerLink& link, const IJsonProvider& json,
                                   std::unique_ptr<IRequestsHeadersProvider> headers,
                                   int requestsQueueSize) {
  _link = &link;
  _json = &json;
  _headers = std::move(headers);
  _requestsQueueSize = requestsQueueSize;
  _web = &Owner().Add<WebRequestProvider>();
  _cache = std::make_unique<CacheController>(*this, json);
  _coord = std::make_unique<CoordController>(*this, *_web, link, *_cache, json);
  _coord->OnCDNsUpdated.Add<&ResourcesProvider::OnCDNsUpdated>(this);
}

// What others ask for ----------------------------------------------------------------------------

ResourcesProvider::RequestPtr ResourcesProvider::Refresh(const std::string& resourceId,
                                                         int priority) {
  return std::make_shared<Request>(Request{.ResourceId = resourceId, .Priority = priority});
}

std::optional<std::string> ResourcesProvider::GetResourcePath(const std::string& resourceId) {
  const auto path = _cache->ProvideResourcePath(resourceId);
  RequestResource(resourceId, 0);
  return path;
}

std::shared_ptr<TOLMRequest> ResourcesProvider::GetResourceAsBytesArray(
    const std::string& resourceId, ResourceCallbacks<engine::Bytes> callbacks, int priority) {
  const auto handle = std::make_shared<TOLMRequest>(++_lastResourceRequestId);
  const auto request = std::make_shared<Request>(Request{.ResourceId = resourceId,
                                                         .Priority = priority,
                                                         .Callbacks = std::move(callbacks),
                                                         .NeedsBytes = true,
                                                         .Handle = handle});
  _cache->ProvideResourceAsBytesArray(
      resourceId, _link->Timeout,
      [this, request](const engine::Bytes& bytes) {
        request->Report(DeliveredProgressValue);
        if (request->Callbacks.OnSuccess) request->Callbacks.OnSuccess(bytes);
        RequestResource(request->ResourceId, request->Priority);
      },
      [this, request] { Begin(request); });
  return handle;
}

std::shared_ptr<TOLMRequest> ResourcesProvider::GetResourcePath(
    const std::string& resourceId, ResourceCallbacks<std::string> callbacks, int priority) {
  const auto handle = std::make_shared<TOLMRequest>(++_lastResourceRequestId);
  if (const auto path = _cache->ProvideResourcePath(resourceId)) {
    handle->SetProgress(DeliveredProgressValue);
    if (callbacks.OnSuccess) callbacks.OnSuccess(*path);
    RequestResource(resourceId, priority);
    return handle;
  }
  // The bytes come before their file does.
  const auto onBytes = [this, resourceId, handle](std::function<void(const std::string&)> onPath,
                                                  std::function<void()> onFailed) {
    return [=, this](const engine::Bytes&) {
      Start(WaitForResourceExists(resourceId, [=](const std::string* path) {
        if (!path) return onFailed ? onFailed() : void();
        handle->SetProgress(DeliveredProgressValue);
        if (onPath) onPath(*path);
      }));
    };
  };
  Begin(std::make_shared<Request>(
      Request{.ResourceId = resourceId,
              .Priority = priority,
              .Callbacks = {.OnSuccess = onBytes(callbacks.OnSuccess, callbacks.OnFailed),
                            .OnFailed = callbacks.OnFailed,
                            .OnRetrySuccess = onBytes(callbacks.OnRetrySuccess, {})},
              .NeedsBytes = true,
              .Handle = handle}));
  return handle;
}

engine::Routine ResourcesProvider::WaitForResourceExists(
    std::string resourceId, std::function<void(const std::string*)> onEnd) {
  const double end = engine::Clock::Get().GameSeconds() + FileExistsTimeoutSeconds;
  const auto isThere = [&] {
    return !_cache->IsCachingResource(resourceId) && _cache->IsResourceCached(resourceId);
  };
  while (!isThere() && engine::Clock::Get().GameSeconds() < end) co_await engine::NextFrame();
  const auto path = isThere() ? _cache->ProvideResourcePath(resourceId) : std::nullopt;
  onEnd(path ? &*path : nullptr);
}

// The queue --------------------------------------------------------------------------------------

void ResourcesProvider::Begin(RequestPtr request) {
  request->Report(RequestStartedProgressValue);
  if (!request->IsSilent) StopRetries(request->ResourceId);
  if (!CacheController::IsValid(request->ResourceId)) return Fail(request, false);
  if (!WebTransfer::IsReachable(_link->Link)) return Fail(request, !_link->Link.empty());
  if (!_coord->HasCDNs()) {
    Wait(std::move(request));
    return _coord->ResetRequestCoordCooldown();
  }
  request->Report(CoordAvailableRequestProgressValue);
  HasSlot() ? AskForLink(request) : Wait(std::move(request));
}

void ResourcesProvider::Wait(RequestPtr request) {
  _waitList.push_back(request);
  if (_link->Timeout <= 0) return;
  InvokeAction(
      *this,
      [this, request] {
        if (std::erase(_waitList, request) > 0) Fail(request, true);
      },
      static_cast<float>(_link->Timeout));
}

// Of equally urgent ones the first.
void ResourcesProvider::TakeNext() {
  if (_waitList.empty() || !HasSlot() || !_coord->HasCDNs()) return;
  const auto next = std::ranges::max_element(_waitList, {}, &Request::Priority);
  const RequestPtr request = *next;
  _waitList.erase(next);
  request->IsSilent = false;
  AskForLink(request);
}

void ResourcesProvider::Release(Request& request) {
  if (!std::exchange(request.HoldsSlot, false)) return;
  --_requestsInProcessNow;
  TakeNext();
}

void ResourcesProvider::OnCDNsUpdated() {
  for (std::size_t i = _waitList.size(); i > 0; --i) TakeNext();
}

// Step 1: where it is ----------------------------------------------------------------------------

WebRequestOptions ResourcesProvider::Options() const {
  return {.TimeOut = _link->Timeout,
          .FirstByteDownloadedTimeOutSeconds = _link->RequestStartedTimeOutSeconds,
          .DownloadedBytesChangedTimeoutSeconds = _link->RequestDoesntProgressTimeOutSeconds};
}

WebHeaderList ResourcesProvider::Headers(const std::string& resourceId) {
  WebHeaderList headers{{"x-lumo-resource-id", resourceId}};
  const auto add = [&](const char* name, const std::string& value) {
    if (!value.empty()) headers.emplace_back(name, value);
  };
  add("x-lumo-ram", _headers->RAM() > 0 ? std::to_string(_headers->RAM()) : "");
  add("x-lumo-kaid", _headers->KAID());
  add("x-lumo-kuid", _headers->KUID());
  add("x-lumo-platform", _headers->Platform());
  add("x-lumo-app-version", _headers->AppVersion());
  add("x-lumo-screen-resolution", _headers->ScreenResolution());
  add("x-lumo-locale", _headers->Locale());
  const auto known = _cache->GetCachedResourceMeta(resourceId);
  if (known && known->ETag) add("If-None-Match", *known->ETag);
  return headers;
}

void ResourcesProvider::AskForLink(const RequestPtr& request) {
  if (!std::exchange(request->HoldsSlot, true)) ++_requestsInProcessNow;
  WebRequestOptions options = Options();
  options.Headers = Headers(request->ResourceId);
  _web->Get(_link->Link + "content", std::move(options),
            [this, request](const WebRequestResponse& response) { OnLink(request, response); });
}

void ResourcesProvider::OnLink(const RequestPtr& request, const WebRequestResponse& response) {
  if (!response.Success) return Fail(request, NeedRetryByCode(response));
  request->ExpirationSeconds = ToNumber(response.GetHeader("x-lumo-expiration-time"));
  if (!response.Bytes || response.Bytes->empty())
    return OnUnchanged(request, request->ExpirationSeconds);

  request->Report(SublinkAvailableRequestProgressValue);
  request->ETag = response.GetHeader("X-Lumo-Etag");
  ResourceResponseModel answer;
  engine::Guard("reading where a resource is",
                [&] { answer = _json->FromJson<ResourceResponseModel>(response.GetText()); });
  // The hosts may be gone meanwhile.
  if (answer.url.empty() || !_coord->HasCDNs()) return Fail(request, true);
  request->Sha256 = ToLower(answer.sha256);
  DownloadFrom(request, "/" + answer.url, {_coord->CDNs().begin(), _coord->CDNs().end()});
}

void ResourcesProvider::OnUnchanged(const RequestPtr& request, int expirationSeconds) {
  StopRetries(request->ResourceId);
  if (!request->NeedsBytes) {
    request->Report(DeliveredProgressValue);
    _cache->UpdateResourceExpirationSeconds(request->ResourceId, expirationSeconds);
    return Release(*request);
  }
  // The copy is not to be read: without it the service has to send it, or there is none.
  if (std::exchange(request->IsRepeated, true)) return Fail(request, true);
  _cache->ClearCachedResource(request->ResourceId);
  AskForLink(request);
}

// Step 2: the resource itself --------------------------------------------------------------------

void ResourcesProvider::DownloadFrom(const RequestPtr& request, const std::string& link,
                                     Hosts hosts) {
  const std::string host = hosts.front();
  hosts.pop_front();
  WebRequestOptions options = Options();
  options.LargestBody = LargestPackage;
  const auto download = _web->Get(
      host + link, std::move(options),
      [this, request, link, hosts = std::move(hosts)](const WebRequestResponse& response) {
        // A host that says nothing makes room for the next one.
        if (response.ServerTimedOut && !hosts.empty()) return DownloadFrom(request, link, hosts);
        OnDownloaded(request, response);
      });
  if (request->Handle && download) Start(Watch(request->Handle, download));
}

engine::Routine ResourcesProvider::Watch(std::shared_ptr<TOLMRequest> handle,
                                         std::shared_ptr<WebRequest> download) {
  do {
    co_await engine::NextFrame();
    handle->SetProgress(static_cast<int>(download->DownloadProgress() * 100));
  } while (handle->Progress() <= 99 && download.use_count() > 1);
}

void ResourcesProvider::OnDownloaded(const RequestPtr& request,
                                     const WebRequestResponse& response) {
  if (!response.Success || !response.Bytes) return Fail(request, NeedRetryByCode(response));
  if (!IsWhole(*response.Bytes, request->Sha256)) return Fail(request, true);
  Release(*request);
  StopRetries(request->ResourceId);
  CachedResourceMeta meta{
      .ExpirationSeconds = std::max(request->ExpirationSeconds, 0),
      .LastAccessTimeUtc = CacheController::WriteTime(engine::Clock::Get().UtcNow())};
  if (!request->ETag.empty()) meta.ETag = request->ETag;
  _cache->CacheResource(request->ResourceId, *response.Bytes, std::move(meta));
  request->Report(DeliveredProgressValue);
  if (request->Callbacks.OnSuccess) request->Callbacks.OnSuccess(*response.Bytes);
}

// When it fails ----------------------------------------------------------------------------------

void ResourcesProvider::Fail(const RequestPtr& request, bool isWorthRetry) {
  if (!isWorthRetry)
    StopRetries(request->ResourceId);
  else if (!request->IsSilent)
    StartRequestSilentRetries(*request);
  if (request->Callbacks.OnFailed) request->Callbacks.OnFailed();
  Release(*request);
}

void ResourcesProvider::StartRequestSilentRetries(const Request& request) {
  StopRetries(request.ResourceId);
  _retries[request.ResourceId] = Start(Retry(request.ResourceId, request.Priority,
                                             request.NeedsBytes, request.Callbacks.OnRetrySuccess));
}

void ResourcesProvider::StopRetries(const std::string& resourceId) {
  const auto found = _retries.find(resourceId);
  if (found == _retries.end()) return;
  found->second.Stop();
  _retries.erase(found);
}

engine::Routine ResourcesProvider::Retry(std::string resourceId, int priority, bool needsBytes,
                                         std::function<void(const engine::Bytes&)> onRetrySuccess) {
  for (const int delay : std::vector<int>(_link->RequestDelays)) {
    co_await engine::Seconds(delay);
    // What it tells may end this routine.
    const auto isOver = std::make_shared<bool>(false);
    Begin(std::make_shared<Request>(
        Request{.ResourceId = resourceId,
                .Priority = priority,
                .Callbacks = {.OnSuccess =
                                  [isOver, onRetrySuccess](const engine::Bytes& bytes) {
                                    *isOver = true;
                                    if (onRetrySuccess) onRetrySuccess(bytes);
                                  },
                              .OnFailed = [isOver] { *isOver = true; },
                              .OnRetrySuccess = onRetrySuccess},
                .NeedsBytes = needsBytes,
                .IsSilent = true}));
    while (!*isOver) co_await engine::NextFrame();
  }
  _retries.erase(resourceId);
}

}  // namespace core
