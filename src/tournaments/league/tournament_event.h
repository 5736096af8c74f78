#pragma once
#include <map>

#include "engine/base/event.h"
#include "tournaments/league/achievement_info.h"
#include "tournaments/league/leaderboard_data.h"
#include "tournaments/league/tournament_event_data.h"

namespace tournaments {

class TournamentsController;

// It is yet to begin, it runs, it is over.
enum class TournamentState { Pending, Active, Finished };

// The player's tournament, as the service has told it. Times are the service's, seconds since 1970;
// places count from 0.
class TournamentEvent : public engine::Trackable {
 public:
  TournamentEvent(const TournamentResponse& reply, bool hasMaxScore,
                  TournamentsController& controller);

  engine::Event<> OnTournamentUpdated;

  const std::string& Id() const { return _id; }
  const std::string& Name() const { return _name; }  // by which reports know it
  std::int64_t StartDate() const { return _startDate; }
  std::int64_t FinishDate() const { return _finishDate; }
  TournamentState State() const { return _state; }
  bool IsSilent() const { return _isSilent; }      // the player does not see it
  bool IsFinished() const { return _isFinished; }  // the service has told how it has ended

  // Before he has a place, the player has to win some games.
  int CalibrationGamesLeft() const { return _calibrationGamesLeft; }
  bool IsCalibrated() const { return _calibrationGamesLeft == 0; }
  bool HasPoints() const { return _totalScore > 0; }
  int TotalScore() const { return _totalScore; }  // as the service knows it
  int LocalTotalScore() const { return _totalScore + Data.Progress().PendingScore; }
  // What is shown may be out of date: it was kept from earlier, or he has won since.
  bool WaitingForUpdate() const { return _isWaitingForUpdate; }

  // The sums of all scores, and then the best games, if there is such a list.
  const std::vector<LeaderboardData>& Leaderboards() const { return _leaderboards; }
  // The player's; -1 when there is no such list, or he is not in it.
  int GetPlayerRank(int leaderboard) const;
  int GetPlayerScore(int leaderboard) const;
  int GetRankDelta(int leaderboard) const;  // places up since the last news, or down if negative
  // His place is another one than when he last looked there.
  bool LeaderboardProgressDiffers(int leaderboard) const;
  bool NeedShowBannerBadge() const;  // in any of them
  // The player sees them for the first time, and then each of them.
  void MarkLeaderboardsVisited() { Data.SetVisitedLeaderboards(int(_leaderboards.size())); }
  void OnLeaderboardVisited(int leaderboard);

  // The trophies of a list, each with the last place (from 1) that wins it; the best one first.
  using Trophies = std::vector<std::pair<TrophyType, int>>;
  const std::map<LeaderboardType, Trophies>& AvailableTrophies() const { return _trophies; }
  const std::vector<AchievementInfo>& Achievements() const { return _achievements; }  // at the end

  void OnBannerShown();  // reports the first time

  TournamentEventData Data;
  bool ForceShowFinishPopUp = false;  // the player has asked how it has ended
  bool SkipTournamentUpdate = false;  // he is being told

  // For the module -------------------------------------------------------------------------------
  void UpdateWithResponse(const TournamentResponse& reply, bool isUpdatedFromServer);
  void UpdateWithResponse_Finished(const TournamentResponse& reply);
  // It has begun or ended, maybe. Not while the state is locked: its screens are not there.
  void TryCalculateState();
  void LockState(bool isLocked) { _isStateLocked = isLocked; }
  void AddPendingScore(int score);
  void OnDestroyed() { Data.Delete(); }

 private:
  void RetrieveInfo(const std::optional<TournamentInfoResponse>& info);
  void RetrieveCalibration(const TournamentResponse& reply);
  void RetrieveLeaderBoards(const TournamentResponse& reply, bool isUpdatedFromServer);
  void RetrieveAchievements(const TournamentResponse& reply);
  void CheckCalibrationFinished(const TournamentResponse& reply);
  void UpdateState();
  void FinishTournament();
  void SendFinish() const;
  bool IsIn(int leaderboard) const {
    return leaderboard >= 0 && leaderboard < std::ssize(_leaderboards);
  }

  TournamentsController& _controller;
  const std::string _id;
  const bool _hasMaxScore;
  std::string _name;
  std::int64_t _startDate = 0, _finishDate = 0;
  TournamentState _state = TournamentState::Pending;
  bool _isSilent = false, _isFinished = false, _isWaitingForUpdate = false, _isStateLocked = false;
  int _calibrationGamesLeft = 0;
  int _totalScore = 0;
  std::vector<LeaderboardData> _leaderboards;
  std::vector<int> _rankDeltas;  // a place for each of them
  std::map<LeaderboardType, Trophies> _trophies;
  std::vector<AchievementInfo> _achievements;
};

}  // namespace tournaments
