#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/storage/data_provider.h"
#include "tournaments/league/time_stamp_controller.h"
#include "tournaments/league/tournaments_response.h"

namespace tournaments {

// A won game, as the service is told.
struct TournamentsGameRequest {
  std::int64_t time = 0;  // seconds since 1970
  int score = 0;
  using Described = engine::Fields<&TournamentsGameRequest::time, &TournamentsGameRequest::score>;
};

struct SavedGameInfo {
  TournamentsGameRequest GameInfo;
  bool hasServerTimeStamp = false;  // its time is the service's; otherwise the player's own

  bool IsValid() const { return IsTime(GameInfo.time) && GameInfo.score >= 0; }
  using Described = engine::Fields<&SavedGameInfo::GameInfo, &SavedGameInfo::hasServerTimeStamp>;
};

struct TournamentsSavedGameResult {
  std::int64_t ResultId = 0;
  std::string Token;  // of the player; empty before there is one
  SavedGameInfo Result;

  bool IsValid() const { return ResultId >= 1 && !Token.empty() && Result.IsValid(); }
  using Described =
      engine::Fields<&TournamentsSavedGameResult::ResultId, &TournamentsSavedGameResult::Token,
                     &TournamentsSavedGameResult::Result>;
};

// Won games that the service does not know of yet. Each is on the disk before it is sent, as it is
// sent: with a time that was worked out anew it would count as another one. It goes once the
// service has taken it.
class SavedGamesProvider {
 public:
  using Games = std::vector<TournamentsSavedGameResult>;
  static constexpr const char* Key = "TournamentsSavedGameResults";

  SavedGamesProvider(core::IDataProvider& data, const TimeStampController& time);

  // Won at that time of the player's own clock.
  void SavePassedLevel(int score, std::string token, std::int64_t localTime);
  // Games that were won before there was a player are this one's.
  void OverrideEmptyTokensForSavedGameResults(const std::string& token);
  // The service's time is known: that of the games can be set right.
  void TryApplyServerTimestamp();

  // What can be sent now, by the players' tokens. It is held back until the answer is here.
  std::map<std::string, Games> GetGameResultsToSendPerUser();
  void AddToPending(const Games& games);
  void RemoveFromPending(const Games& games, bool isDelivered);

 private:
  void Save() {
    _data.SetValue(Key, _games);
    _data.ForceSave();
  }

  core::IDataProvider& _data;
  const TimeStampController& _time;
  Games _games;
  std::set<std::int64_t> _pending;  // by their ids
};

}  // namespace tournaments
