/*
 * Answers what the screens ask, from the records that the manager holds, without changing them.
 * Periods are summed from the records of single days and all time from the overall ones; Sum
 * collects them and AddShared then adds streaks, cups and the rating. Other methods look up one
 * record, rate mean times against the table in the settings, or tell which types, tabs and
 * sections are offered.
 */
#include "stats/answers/stats_queries.h"

#include <algorithm>
#include <limits>

#include "stats/record/stats_time.h"

namespace stats {

using engine::DateTime;

namespace {

// A damaged file can tell of more than anybody has played.
int ToInt(std::int64_t value) {
  // Limits the upper end: 4,294,967,295 becomes 2,147,483,647 instead of turning negative.
  return static_cast<int>(std::min<std::int64_t>(value, std::numeric_limits<int>::max()));
}

// A mean of means, each with the number of its games. Scores and times of all time are counted in
// whole numbers, and those of a period are not: the figures have always been made so.
template <class Value>
class WeightedMean {
 public:
  void Add(std::uint32_t mean, std::uint32_t games) {
    // Without games there is no mean to take in, and the division below would be by 0.
    if (games == 0) return;
    const auto own = static_cast<Value>(games);
    // Moves the mean by the share that the new games have in all so far. A mean of 10 from 3 games
    // and then 20 from 2: with float, 5 / 2 is 2.5 and the result 14; in whole numbers it is 2 and
    // the result 15. The type and the order of the divisions thus show in the figures.
    _mean += (static_cast<Value>(mean) - _mean) / ((_games + own) / own);
    _games += own;
  }
  std::optional<int> Result() const {
    // No games give no mean, which is not a mean of 0. Fractions are cut.
    return _games == 0 ? std::nullopt : std::optional(ToInt(static_cast<std::int64_t>(_mean)));
  }

 private:
  Value _mean = 0, _games = 0;
};

// Adds records into the item given to it, which must outlive it. Counts and bests are up to date
// after each Add, but the win rate and the means exist only after Finish. TimeValue is for the
// times alone; scores are averaged in whole numbers in either case.
template <class TimeValue>
class Sum {
 public:
  explicit Sum(ExportStatsItem& item) : _item(item) {}

  void Add(const StatsMemoryItem& record) {
    // Adds in 64 bits and limits afterwards, so a count that has reached the top stays there.
    const auto add = [](std::int64_t sum, std::uint32_t games) { return ToInt(sum + games); };
    _item.GamesStarted = add(_item.GamesStarted, record.GamesStarted);
    _item.GamesFinished = add(_item.GamesFinished, record.GamesFinished);
    // The first record makes this at least 0, even without a win. AddShared relies on that: an
    // empty GamesWon means that no record fitted.
    _item.GamesWon = add(_item.GamesWon.value_or(0), record.GamesWon);
    _item.GamesWonNoMistake = add(_item.GamesWonNoMistake, record.GamesWonNoMistake);
    if (record.HasScore) {
      _score.Add(record.AverageScore, record.GamesWon);
      _item.BestScore = std::max(_item.BestScore.value_or(0), ToInt(record.BestScore));
    }
    if (record.HasTime) {
      _time.Add(record.AverageTimeMs, record.GamesWon);
      const int best = ToInt(record.BestTimeMs);
      // A best time of 0 stands for none. It gives way to any later one and does not replace a
      // real one: 0, 90,000, 0, 80,000 ends at 80,000.
      if (_item.BestTimeMs.value_or(0) == 0 || (best != 0 && best < *_item.BestTimeMs))
        _item.BestTimeMs = best;
    }
  }
  void Finish() {
    // With no finished game the rate stays empty, which also avoids dividing by 0.
    if (_item.GamesFinished > 0)
      _item.WinRate =
          static_cast<float>(_item.GamesWon.value_or(0)) / static_cast<float>(_item.GamesFinished);
    _item.AverageScore = _score.Result();
    _item.AverageTimeMs = _time.Result();
  }

