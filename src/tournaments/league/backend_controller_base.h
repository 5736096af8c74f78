#pragma once
#include "core/web/server_settings.h"
#include "engine/base/json.h"
#include "tournaments/league/time_stamp_controller.h"
#include "tournaments/league/tournaments_contracts.h"

namespace tournaments {

// The service of tournaments. It answers nobody who can't sign with the prefix: 14 characters that
// are never sent or logged themselves.
struct TournamentsServerLink : core::BaseServerLink {
  std::string HashPrefix;
  using Described = engine::Extends<BaseServerLink, &TournamentsServerLink::HashPrefix>;
};
inline const bool TournamentsServerLinkKnown = engine::Know<TournamentsServerLink>();

// Why the service is asked; it is told these names, but for the first.
enum class RequestReason { empty, click, game, upgrade, relogin, session };

// What a request says of the player and of the last one. Whatever is empty is left out.
struct HeadersInfo {
  std::string authToken;
  std::string lastState = {};  // as the service told it
  RequestReason reason = RequestReason::empty;
  std::string tournamentId = {};  // one that an earlier edition has joined
  int lastErrorCode = 0;
  std::string lastErrorMessage = {};
};

// A time that an answer tells in a header; nothing when there is none.
std::optional<std::int64_t> ReadTimeHeader(const core::WebRequestResponse& response,
                                           std::string_view name);

// Sends signed requests to the service, and sets the clock by whatever it answers.
class BackendControllerBase : public engine::Trackable {
 public:
  BackendControllerBase(const TournamentsInitializationData& data, TimeStampController& time);

  // How the player's tournaments stand; an empty body tells the service nothing new. The answer is
  // the request's id, or 0 when it could not start.
  using Callback = core::IWebRequestProvider::Callback;
  std::int64_t Request(const HeadersInfo& info, const engine::Json::Object& body,
                       Callback callback);
  // What the time is, and nothing else.
  void RequestGet(const HeadersInfo& info);
  void Abort(std::int64_t requestId) { _data.RequestsProvider.Abort(requestId); }

  // Shows the service that a request comes from the game.
  static std::string Sign(const HeadersInfo& info, std::string_view body,
                          const std::string& hashPrefix, const std::string& appId);

 private:
  core::WebRequestOptions Options(const HeadersInfo& info) const;
  void ReadTime(const core::WebRequestResponse& response);
  void ReadNextUpdate(const core::WebRequestResponse& response);

  const TournamentsInitializationData& _data;
  TimeStampController& _time;
  const TournamentsServerLink& _link;
  const std::string _appId;
};

}  // namespace tournaments
