/*
 * Holds one tournament as the player sees it: its dates, its state, the leaderboards with his
 * places, and his awards. Replies come in through UpdateWithResponse while it runs and through
 * UpdateWithResponse_Finished at its end; in between, TryCalculateState works the state out from
 * the service's clock. What may happen once per tournament, such as joining, finishing and several
 * reports, is guarded by flags in Data, which is kept under the tournament's id. Listeners are
 * told after the fields have been brought up to date.
 */
#include "tournaments/league/tournament_event.h"

#include <algorithm>

#include "tournaments/league/tournaments_analytics.h"
#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

using Progress = TournamentsEventProgress;

TournamentEvent::TournamentEvent(const TournamentResponse& reply, bool hasMaxScore,
                                 TournamentsController& controller)
    : Data(reply.uuid, controller.Data.DataProvider),
      _controller(controller),
      _id(reply.uuid),
      _hasMaxScore(hasMaxScore) {
  // The dates have to be there before the time is compared with them. A tournament that is over
  // already, or was reported before, is not reported as new.
  RetrieveInfo(reply.info);
  const std::int64_t now = _controller.TimeStamp.ServerTimeStamp();
  if (now >= _finishDate || Data.Progress().NewTournamentEventSend) return;
  TournamentsAnalytics::NewTournament(_name, now < _startDate ? "wait" : "active");
  Data.Set(&Progress::NewTournamentEventSend, true);
}

// News -------------------------------------------------------------------------------------------

void TournamentEvent::UpdateWithResponse(const TournamentResponse& reply,
                                         bool isUpdatedFromServer) {
  // A reply that does not come fresh from the service leaves the tournament waiting for one that
  // does.
  _isWaitingForUpdate = !isUpdatedFromServer;
  RetrieveInfo(reply.info);
  RetrieveCalibration(reply);
  RetrieveLeaderBoards(reply, isUpdatedFromServer);
  UpdateState();
  OnTournamentUpdated.Raise();
  // A silent tournament makes nobody a participant, nor does one in which the player still has
  // games to calibrate or has no points.
  if (_isSilent || !IsCalibrated() || !HasPoints() || Data.IsParticipant()) return;
  // Marked before the event is raised, so that an update from within a listener does not announce
  // him twice.
  Data.SetParticipant();
  _controller.OnBecameTournamentParticipant.Raise(_id);
}

void TournamentEvent::UpdateWithResponse_Finished(const TournamentResponse& reply) {
  _isWaitingForUpdate = false;
  _isFinished = true;
  RetrieveInfo(reply.info);
  _calibrationGamesLeft = std::max(0, reply.games_left);
  CheckCalibrationFinished(reply);
  RetrieveLeaderBoards(reply, true);
  RetrieveAchievements(reply);
  // Set by hand, because the service's word counts even if the clock has not reached the end, and
  // UpdateState changes nothing once _isFinished is set. FinishTournament comes after the
  // leaderboards and awards, which it reports.
  _state = TournamentState::Finished;
  FinishTournament();
  OnTournamentUpdated.Raise();
}

void TournamentEvent::RetrieveInfo(const std::optional<TournamentInfoResponse>& info) {
  if (!info) return;
  _startDate = info->start_time;
  _finishDate = info->end_time;
  _isSilent = info->is_silent;
  _name = info->name;
  if (!info->trophies) return;
  // The reply has the full list, so the old one goes first; otherwise each update would add the
  // same trophies again. A reply without trophies keeps those that are known.
  _trophies.clear();
  for (const TournamentTrophyResponse& trophy : *info->trophies)
    _trophies[ParseLeaderboardType(trophy.type)].emplace_back(ParseTrophyType(trophy.medal),
                                                              trophy.max_place);
  // The trophy for the fewest places comes first in each list; equal ones stay as the service has
  // them.
  for (auto& [type, trophies] : _trophies)
    std::ranges::stable_sort(trophies, {}, &Trophies::value_type::second);
}

// Whoever hears of his last game while the tournament runs is told that he has a place.
void TournamentEvent::RetrieveCalibration(const TournamentResponse& reply) {
  _calibrationGamesLeft = std::max(0, reply.games_left);
  if (_calibrationGamesLeft > 0) {
    // Just the first count is kept, so that the report at the end of calibration can tell how many
    // games it took.
    if (Data.Progress().InitialGamesToCalibrate == 0)
      Data.Set(&Progress::InitialGamesToCalibrate, _calibrationGamesLeft);
    Data.SetNeedShowCalibration(_state == TournamentState::Active);
  }
  CheckCalibrationFinished(reply);
}

void TournamentEvent::CheckCalibrationFinished(const TournamentResponse& reply) {
  // Both kinds of update come through here, so the stored flag keeps the report from being sent
  // again, after a restart too.
  if (!IsCalibrated() || Data.Progress().CalibrationEventSend) return;
  TournamentsAnalytics::TournamentCalibrationFinish(_name, Data.Progress().InitialGamesToCalibrate,
                                                    reply.score_group, reply.timezone);
  Data.Set(&Progress::CalibrationEventSend, true);
}