 private:
  ExportStatsItem& _item;
  WeightedMean<std::int64_t> _score;
  WeightedMean<TimeValue> _time;
};

}  // namespace

bool StatsGames::Include(const StatsMemoryItem& record) const {
  // One fitting difficulty is enough, and AllDifficulties fits any record. An empty list fits
  // none.
  const auto is = [&](int difficulty) {
    return difficulty == AllDifficulties || difficulty == record.Difficulty;
  };
  return (GameType == StatsGameType::All || record.GameType == static_cast<int>(GameType)) &&
         std::ranges::any_of(Difficulties, is);
}

// Games ------------------------------------------------------------------------------------------

ExportStatsItem StatsQueries::GetStatsForPeriod(const DateTime& firstDay, const DateTime& lastDay,
                                                const StatsGames& games) const {
  ExportStatsItem item{.FirstDay = firstDay, .LastDay = lastDay};
  // The first difficulty stands for the list and later selects the rating table, so the list must
  // not be empty.
  item.Difficulty = games.Difficulties.front();
  const std::uint32_t first = StatsTime::ToUnixTimestampDate(firstDay);
  const std::uint32_t last = StatsTime::ToUnixTimestampDate(lastDay);
  Sum<float> sum(item);
  // Both ends belong to the period, so the same day given twice covers that day.
  for (const StatsMemoryItem& record : _data.Data)
    if (record.StartSummaryDate >= first && record.StartSummaryDate <= last &&
        games.Include(record))
      sum.Add(record);
  // Has to come before AddShared, which makes the rating from the mean time set here.
  sum.Finish();
  AddShared(item, games.GameType);
  return item;
}

ExportStatsItem StatsQueries::GetStatsForOverall(const StatsGames& games) const {
  ExportStatsItem item{.IsAllTime = true};
  item.Difficulty = games.Difficulties.front();
  // Times of all time are averaged in whole numbers, unlike those of a period, so the two can
  // differ slightly for the same games.
  Sum<std::int64_t> sum(item);
  for (const StatsMemoryItem& record : _data.DataOverall)
    if (games.Include(record)) sum.Add(record);
  sum.Finish();
  AddShared(item, games.GameType);
  return item;
}

// What does not come from single games, and is told of all time.
void StatsQueries::AddShared(ExportStatsItem& item, StatsGameType gameType) const {
  if (!item.GamesWon) return;  // there were no games
  // The rating is a percent and becomes a share, 30 to 0.3. Without a timed win it stays empty.
  if (item.AverageTimeMs)
    item.Rating = static_cast<float>(GetRating(*item.AverageTimeMs, item.Difficulty)) / 100;
  const StatsMemoryCollapsed& totals = _data.DataCollapsed;
  if (gameType == StatsGameType::All) {
    item.BestWinStreak = ToInt(totals.BestWinStreak);
    item.BestWinStreakNoMistake = ToInt(totals.BestNoMistakeStreak);
    item.WinStreak = ToInt(totals.CurrentWinStreak);
  } else {
    // A type without a record gives an empty one here, so its streaks are 0.
    const StatsMemoryItem games = GetStatsMemoryOverallSharedMode(gameType);
    item.BestWinStreak = ToInt(games.BestWinStreak);
    item.BestWinStreakNoMistake = ToInt(games.BestWinStreakNoMistake);
    item.WinStreak = ToInt(games.CurrentWinStreak);
  }
  // From here on neither the period nor the type matters: the totals are the same for each item
  // that has games.
  item.DcCupsEarned = ToInt(totals.DcCupsWon);
  item.EventAwardsEarned = ToInt(totals.EventsAwardsEarned);
  item.ParticipatedEvents = ToInt(totals.EventsParticipated);
  item.ParticipatedTournaments = static_cast<int>(_data.ParticipatedTournaments.size());
  for (const auto& result : _data.EarnedTournamentPositions)
    item.TournamentsPositions.push_back(result.Position);
}

// Single records ---------------------------------------------------------------------------------

static StatsMemoryItem FindRecord(const std::vector<StatsMemoryItem>& records,
                                  const StatsGames& games, std::optional<DateTime> day = {}) {
  // The first record that fits is copied, and without one the caller gets an empty record. Unless
  // a day is given, the date is not looked at.
  const auto found = std::ranges::find_if(records, [&](const StatsMemoryItem& record) {
    return games.Include(record) &&
           (!day || record.StartSummaryDate == StatsTime::ToUnixTimestampDate(*day));
  });
  return found == records.end() ? StatsMemoryItem() : *found;
}

StatsMemoryItem StatsQueries::GetStatsDayItemByFilters(StatsGameType gameType, int difficulty,
                                                       const DateTime& date) const {
  return FindRecord(_data.Data, {gameType, {difficulty}}, date);
}

StatsMemoryItem StatsQueries::GetStatsMemoryOverallByFilters(StatsGameType gameType,
                                                             int difficulty) const {
  return FindRecord(_data.DataOverall, {gameType, {difficulty}});
}

StatsMemoryItem StatsQueries::GetStatsMemoryOverallSharedDifficulty(int difficulty) const {
  // These records join all types of games, so the difficulty alone tells them apart.
  return FindRecord(_data.DataOverallSharedDifficult, {StatsGameType::All, {difficulty}});
}

StatsMemoryItem StatsQueries::GetStatsMemoryOverallSharedMode(StatsGameType mode) const {
  return FindRecord(_data.DataOverallSharedMode, {mode});
}

// Times ------------------------------------------------------------------------------------------

// By difficulties, in milliseconds.
std::vector<std::pair<int, int>> StatsQueries::GetStatsAvgTimes(int days,
                                                                StatsGameType gameType) const {
  // A list in the order in which the difficulties first turn up, which is also the order of the
  // result.
  std::vector<std::pair<int, WeightedMean<float>>> means;
  const auto add = [&](const StatsMemoryItem& record) {
    // Records without a timed win are left out before an entry is made, so that each entry has
    // games in its mean.
    if (!record.HasTime || record.GamesWon == 0 || !StatsGames{gameType}.Include(record)) return;
    auto mean =
        std::ranges::find(means, int{record.Difficulty}, [](auto& entry) { return entry.first; });
    if (mean == means.end()) mean = means.insert(mean, {record.Difficulty, {}});
    mean->second.Add(record.AverageTimeMs, record.GamesWon);
  };
  // Negative days mean all time. For all types there are records already joined by difficulty; a
  // single type has to be picked from the overall ones.
  if (days < 0) {
    std::ranges::for_each(
        gameType == StatsGameType::All ? _data.DataOverallSharedDifficult : _data.DataOverall, add);
  } else {
    const std::uint32_t last = StatsTime::ToUnixTimestamp(StatsTime::Today());
    // Today is included, so 7 days start six days ago.
    const std::uint32_t first = StatsTime::ToUnixTimestamp(StatsTime::Today().AddDays(1 - days));
    for (const StatsMemoryItem& record : _data.Data)
      if (record.StartSummaryDate >= first && record.StartSummaryDate <= last) add(record);
  }
  std::vector<std::pair<int, int>> times;
  // Result has a value here, since add lets no record without wins through.
  for (const auto& [difficulty, mean] : means) times.emplace_back(difficulty, *mean.Result());
  return times;
}

// Of two that are equally near the slower one counts.
int StatsQueries::GetRating(int ms, int difficulty) const {
  const auto table = _manager.Settings().UsersBeat.find(difficulty);
  // 0 stands for an unknown rating: no table for the difficulty, or a negative time.
  if (ms < 0 || table == _manager.Settings().UsersBeat.end()) return 0;
  int rating = 0, nearest = std::numeric_limits<int>::max();
  // Looks for the entry nearest to the time in whole seconds. Because of <= the later of two equal
  // ones wins: 70 s is 10 away from both 60 and 80, and with those at 10 and 30 percent the rating
  // is 30.
  for (const auto& [percent, seconds] : table->second)
    if (const int distance = std::abs(seconds - ms / 1000); distance <= nearest) {
      nearest = distance;
      rating = percent;
    }
  return rating;
}

std::optional<std::pair<int, int>> StatsQueries::GetBestRating(int days,
                                                               StatsGameType gameType) const {
  std::optional<std::pair<int, int>> best;
  // The lower percent is the better one. With equal ratings the difficulty found first stays, and
  // without any mean times the result is empty.
  for (const auto& [difficulty, ms] : GetStatsAvgTimes(days, gameType))
    if (const int rating = GetRating(ms, difficulty); !best || rating < best->second)
      best = {difficulty, rating};
  return best;
}

// What the screens offer -------------------------------------------------------------------------

bool StatsQueries::HasAnyFinishedLevel(StatsGameType gameType) const {
  if (gameType == StatsGameType::All) return _data.DataCollapsed.GamesFinished != 0;
  // A type that was not played has no record, and the empty one in its place counts 0 finished
  // games.
  return GetStatsMemoryOverallSharedMode(gameType).GamesFinished != 0;
}

std::vector<StatsGameType> StatsQueries::GetGameTypes(bool all) const {
  std::vector types{StatsGameType::All, StatsGameType::Classic, StatsGameType::DC};
  // Asking for all types adds Events even while live ops are off.
  if (all || _manager.IsModeLiveOpsEnabled()) types.push_back(StatsGameType::Events);
  return types;
}

std::vector<StatsOverallTabConfiguration> StatsQueries::GetConfigurations() const {
  // A copy, so that taking out tabs leaves the settings as they are for the next call.
  auto tabs = _manager.Settings().Tabs;
  std::erase_if(tabs, [&](const auto& tab) {
    return (tab.TabType == StatsOverallTabType::Events && !_manager.IsModeLiveOpsEnabled()) ||
           (tab.TabType == StatsOverallTabType::Tournaments &&
            !_manager.IsModeTournamentsEnabled());
  });
  return tabs;
}

bool StatsQueries::IsSectionAvailable(StatsSection section, const ExportStatsItem& item) const {
  if (section == StatsSection::events && !_manager.IsModeLiveOpsEnabled()) return false;
  if (section == StatsSection::tournaments && !_manager.IsModeTournamentsEnabled()) return false;
  // A section whose mode is on, or that needs none, still waits for the first finished game in
  // this item.
  return item.HasFinishedGames();
}

}  // namespace stats
