#pragma once
#include "tournaments/league/achievement_info.h"
#include "tournaments/league/tournaments_request_manager.h"

namespace tournaments {

// Knows who is logged in, and what the service has told of his tournaments. It asks when somebody
// logs in, when he comes back, when he has won, and whenever the service wants to be asked.
class TournamentsBackendController : public engine::Trackable {
 public:
  TournamentsBackendController(const TournamentsInitializationData& data,
                               TimeStampController& time);
  void Initialize();  // whoever wants to hear of the player adds himself before

  engine::Event<const std::string&> OnUserLogIn;  // his token
  engine::Event<> OnUserLogOut;
  engine::Event<> OnResponseUpdated;                // see Response
  engine::Event<> OnTournamentSingleUpdatedFailed;  // nothing new has come
  engine::Event<const std::vector<AchievementInfo>&> OnAchievementsReceived;

  // Null before the first answer.
  const BackendSingleResponse* Response() const { return _data.SingleResponse(); }

  void TrySendRequestToServer(RequestReason reason, std::string tournamentId = {});
  bool IsAsking() const { return _manager && _manager->HasActiveRequest(); }
  // The same; the callback hears once whether something has come.
  void RequestTournamentInfo(RequestReason reason, std::function<void(bool)> callback);
  // What there was to tell of the last tournament is told.
  void ClearTournamentFinishData() { _data.ClearResult(); }
  // What was kept from earlier, or has come now, can be seen: time to ask again.
  void OnTournamentAssetsLoaded();

 private:
  void OnAuth();
  void OnUserSession();
  void LogOut();
  void CreateManager(const std::string& token);
  void SendGamesOfOthers(const std::string& token);

  void OnResponse(const BackendSingleResponse& reply);
  void OnFail();
  void TellWaiting(bool isUpdated);
  void ScheduleNextSingleRequest();
  void OnForeground();
  void OnLevelCompleted(int score, std::int64_t localTime);

  const TournamentsInitializationData& _services;
  TimeStampController& _time;
  TournamentsManagerData _data;
  SavedGamesProvider _games;
  BackendControllerBase _backend;
  const TournamentsRequestManager::Services _requests;
  std::unique_ptr<TournamentsRequestManager> _manager;  // null while nobody is logged in
  std::vector<std::function<void(bool)>> _waiting;
  engine::RoutineHandle _nextRequest;
};

}  // namespace tournaments
