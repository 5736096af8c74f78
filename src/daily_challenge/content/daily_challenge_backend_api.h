#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "core/container/failures.h"
#include "core/storage/json_provider.h"
#include "core/web/web_request_provider.h"
#include "daily_challenge/content/daily_challenge_content.h"
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "daily_challenge/progress/daily_challenge_settings.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/session/lumo_app_controller.h"

namespace daily_challenge {

// The month that it is where the content service stands.
struct ServerTime {
  std::uint8_t month = 0;
  std::uint16_t year = 0;
  using Described = engine::Fields<&ServerTime::month, &ServerTime::year>;
};

// A file on its way, for whoever looks at it once a frame.
struct ResourceRequest {
  std::shared_ptr<core::WebRequest> Request;
  std::optional<core::WebRequestResponse> Response;  // once it is done

  float Progress() const { return Request ? Request->DownloadProgress() : 0; }
};

// Talks to the content service of the daily challenges, and to the hosts that it names. What comes
// is measured before it is handed on, and each question is answered once.
class DailyChallengeBackendApi {
 public:
  // The reply, or nothing where the service has nothing newer; and its tag, by which it knows that
  // the next time.
  template <class Reply>
  using RequestResult = std::function<void(std::optional<Reply>, const std::string& hash)>;
  using DailyChallengeCdnRequestResult = RequestResult<std::vector<std::string>>;
  using DailyChallengeConfigRequestResult = RequestResult<std::vector<DailyChallengeContent>>;

  DailyChallengeBackendApi(core::IWebRequestProvider& web, const DailyChallengeSettings& settings,
                           bool isGraphics2DStyle, const core::IJsonProvider& json,
                           const services::ILumoAppController& app,
                           const services::LumoAbController& ab)
      : _web(web),
        _settings(settings),
        _isGraphics2DStyle(isGraphics2DStyle),
        _json(json),
        _app(app),
        _ab(ab) {}

  // The hosts that packs are downloaded from, in the order in which they are tried.
  void RequestCdn(const std::string& url, const std::string& previousHash,
                  core::FallbackDelegate onError, DailyChallengeCdnRequestResult onComplete);
  // The catalogue from one month to another, both given by their keys.
  void RequestContent(const std::string& url, const std::string& configHash,
                      const std::string& appVersion, const std::string& fromDate,
                      const std::string& toDate, core::FallbackDelegate onError,
                      DailyChallengeConfigRequestResult onComplete);
  // Nothing when the service does not say, or nonsense.
  void RequestServerTime(const std::string& url,
                         std::function<void(std::optional<ServerTime>)> onComplete);
  // A file, by its full address. It is given up when it stands still for three seconds.
  std::shared_ptr<ResourceRequest> RequestResource(const std::string& url);
  void RequestFileSize(const std::string& url, core::FallbackDelegate onError,
                       std::function<void(std::int64_t)> onComplete);

  // Whether an entry of the catalogue can be used; what is wrong with it goes into an event.
  bool ValidateContent(const DailyChallengeContent& content) const;
  static bool VerifyServerTimeValid(const ServerTime& time) {
    return time.month >= 1 && time.month <= 12 && time.year < 10000;
  }

  static std::string Join(const std::string& address, const std::string& path) {
    return address + (address.ends_with('/') ? "" : "/") + path;
  }

 private:
  core::WebHeaderList ContentHeaders(const std::string& appVersion, const std::string& fromDate,
                                     const std::string& toDate) const;

  core::IWebRequestProvider& _web;
  const DailyChallengeSettings& _settings;
  const bool _isGraphics2DStyle;
  const core::IJsonProvider& _json;
  const services::ILumoAppController& _app;
  const services::LumoAbController& _ab;
};

}  // namespace daily_challenge
