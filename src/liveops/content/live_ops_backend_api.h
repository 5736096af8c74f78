#pragma once
#include <optional>

#include "core/content/content_source.h"
#include "liveops/content/live_ops_config.h"
#include "liveops/content/live_ops_settings.h"

namespace liveops {

// Parameters of an address: UrlBuilder().AddParameter("id", "7") is "?id=7". An empty one is left
// out.
class UrlBuilder {
 public:
  explicit UrlBuilder(std::string url = {}) : _url(std::move(url)) {}
  UrlBuilder& AddParameter(std::string_view key, std::string_view value);
  const std::string& Url() const { return _url; }

 private:
  std::string _url;
  bool _isParameter = false;
};

// Talks to the service of events, and to the hosts that it names. What comes is measured before it
// is handed on.
class LiveOpsBackendApi {
 public:
  using Config = core::ContentReply<std::optional<LiveOpsConfig>>;
  using Hosts = core::ContentReply<core::HostsReply>;
  using Package = core::ContentReply<engine::Bytes>;

  LiveOpsBackendApi(core::IWebRequestProvider& web, const core::IJsonProvider& json,
                    const LiveOpsSettings& settings)
      : _source(web, json, settings.Url, "etag"), _settings(settings) {}

  // Whether it is worth asking.
  bool IsInternetConnection() const { return core::WebTransfer::IsReachable(_settings.Url); }

  // The events. There is no content where nothing has changed. `hash` is the tag of what is here.
  engine::RoutineFor<Config> RequestConfig(UrlBuilder query, std::string hash) const;
  // The hosts that packages are downloaded from.
  engine::RoutineFor<Hosts> RequestCdn(std::string hash) const;
  // A package, by its full address.
  engine::RoutineFor<Package> RequestResource(std::string url) const;
  // The texts of one event from a service of their own; nothing where `hash` is still right.
  engine::RoutineFor<Package> RequestLocalization(std::string url, std::string hash,
                                                  int eventId) const;
  engine::RoutineFor<core::ContentReply<std::int64_t>> RequestFileSize(std::string url) const {
    return _source.AskSize(std::move(url));
  }

 private:
  const core::ContentSource _source;
  const LiveOpsSettings& _settings;
};

}  // namespace liveops
