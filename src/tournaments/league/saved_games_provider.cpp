/*
 * Keeps won games on the disk until the service has taken them. A game starts with the player's
 * own time, gets the service's time once that is known, and is then handed out by its token.
 * Whoever sends games has to mark them with AddToPending and settle them with RemoveFromPending,
 * or they would be handed out again meanwhile.
 */
#include "tournaments/league/saved_games_provider.h"

#include <algorithm>

#include "tournaments/league/tournaments_migration.h"

namespace tournaments {

SavedGamesProvider::SavedGamesProvider(core::IDataProvider& data, const TimeStampController& time)
    : _data(data), _time(time) {
  // Comes before the read, so that games kept in the earlier layout can be read too.
  TournamentsApiMigration::ConvertGames(data);
  data.ReadRecord(Key, _games);
}

void SavedGamesProvider::SavePassedLevel(int score, std::string token, std::int64_t localTime) {
  if (score < 0) return;
  // Two games may be told at once, and clocks are set back.
  std::int64_t id = engine::Clock::Get().UtcNow().Ticks;
  while (std::ranges::count(_games, id, &TournamentsSavedGameResult::ResultId) > 0) ++id;
  // The id has to be unique by now: pending games and delivered ones are matched by it alone.
  _games.push_back({id, std::move(token), {{localTime, score}, false}});
  Save();
  TryApplyServerTimestamp();
}

void SavedGamesProvider::OverrideEmptyTokensForSavedGameResults(const std::string& token) {
  bool isChanged = false;
  for (TournamentsSavedGameResult& game : _games)
    if (game.Token.empty()) {
      game.Token = token;
      isChanged = true;
    }
  if (isChanged) Save();
}

void SavedGamesProvider::TryApplyServerTimestamp() {
  if (!_time.HasServerTimeStamp()) return;
  bool isChanged = false;
  for (auto& [id, token, result] : _games) {
    // The exchange sets the flag while it tests it, so a converted time is not shifted a second
    // time. An invalid game is passed over first and keeps its flag as it was.
    if (!result.IsValid() || std::exchange(result.hasServerTimeStamp, true)) continue;
    std::int64_t& time = result.GameInfo.time;
    time = _time.ApplyServerTimeStamp(time);
    if (time > TimeStampController::LocalTimeStamp()) time = _time.ServerTimeStamp();
    isChanged = true;
  }
  if (isChanged) Save();
}

std::map<std::string, SavedGamesProvider::Games> SavedGamesProvider::GetGameResultsToSendPerUser() {
  TryApplyServerTimestamp();
  std::map<std::string, Games> ready;
  for (const TournamentsSavedGameResult& game : _games)
    if (game.IsValid() && game.Result.hasServerTimeStamp && !_pending.contains(game.ResultId))
      ready[game.Token].push_back(game);
  return ready;
}

void SavedGamesProvider::AddToPending(const Games& games) {
  for (const TournamentsSavedGameResult& game : games) _pending.insert(game.ResultId);
}

// Games that were not delivered merely stop being pending and come again with the next
// GetGameResultsToSendPerUser.
void SavedGamesProvider::RemoveFromPending(const Games& games, bool isDelivered) {
  for (const TournamentsSavedGameResult& game : games) {
    _pending.erase(game.ResultId);
    if (isDelivered)
      std::erase_if(_games, [&](const auto& saved) { return saved.ResultId == game.ResultId; });
  }
  if (isDelivered && !games.empty()) Save();
}

}  // namespace tournaments
