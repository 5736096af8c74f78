/*
 * Adds one started or finished game to the statistics in memory. A game goes into four lists,
 * which are divided by day, kind and difficulty or by some of these, and a missing record is made
 * on the way. The single DataCollapsed is updated apart from them. No trace of the single game is
 * kept to compare with, so the caller has to pass each game once; nothing is saved here either.
 */
#include "stats/record/stats_records.h"

#include <algorithm>

#include "stats/record/stats_time.h"

namespace stats {

using Records = std::vector<StatsMemoryItem>;

namespace {

// The record of that day, kind and difficulty; made when there is none. What the list is not
// divided by is 0. The latest ones come last.
StatsMemoryItem& Find(Records& records, std::uint32_t day, std::uint8_t gameType,
                      std::uint8_t difficulty) {
  const auto found = std::find_if(records.rbegin(), records.rend(), [&](const auto& record) {
    return record.StartSummaryDate == day && record.GameType == gameType &&
           record.Difficulty == difficulty;
  });
  if (found != records.rend()) return *found;
  // Growing the list can move its records, so a reference from an earlier Find in the same list
  // may no longer hold.
  records.push_back({.StartSummaryDate = day, .GameType = gameType, .Difficulty = difficulty});
  return records.back();
}

template <class Game, class Action>
void ForEachRecord(StatsData& data, const Game& game, Action action) {
  // Type 2 and difficulty 3 give the keys (day, 2, 3), (0, 2, 3), (0, 0, 3) and (0, 2, 0). The
  // action runs four times, so what counts once a game must stay outside it.
  const auto type = static_cast<std::uint8_t>(game.GameType);
  const std::uint8_t difficulty = game.Difficulty;
  action(Find(data.Data, StatsTime::ToUnixTimestampDate(game.Timestamp), type, difficulty));
  action(Find(data.DataOverall, 0, type, difficulty));
  action(Find(data.DataOverallSharedDifficult, 0, 0, difficulty));
  action(Find(data.DataOverallSharedMode, 0, type, 0));
}

void Touch(auto& record) {
  record.ActualizeDateUnixSeconds = StatsTime::UtcNow();
  record.ActualizeSource = ActualizeSource::Local;
}

void Raise(std::uint32_t& best, std::uint32_t value) { best = std::max(best, value); }

// The running mean of all wins, in whole numbers. A damaged file can have had the highest number of
// them, and 0 comes after that.
void AddToAverage(std::uint32_t& average, std::uint32_t value, std::uint32_t wins) {
  wins = std::max(wins, 1u);
  // The number of wins already includes this one: an average of 1000 and a third win with 1500
  // give 1000 + 500 / 3 = 1166. Two branches are needed because an unsigned difference can't go
  // below 0.
  if (value > average)
    average += (value - average) / wins;
  else
    average -= (average - value) / wins;
}

void CountWin(StatsMemoryItem& record, const ClientEventGameFinish& game) {
  // Has to come before the averages, which divide by it.
  ++record.GamesWon;
  Raise(record.BestWinStreak, ++record.CurrentWinStreak);
  if (game.Mistakes == 0) {
    ++record.GamesWonNoMistake;
    Raise(record.BestWinStreakNoMistake, ++record.CurrentWinStreakNoMistake);
  } else {
    record.CurrentWinStreakNoMistake = 0;
  }
  if (game.Score) {
    record.HasScore = true;
    Raise(record.BestScore, *game.Score);
    AddToAverage(record.AverageScore, *game.Score, record.GamesWon);
  }
  if (game.GameTimeMs) {
    record.HasTime = true;
    // 0 stands for no time yet; without that check no time could be lower than it.
    if (record.BestTimeMs == 0 || *game.GameTimeMs < record.BestTimeMs)
      record.BestTimeMs = *game.GameTimeMs;
    AddToAverage(record.AverageTimeMs, *game.GameTimeMs, record.GamesWon);
  }
}

void CountWin(StatsMemoryCollapsed& totals, bool hasMistakes, bool countsForStreaks) {
  ++totals.GamesWon;
  if (!hasMistakes) ++totals.TotalWinsWithoutMistake;
  if (!countsForStreaks) return;
  Raise(totals.BestWinStreak, ++totals.CurrentWinStreak);
  if (hasMistakes)
    totals.CurrentNoMistakeStreak = 0;
  else
    Raise(totals.BestNoMistakeStreak, ++totals.CurrentNoMistakeStreak);
}

// The first time that the player ends a level of this event without losing it.
bool JoinsEvent(StatsData& data, const ClientEventGameFinish& game) {
  // A true answer also adds the event to the list, so a second call for the same game would say
  // false.
  auto& events = data.ParticipatedEvents;
  if (game.GameType != StatsGameType::Events || game.Result == ResultType::Lose ||
      std::ranges::count(events, game.EventId) > 0)
    return false;
  events.push_back(game.EventId);
  return true;
}

}  // namespace

void StatsRecords::CountStart(StatsData& data, const ClientEventGameStart& game) {
  ForEachRecord(data, game, [](StatsMemoryItem& record) {
    Touch(record);
    ++record.GamesStarted;
  });
  Touch(data.DataCollapsed);
  ++data.DataCollapsed.GamesStarted;
}

void StatsRecords::CountFinish(StatsData& data, const ClientEventGameFinish& game,
                               bool countsForStreaks) {
  const bool isWin = game.Result == ResultType::Win, isLoss = game.Result == ResultType::Lose;
  StatsMemoryCollapsed& totals = data.DataCollapsed;
  if (JoinsEvent(data, game)) ++totals.EventsParticipated;
  ForEachRecord(data, game, [&](StatsMemoryItem& record) {
    Touch(record);
    ++record.GamesFinished;
    if (isWin) CountWin(record, game);
    // A loss ends the streaks of the records whatever countsForStreaks says, which is for the
    // totals alone. A result that is neither win nor loss leaves them as they are.
    if (isLoss) record.CurrentWinStreak = record.CurrentWinStreakNoMistake = 0;
  });
  Touch(totals);
  ++totals.GamesFinished;
  if (isWin) CountWin(totals, game.Mistakes > 0, countsForStreaks);
  if (isLoss && countsForStreaks) totals.CurrentWinStreak = totals.CurrentNoMistakeStreak = 0;
}

}  // namespace stats
