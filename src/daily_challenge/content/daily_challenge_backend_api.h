#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "core/content/content_source.h"
#include "daily_challenge/content/daily_challenge_content.h"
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

// Talks to the content service of the daily challenges, and to the hosts that it names. What comes
// is measured before it is handed on.
class DailyChallengeBackendApi {
 public:
  using Hosts = core::ContentReply<core::HostsReply>;
  using Catalogue = core::ContentReply<std::vector<DailyChallengeContent>>;

  DailyChallengeBackendApi(core::IWebRequestProvider& web, const DailyChallengeSettings& settings,
                           const core::IJsonProvider& json, const services::ILumoAppController& app,
                           const services::LumoAbController& ab)
      : _source(web, json, settings.Url), _settings(settings), _app(app), _ab(ab) {}

  // The hosts that packs are downloaded from, in the order in which they are tried.
  engine::RoutineFor<Hosts> RequestCdn(std::string previousHash) const;
  // The catalogue from one month to another, both given by their keys.
  engine::RoutineFor<Catalogue> RequestContent(std::string configHash, std::string appVersion,
                                               std::string fromDate, std::string toDate) const;
  // Nothing when the service does not say, or nonsense.
  engine::RoutineFor<std::optional<ServerTime>> RequestServerTime() const;
  // A pack, by its full address. It is given up when it stands still for three seconds.
  engine::RoutineFor<core::ContentReply<engine::Bytes>> RequestResource(
      std::string url, std::function<void(float)> onProgress) const;
  engine::RoutineFor<core::ContentReply<std::int64_t>> RequestFileSize(std::string url) const {
    return _source.AskSize(std::move(url));
  }

  // For events: the status of a refusal, "timeout" where nobody answered, nothing when all is well.
  static std::string ErrorOf(const core::WebRequestResponse& response);
  // Whether an entry of the catalogue can be used; what is wrong with it goes into an event.
  bool ValidateContent(const DailyChallengeContent& content) const;
  static bool VerifyServerTimeValid(const ServerTime& time) {
    return time.month >= 1 && time.month <= 12 && time.year < 10000;
  }

 private:
  core::WebHeaderList ContentHeaders(const std::string& appVersion, const std::string& fromDate,
                                     const std::string& toDate) const;

  const core::ContentSource _source;
  const DailyChallengeSettings& _settings;
  const services::ILumoAppController& _app;
  const services::LumoAbController& _ab;
};

}  // namespace daily_challenge
