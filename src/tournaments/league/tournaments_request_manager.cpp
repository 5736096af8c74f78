/*
 * Builds a request from what has changed since the last one that was answered, adds the games won,
 * and turns the outcome into events. SendRequestToServer works on a copy of the last request, and
 * OnResponse stores that copy once the reply could be read. The reply itself is not stored here
 * but handed to the listeners of OnResponseSuccess. Games are pending from the sending until
 * EndRequest releases them.
 */
#include "tournaments/league/tournaments_request_manager.h"

#include <algorithm>

#include "core/web/header_validator.h"

namespace tournaments {
namespace {

using engine::Json;

// Whole hours.
int TimeZone() {
  // The division cuts towards zero and the clamp bounds the rest: an offset of +5:30 gives 5,
  // -3:30 gives -3, and +13 gives 12.
  constexpr std::int64_t Farthest = 12, TicksPerHour = 3600 * engine::DateTime::TicksPerSecond;
  const engine::DateTime now = engine::Clock::Get().Now();
  const std::int64_t hours = (now.Ticks - now.ToUtc().Ticks) / TicksPerHour;
  return static_cast<int>(std::clamp(hours, -Farthest, Farthest));
}

Json ToJson(const SavedGamesProvider::Games& games) {
  Json::Array list;
  for (const TournamentsSavedGameResult& game : games) {
    const auto& [time, score] = game.Result.GameInfo;
    list.emplace_back(Json::Object{{"time", Json(time)}, {"score", Json(std::int64_t{score})}});
  }
  return Json(std::move(list));
}

}  // namespace

// What the service does not know yet.
Json::Object TournamentsRequestManager::Describe(LastRequestData& told) const {
  // In a first request the defaults in told are no knowledge of the service. A player at offset 0
  // equals the default timezone of 0, and without this flag it would not be sent.
  const bool isFirst = !_services.Data.LastRequest();
  Json::Object body;
  const std::string name = _services.Game.AuthUserInfo().name;
  if (!name.empty() && name != told.username) body.emplace_back("username", told.username = name);
  const auto add = [&](const char* key, int& known, int value) {
    if (isFirst || known != value) body.emplace_back(key, Json(std::int64_t{known = value}));
  };
  add("timezone", told.timezone, TimeZone());
  if (_services.Game.ScoreGroup() > 0)
    add("score_group", told.score_group, _services.Game.ScoreGroup());
  return body;
}

void TournamentsRequestManager::SendRequestToServer(RequestReason reason,
                                                    std::string tournamentId) {
  if (std::exchange(_isWaiting, true)) return;
  if (reason == RequestReason::upgrade && tournamentId.empty()) reason = RequestReason::session;
  const LastRequestData* last = _services.Data.LastRequest();
  // A copy, because Describe writes the new values into it. If the request fails, the stored
  // record is unchanged and the next request tells the same differences again.
  LastRequestData told = last ? *last : LastRequestData();
  Json::Object body = Describe(told);
  _sent = _services.Games.GetGameResultsToSendPerUser()[_token];
  if (!_sent.empty()) body.emplace_back("games", ToJson(_sent));
  _services.Games.AddToPending(_sent);

  _activeRequestId = _services.Backend.Request(
      {_token, told.serverState, reason, std::move(tournamentId), _errors.LastErrorCode(),
       _errors.LastErrorMessage()},
      body, [self = engine::Ref(this), reason, told](const core::WebRequestResponse& response) {
        if (self) self->OnResponse(response, reason, told);
      });
}

void TournamentsRequestManager::OnResponse(const core::WebRequestResponse& response,
                                           RequestReason reason, LastRequestData told) {
  // Comes before the events, so that a listener may send the next request at once; while
  // _isWaiting is set it would be ignored. The games are released by the success of the transfer,
  // whether or not the reply can be read.
  EndRequest(response.Success);
  if (!response.Success) {
    OnResponseFail.Raise();
    if (reason != RequestReason::empty) _errors.ResetRetries();
    if (_errors.RegisterFail(response)) OnResponseRetry.Raise();
    return;
  }
  _errors.RegisterSuccess();
  auto reply = BackendSingleResponse::Read(response.GetText(), _services.Data.SingleResponse());
  if (!reply) {
    OnResponseFail.Raise();
    OnResponseRetry.Raise();
    return;
  }
  told.serverState = response.GetHeader("X-Lumo-State");
  // One that could not be sent back would end all requests.
  if (core::HeaderValidator::ValidateHeaderKeyValue("X-Lumo-State", told.serverState) !=
      core::HeaderErrorType::None)
    told.serverState.clear();
  // Stored before the event, so that listeners already find the new record.
  _services.Data.SetLastRequest(std::move(told));
  OnResponseSuccess.Raise(*reply);
}

void TournamentsRequestManager::CancelActiveRequest() {
  if (!_isWaiting) return;
  _services.Backend.Abort(_activeRequestId);
  EndRequest(false);
}

void TournamentsRequestManager::EndRequest(bool isDelivered) {
  _isWaiting = false;
  _services.Games.RemoveFromPending(std::exchange(_sent, {}), isDelivered);
}

void TournamentsRequestManager::SendGames(const Services& services, const std::string& token,
                                          const Games& games) {
  services.Games.AddToPending(games);
  // The answer may come after the caller has returned, so the games are copied into the callback.
  // The provider is held by reference and must outlive the request.
  services.Backend.Request({token, {}, RequestReason::game}, {{"games", ToJson(games)}},
                           [&all = services.Games, games](const auto& response) {
                             all.RemoveFromPending(games, response.Success);
                           });
}

}  // namespace tournaments
