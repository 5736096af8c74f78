#include "stats/game/stats_events_sender.h"

#include "daily_challenge/contract/dc_level_info.h"
#include "liveops/contract/live_ops_level_info.h"
#include "puzzle/model/level_config.h"
#include "puzzle/model/level_statistics.h"
#include "stats/record/stats_time.h"

namespace stats {

namespace {

// What the statistics call a level; nothing for those that they leave out.
std::optional<ClientEventGameStart> Describe(const puzzle::ILevelMetaInfo* meta,
                                             const puzzle::LevelConfig& config) {
  using puzzle::GameType, puzzle::LevelDifficulty;
  const LevelDifficulty difficulty = config.Difficulty;
  if (difficulty == LevelDifficulty::Undefined || difficulty == LevelDifficulty::Fast ||
      difficulty == LevelDifficulty::Giant)
    return std::nullopt;
  ClientEventGameStart game;
  game.Timestamp = StatsTime::Now();
  game.LevelID = std::to_string(config.LevelId);
  game.Difficulty = static_cast<std::uint8_t>(difficulty);
  switch (ToGameType(meta)) {
    case GameType::Default:
    case GameType::SecretLevel:
      break;
    case GameType::DailyChallenge:
      game.GameType = StatsGameType::DC;
      break;
    case GameType::LiveOps: {
      const auto* level = dynamic_cast<const liveops::LiveOpsLevelInfo*>(meta);
      if (!level) return std::nullopt;
      game.GameType = StatsGameType::Events;
      game.EventId = std::to_string(level->EventId);
      game.LevelID = level->LOLevelId;
      break;
    }
    default:
      return std::nullopt;
  }
  return game;
}

}  // namespace

StatsEventsSender::StatsEventsSender(StatsManager& manager, puzzle::LevelEventsProvider& levels,
                                     daily_challenge::ISudokuDcController& days,
                                     awards::IAwardsAdapterEvents& events)
    : _manager(manager) {
  levels.LevelStarted.Add<&StatsEventsSender::OnStatsGameStart>(this);
  levels.LevelFinished.Add<&StatsEventsSender::OnStatsGameFinish>(this);
  days.MonthCompleted.Add<&StatsEventsSender::OnDcCupEarned>(this);
  events.OnEventAwardChanged.Add<&StatsEventsSender::OnLiveopsAwardChanged>(this);
}

void StatsEventsSender::OnStatsGameStart(const puzzle::ILevelMetaInfo* meta,
                                         const puzzle::LevelConfig& config) {
  if (const auto game = Describe(meta, config)) _manager.GStatsGameStart(*game);
}

void StatsEventsSender::OnStatsGameFinish(bool isWin, const puzzle::ILevelMetaInfo* meta,
                                          const puzzle::LevelConfig& config,
                                          const puzzle::LevelStatistics& statistics) {
  if (!isWin) return;
  if (const auto game = GetEventFinish(true, meta, config, statistics))
    _manager.GStatsGameFinish(*game);
}

std::optional<ClientEventGameFinish> StatsEventsSender::GetEventFinish(
    bool isWin, const puzzle::ILevelMetaInfo* meta, const puzzle::LevelConfig& config,
    const puzzle::LevelStatistics& statistics) {
  const auto level = Describe(meta, config);
  if (!level) return std::nullopt;
  ClientEventGameFinish game;
  game.Timestamp = level->Timestamp;
  game.GameType = level->GameType;
  game.Result = isWin ? ResultType::Win : ResultType::Lose;
  game.LevelID = level->LevelID;
  game.Difficulty = level->Difficulty;
  game.EventId = level->EventId;
  game.Mistakes = statistics.AllMistakes;
  game.GameTimeMs = static_cast<std::uint32_t>(double{statistics.TimePlayed} * 1000);
  if (game.GameType == StatsGameType::DC) {
    const auto* day = dynamic_cast<const daily_challenge::DcLevelInfo*>(meta);
    if (!day || day->Date == engine::DateTime()) return std::nullopt;
    game.DcDate = day->Date;
  }
  if (game.GameType == StatsGameType::Classic)
    game.Score = static_cast<std::uint32_t>(statistics.Score);
  return game;
}

void StatsEventsSender::OnDcCupEarned(const engine::DateTime& month) {
  ClientEventChallengeCupEarned cup;
  cup.Timestamp = month;
  cup.Year = month.Year();
  cup.Month = month.Month();
  _manager.GStatsCupEarned(cup);
}

void StatsEventsSender::OnLiveopsAwardChanged(const awards::AwardEvent& award) {
  if (!award.IsLiveOpsAward() || award.state != awards::AwardState::Accepted) return;
  ClientEventEventAwardEarned earned;
  earned.Timestamp = StatsTime::Now();
  earned.AwardId = award.id;
  earned.EventId = std::to_string(award.EventId);
  earned.EventType = award.IsPostcard ? 0 : 1;
  const int frame = static_cast<int>(award.FrameType) - 1;
  earned.AwardType = frame >= 0 && frame <= 2 ? frame : -1;
  earned.IsStackable = !award.IsPostcard;
  _manager.GStatsAwardEarned(earned);
}

}  // namespace stats
