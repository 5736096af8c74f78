/*
 * Sends the requests to the tournament service and passes the times in its answers on to the
 * shared time controller. Request posts a signed body, and its answer sets both the clock and the
 * next update before the caller's callback runs. RequestGet is unsigned and sets the clock only.
 * Once the controller is gone, an answer that still arrives is dropped.
 */
#include "tournaments/league/backend_controller_base.h"

#include "core/storage/hash_utils.h"
#include "core/util/text_extensions.h"
#include "engine/device/system.h"

namespace tournaments {
namespace {

constexpr int SecondsPerHour = 3600;

// The fallback is static because the controller keeps a reference to the result for its whole
// life.
const TournamentsServerLink& FindLink() {
  static const TournamentsServerLink Nowhere;
  const auto* link = core::ServerSettings::GetLinkObject<TournamentsServerLink>("Tournaments");
  return link ? *link : Nowhere;
}

}  // namespace

std::optional<std::int64_t> ReadTimeHeader(const core::WebRequestResponse& response,
                                           std::string_view name) {
  // A value that is no integer or fails IsTime counts as missing, so callers can use the result
  // without checking its range.
  const auto time = core::ParseInteger(response.GetHeader(name));
  return time && IsTime(*time) ? time : std::nullopt;
}

BackendControllerBase::BackendControllerBase(const TournamentsInitializationData& data,
                                             TimeStampController& time)
    : _data(data), _time(time), _link(FindLink()), _appId(data.AppController.Kaid()) {}

// The service has to join the parts in the same order to get the same hash. State "s", body "{}",
// token "t", prefix "p" and app id "a" give the SHA-256 of "s{}tpa".
std::string BackendControllerBase::Sign(const HeadersInfo& info, std::string_view body,
                                        const std::string& hashPrefix, const std::string& appId) {
  return core::HashUtils::GetHashDefaultEncoding(
      info.lastState + std::string(body) + info.authToken + hashPrefix + appId,
      core::HashAlgorithmType::SHA256);
}

core::WebRequestOptions BackendControllerBase::Options(const HeadersInfo& info) const {
  std::string error;
  // Codes below 1 mean that there is no error to report, and a message is then left out too. Code
  // 503 with the message "Busy" becomes "503,Busy".
  if (info.lastErrorCode >= 1) {
    error = std::to_string(info.lastErrorCode);
    if (!info.lastErrorMessage.empty()) error += "," + info.lastErrorMessage;
  }
  core::WebRequestOptions options{.TimeOut = _link.Timeout};
  const auto add = [&](const char* name, std::string value) {
    if (!value.empty()) options.Headers.emplace_back(name, std::move(value));
  };
  add("X-Lumo-Kuid", info.authToken);
  add("X-Lumo-Kaid", _appId);
  add("X-Lumo-Version", engine::system_info::AppVersion());
  add("X-Lumo-Ab", core::Joined(_data.AbController.ActualGroups(), ","));
  add("X-Lumo-State", info.lastState);
  // The first reason would otherwise be sent by its name, "empty"; as an empty string it is
  // dropped by add.
  add("X-Lumo-Action", info.reason == RequestReason::empty ? "" : engine::EnumName(info.reason));
  add("X-Lumo-Tournament", info.tournamentId);
  add("X-Lumo-Last-Error", std::move(error));
  return options;
}

std::int64_t BackendControllerBase::Request(const HeadersInfo& info,
                                            const engine::Json::Object& body, Callback callback) {
  // The text is made once, because the hash must cover exactly the bytes that are sent. An empty
  // body is signed as "" and no data is attached.
  const std::string text = body.empty() ? "" : engine::Json(body).ToText();
  core::WebRequestOptions options = Options(info);
  options.Headers.emplace_back("Content-Type", "application/json");
  options.Headers.emplace_back("X-Lumo-Hash", Sign(info, text, _link.HashPrefix, _appId));
  if (!text.empty()) options.Data = engine::ToBytes(text);
  // The times are read before the callback runs, so a delay that the callback sets replaces the
  // one from ReadNextUpdate.
  const auto request =
      _data.RequestsProvider.Post(_link.Link + "/2.0", std::move(options),
                                  [self = engine::Ref(this), callback = std::move(callback)](
                                      const core::WebRequestResponse& response) {
                                    if (!self) return;
                                    self->ReadTime(response);
                                    self->ReadNextUpdate(response);
                                    callback(response);
                                  });
  return request ? request->Id : 0;
}

void BackendControllerBase::RequestGet(const HeadersInfo& info) {
  _data.RequestsProvider.Get(_link.Link + "/timestamp", Options(info),
                             [self = engine::Ref(this)](const core::WebRequestResponse& response) {
                               if (self) self->ReadTime(response);
                             });
}

void BackendControllerBase::ReadTime(const core::WebRequestResponse& response) {
  // The second header is read only when the first gives no valid time; with neither, the clock
  // stays as it is.
  auto time = ReadTimeHeader(response, "X-Lumo-Time");
  if (!time) time = ReadTimeHeader(response, "X-Lumo-Timestamp");
  if (time) _time.UpdateTimeStamp(*time);
}

// Where the service does not say, it is asked again after some hours, whatever the clocks show.
void BackendControllerBase::ReadNextUpdate(const core::WebRequestResponse& response) {
  constexpr int Usual = 6;
  if (const auto time = ReadTimeHeader(response, "X-Lumo-Update-Time"))
    return _time.UpdateNextUpdateTimeStamp(*time);
  const int hours = _data.ConfigController.GetConfigValue("tournaments_next_update_h", Usual);
  // The usual 6 hours make 21600 seconds. A negative setting counts as 0, and the wide type keeps
  // a large one from overflowing.
  _time.SetNextRequestDelay(std::int64_t{std::max(0, hours)} * SecondsPerHour);
}

}  // namespace tournaments