void TournamentEvent::RetrieveLeaderBoards(const TournamentResponse& reply,
                                           bool isUpdatedFromServer) {
  // Without scores the earlier leaderboards, places and changes stay as they are.
  if (!reply.scores || reply.scores->empty()) return;
  // The service knows of all games by now; what was kept from earlier does not.
  if (isUpdatedFromServer) Data.Set(&Progress::PendingScore, 0);
  // The places are noted before the lists are replaced, as the changes are worked out from both.
  std::vector<int> ranks;
  for (int i = 0; i < std::ssize(_leaderboards); ++i) ranks.push_back(GetPlayerRank(i));

  _leaderboards = {LeaderboardData::Create(LeaderboardType::total_score, *reply.scores)};
  if (_hasMaxScore)
    _leaderboards.push_back(LeaderboardData::Create(LeaderboardType::max_score, *reply.scores));
  // A player who is not in the list has -1, which counts as 0 here.
  _totalScore = std::max(0, GetPlayerScore(0));
  _rankDeltas.assign(_leaderboards.size(), 0);
  // Places count from 0 at the top, so a climb is positive: from 4 to 1 gives 3. With the first
  // leaderboards there are no earlier ranks, and the changes stay 0.
  for (int i = 0; i < std::ssize(ranks); ++i) _rankDeltas[i] = ranks[i] - GetPlayerRank(i);
}

void TournamentEvent::RetrieveAchievements(const TournamentResponse& reply) {
  // A reply without achievements does not take away those that are known.
  if (reply.achievements.empty()) return;
  _achievements.clear();
  for (const AchievementResponse& achievement : reply.achievements)
    if (achievement.IsValid()) _achievements.push_back(AchievementInfo::Create(achievement));
  std::ranges::stable_sort(_achievements, {}, &AchievementInfo::type);
}

void TournamentEvent::AddPendingScore(int score) {
  if (_state != TournamentState::Active) return;
  // The service has yet to hear of this game. Its score is added up on the player's side until
  // fresh scores set it back to 0; during calibration it is not counted.
  _isWaitingForUpdate = true;
  if (IsCalibrated()) Data.Set(&Progress::PendingScore, Data.Progress().PendingScore + score);
}

// Time -------------------------------------------------------------------------------------------

void TournamentEvent::UpdateState() {
  if (_isFinished) return;
  const std::int64_t now = _controller.TimeStamp.ServerTimeStamp();
  // The end is tested first and belongs to Finished, while the start still belongs to Pending:
  // from 100 to 200 it is Active from 101 to 199.
  _state = now >= _finishDate ? TournamentState::Finished
           : now > _startDate ? TournamentState::Active
                              : TournamentState::Pending;
}

void TournamentEvent::TryCalculateState() {
  if (_isStateLocked) return;
  UpdateState();
  OnTournamentUpdated.Raise();
}

void TournamentEvent::FinishTournament() {
  // The stored flag lets the event and the report out once, though the same final reply may come
  // again after a restart.
  if (Data.Progress().FinishEventSend) return;
  if (!_isSilent && IsCalibrated() && HasPoints())
    _controller.OnTournamentFinished.Raise(_id, GetPlayerRank(0));
  SendFinish();
  Data.Set(&Progress::FinishEventSend, true);
}

void TournamentEvent::SendFinish() const {
  std::map<LeaderboardType, std::string> places, awards;
  // Without calibration both maps stay empty, and the lookups below then give empty strings for
  // all four values.
  if (IsCalibrated()) {
    // Places are reported from 1, so a rank of 0 becomes "1".
    for (int i = 0; i < std::ssize(_leaderboards); ++i)
      places[_leaderboards[i].type] = std::to_string(GetPlayerRank(i) + 1);
    for (const AchievementInfo& achievement : _achievements)
      awards[achievement.type] = NameOf(achievement.medal);
  }
  using enum LeaderboardType;
  TournamentsAnalytics::TournamentFinish(_name, awards[total_score], places[total_score],
                                         awards[max_score], places[max_score]);
}

// The player's places ----------------------------------------------------------------------------

int TournamentEvent::GetPlayerRank(int leaderboard) const {
  // An index outside the lists and a player who has no row both give -1, which callers have to
  // expect.
  const auto* player = IsIn(leaderboard) ? _leaderboards[leaderboard].Player() : nullptr;
  return player ? player->Pos : -1;
}

int TournamentEvent::GetPlayerScore(int leaderboard) const {
  const auto* player = IsIn(leaderboard) ? _leaderboards[leaderboard].Player() : nullptr;
  return player ? player->Score : -1;
}

int TournamentEvent::GetRankDelta(int leaderboard) const {
  return IsIn(leaderboard) ? _rankDeltas[leaderboard] : -1;
}

bool TournamentEvent::LeaderboardProgressDiffers(int leaderboard) const {
  // Until he has visited the leaderboards there is nothing to compare with. If he saw ranks 3 and
  // 1 and now has 3 and 0, just the second list differs; a negative seen rank counts as not seen.
  const std::vector<int>& seen = Data.Progress().SeenPlayerRanks;
  if (!Data.VisitedLeaderboards() || seen.empty() || !IsIn(leaderboard)) return false;
  // The number of lists has changed since his visit, so the indexes no longer match and it counts
  // as news.
  if (seen.size() != _leaderboards.size()) return true;
  return seen[leaderboard] >= 0 && seen[leaderboard] != GetPlayerRank(leaderboard);
}

bool TournamentEvent::NeedShowBannerBadge() const {
  for (int i = 0; i < std::ssize(_leaderboards); ++i)
    if (LeaderboardProgressDiffers(i)) return true;
  return false;
}

// Storing the present rank makes LeaderboardProgressDiffers false for this list until his place
// changes again.
void TournamentEvent::OnLeaderboardVisited(int leaderboard) {
  if (IsIn(leaderboard))
    Data.SetSeen(leaderboard, GetPlayerRank(leaderboard), GetPlayerScore(leaderboard));
}

void TournamentEvent::OnBannerShown() {
  // The report and the call to Ui belong to the first showing; later ones end here.
  if (Data.IsBannerShown()) return;
  TournamentsAnalytics::ShowBannerFirst(_name);
  Data.SetBannerShown();
  _controller.Ui.OnBannerShown();
}

}  // namespace tournaments
