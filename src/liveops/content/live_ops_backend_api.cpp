/*
 * Builds the requests to the service of events and its hosts, and hands the replies on from
 * coroutines. Each request takes its timeout from the settings, one for configs or one for
 * content. Those that are given the tag of what is here also pass through TellWhetherNew, before
 * anything is sent.
 */
#include "liveops/content/live_ops_backend_api.h"

#include "engine/device/device_profile.h"
#include "engine/device/system.h"

namespace liveops {
namespace {

using core::WebRequestOptions;

// As an address may have it: all but plain letters and digits by their numbers.
std::string Escaped(std::string_view text) {
  constexpr std::string_view Digits = "0123456789ABCDEF", Plain = "-_.~";
  std::string escaped;
  // Unsigned, as a negative char would give a negative index into Digits. It goes byte by byte: a
  // blank becomes "%20", and a letter of two bytes in UTF-8, such as C3 A9, becomes "%C3%A9".
  for (const unsigned char c : text) {
    const bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    if (isLetter || (c >= '0' && c <= '9') || Plain.find(static_cast<char>(c)) != Plain.npos)
      escaped += static_cast<char>(c);
    else
      escaped += {'%', Digits[c / 16], Digits[c % 16]};
  }
  return escaped;
}

// The service compares no tags: it wants to know who has nothing yet.
void TellWhetherNew(WebRequestOptions& options, const std::string& hash) {
  if (hash.empty()) options.Headers.emplace_back("etag", "new");
}

}  // namespace

UrlBuilder& UrlBuilder::AddParameter(std::string_view key, std::string_view value) {
  // A pair without a key or value leaves before _isParameter is touched, so the first pair that is
  // kept still gets the "?".
  if (key.empty() || value.empty()) return *this;
  _url += (std::exchange(_isParameter, true) ? "&" : "?") + Escaped(key) + "=" + Escaped(value);
  return *this;
}

// The routines take their texts by value, as a reference could dangle while they are suspended.
// The object itself is not copied and must outlive them.
engine::RoutineFor<LiveOpsBackendApi::Config> LiveOpsBackendApi::RequestConfig(
    UrlBuilder query, std::string hash) const {
  WebRequestOptions options{
      .TimeOut = _settings.RequestTimeoutConfigs,
      .Headers = {{"connection", "keep-alive"},
                  {"x-lumo-kaid", std::to_string(_settings.AppId)},
                  {"x-lumo-version", engine::system_info::AppVersion()},
                  {"x-lumo-module-version", LiveOpsSettings::Version},
                  {"x-lumo-screen-resolution", engine::DeviceProfile::Current().Resolution()}}};
  TellWhetherNew(options, hash);
  co_return co_await _source.Ask<std::optional<LiveOpsConfig>>("api/v1/event" + query.Url(), "",
                                                               options);
}

engine::RoutineFor<LiveOpsBackendApi::Hosts> LiveOpsBackendApi::RequestCdn(std::string hash) const {
  WebRequestOptions options = core::Patience(_settings.RequestTimeoutConfigs);
  TellWhetherNew(options, hash);
  co_return co_await _source.Ask<core::HostsReply>("api/coord", "", options);
}

engine::RoutineFor<LiveOpsBackendApi::Package> LiveOpsBackendApi::RequestResource(
    std::string url) const {
  WebRequestOptions options = core::Patience(_settings.RequestTimeoutContent);
  co_return co_await _source.AskPackage(std::move(url), options);
}

engine::RoutineFor<LiveOpsBackendApi::Package> LiveOpsBackendApi::RequestLocalization(
    std::string url, std::string hash, int eventId) const {
  WebRequestOptions options = core::Patience(_settings.RequestTimeoutContent);
  options.Headers.emplace_back("x-lumo-kaid", std::to_string(_settings.AppId));
  TellWhetherNew(options, hash);
  const std::string path = std::to_string(eventId) + "/localization";
  auto reply = co_await _source.AskFile(core::JoinUrl(std::move(url), path), options);
  // Without new content the caller gets its own hash back as the tag, so the tag belongs to what
  // it holds. The hash may be moved only here, after TellWhetherNew has read it.
  if (reply.Response.Code == core::ContentSource::NotModified) {
    reply.Content.reset();
    reply.Tag = std::move(hash);
  }
  co_return reply;
}

}  // namespace liveops
