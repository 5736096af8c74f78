#pragma once
#include "tournaments/league/backend_error_response_controller.h"
#include "tournaments/league/saved_games_provider.h"
#include "tournaments/league/tournaments_manager_data.h"

namespace tournaments {

// Talks to the service for the player who is logged in, one request at a time. Each tells what he
// has won meanwhile.
class TournamentsRequestManager : public engine::Trackable {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    const ITournamentsAppStateSender& Game;
    BackendControllerBase& Backend;
    TimeStampController& Time;
    TournamentsManagerData& Data;
    SavedGamesProvider& Games;
  };
  TournamentsRequestManager(std::string token, const Services& services)
      : _services(services), _token(std::move(token)), _errors(services.Time) {}

  engine::Event<const BackendSingleResponse&> OnResponseSuccess;
  engine::Event<> OnResponseFail;
  engine::Event<> OnResponseRetry;  // worth another try, after the delay that the clock has

  // Nothing while there is no answer to the last one. The id is that of a tournament that an
  // earlier edition has joined.
  void SendRequestToServer(RequestReason reason, std::string tournamentId = {});
  bool HasActiveRequest() const { return _isWaiting; }
  void CancelActiveRequest();

  // Another player's games, and nothing else. They are tried again when somebody logs in.
  static void SendGames(const Services& services, const std::string& token,
                        const SavedGamesProvider::Games& games);

 private:
  using Games = SavedGamesProvider::Games;
  engine::Json::Object Describe(LastRequestData& told) const;
  void EndRequest(bool isDelivered);
  void OnResponse(const core::WebRequestResponse& response, RequestReason reason,
                  LastRequestData told);

  const Services _services;
  const std::string _token;
  BackendErrorResponseController _errors;
  bool _isWaiting = false;  // for the answer to this request, which tells of these games
  std::int64_t _activeRequestId = 0;
  Games _sent;
};

}  // namespace tournaments
