/*
 * Turns records of the game's history, and accepted awards of events, into the reports that the
 * statistics manager counts. Take passes a batch to the manager together with a callback, and the
 * callback sends the records through Tell in their order. Starts and finishes both go through
 * Describe, so a level left out of one is left out of the other. Awards do not come from the
 * history but by a subscription made in the constructor.
 */
#include "stats/game/stats_events_sender.h"

#include "puzzle/contract/level_meta_info.h"
#include "stats/record/stats_time.h"

namespace stats {

using puzzle::GameRecord, puzzle::GameType, puzzle::LevelDifficulty;

namespace {

// What the statistics call a level; nothing for those that they leave out. They could not tell the
// levels of another board from these.
std::optional<ClientEventGameStart> Describe(const GameRecord& game) {
  if (game.Mode != puzzle::GameModeHelper::CurrentGameMode ||
      game.Difficulty == LevelDifficulty::Undefined || game.Difficulty == LevelDifficulty::Fast ||
      game.Difficulty == LevelDifficulty::Giant)
    return std::nullopt;
  ClientEventGameStart level;
  level.Timestamp = game.Time;
  level.LevelID = std::to_string(game.LevelId);
  level.Difficulty = static_cast<std::uint8_t>(game.Difficulty);
  // An ordinary level keeps the default game type of the report, and its number as the level's
  // name.
  if (game.Type == GameType::DailyChallenge) level.GameType = StatsGameType::DC;
  if (game.Type == GameType::LiveOps) {
    level.GameType = StatsGameType::Events;
    level.EventId = std::to_string(game.EventId);
    // Replaces the number set above: within an event a level goes by its own name, such as "b3".
    level.LevelID = game.EventLevel;
  }
  return level;
}

}  // namespace

StatsEventsSender::StatsEventsSender(StatsManager& manager, awards::IAwardsAdapterEvents& events)
    : _manager(manager) {
  events.OnEventAwardChanged.Add<&StatsEventsSender::OnLiveopsAwardChanged>(this);
}

// A loss by itself has waited for a second chance until the game ended: nobody was told of it.
void StatsEventsSender::Take(const std::vector<GameRecord>& games, bool isNow) {
  // The single loss must follow directly on the place already counted: with place 41, a loss with
  // Id 42 passes, one with Id 43 does not. If no place is known, the comparison is false and isNow
  // alone decides.
  const bool isOpenLoss = games.size() == 1 && games[0].What == GameRecord::Event::Lost &&
                          _manager.HistoryPlace() == games[0].Id - 1;
  _manager.TakeGames(isNow || isOpenLoss, [&] {
    for (const GameRecord& game : games) Tell(game);
  });
}

void StatsEventsSender::Tell(const GameRecord& game) {
  using enum GameRecord::Event;
  if (game.What == Started)
    if (const auto start = Describe(game)) _manager.GStatsGameStart(*start);
  if (game.What == Won || game.What == Lost)
    if (const auto finish = GetEventFinish(game)) _manager.GStatsGameFinish(*finish);
  if (game.What == Cup) {
    ClientEventChallengeCupEarned cup;
    // A cup is dated by the day that the record names, not by the time at which it was written;
    // year and month come from the same day.
    cup.Timestamp = game.Day;
    cup.Year = game.Day.Year();
    cup.Month = game.Day.Month();
    _manager.GStatsCupEarned(cup);
  }
}

std::optional<ClientEventGameFinish> StatsEventsSender::GetEventFinish(const GameRecord& game) {
  const auto level = Describe(game);
  if (!level) return std::nullopt;
  ClientEventGameFinish finish;
  finish.Timestamp = level->Timestamp;
  finish.GameType = level->GameType;
  finish.Result = game.What == GameRecord::Event::Won ? ResultType::Win : ResultType::Lose;
  finish.LevelID = level->LevelID;
  finish.Difficulty = level->Difficulty;
  finish.EventId = level->EventId;
  finish.Mistakes = game.AllMistakes;
  // Seconds become whole milliseconds, so 312 gives 312000. The product is formed in double,
  // because a float cannot hold every whole number above 16,777,216, which is about 4.7 hours in
  // milliseconds.
  finish.GameTimeMs = static_cast<std::uint32_t>(double{game.TimePlayed} * 1000);
  // Of an early game the day may be unknown; then it is that on which it was played.
  if (finish.GameType == StatsGameType::DC)
    finish.DcDate = game.Day == engine::DateTime() ? game.Time.Date() : game.Day;
  // For daily levels and events the score stays unset, which is not the same as a score of 0.
  if (finish.GameType == StatsGameType::Classic)
    finish.Score = static_cast<std::uint32_t>(game.Score);
  return finish;
}

void StatsEventsSender::OnLiveopsAwardChanged(const awards::AwardEvent& award) {
  // Other states of an award are passed over, so it is reported when it is accepted and not
  // before.
  if (!award.IsLiveOpsAward() || award.state != awards::AwardState::Accepted) return;
  ClientEventEventAwardEarned earned;
  earned.Timestamp = StatsTime::Now();
  earned.AwardId = award.id;
  earned.EventId = std::to_string(award.EventId);
  earned.EventType = award.IsPostcard ? 0 : 1;
  const int frame = static_cast<int>(award.FrameType) - 1;
  // Frame types 1, 2 and 3 become 0, 1 and 2; anything else, such as 0 or 4, becomes -1.
  earned.AwardType = frame >= 0 && frame <= 2 ? frame : -1;
  earned.IsStackable = !award.IsPostcard;
  _manager.GStatsAwardEarned(earned);
}

}  // namespace stats
