/*
 * Answers questions about played games from the save database, and clears them. The public methods
 * pass their mode and difficulty to a few helpers, which make a short-lived Games inside the
 * provider's Ask; no difficulty there means the days' levels, and that choice decides on the
 * tables and the game type. Full statistics are counted from the attempts, to which wins and
 * results are joined by id, while totals are read from sums kept in level_totals. Until the
 * provider is initialized, questions find nothing and clearing does nothing.
 */
#include "puzzle/save/statistics_provider.h"

#include "engine/base/clock.h"
#include "engine/base/math.h"
#include "puzzle/progress/game_helpers.h"

namespace puzzle {
namespace {

using engine::DateTime;
using Date = IStatisticsProvider::Date;

// A date that is not given is bound as NULL, which InPeriod reads as no limit.
std::optional<std::int64_t> Seconds(const Date& date) {
  if (!date) return std::nullopt;
  return ToUnixTimestamp(*date);
}

// The games that are asked about: those of a mode and a difficulty, or the days' levels of a mode.
class Games {
 public:
  Games(DbConnection& db, GameMode mode, std::optional<LevelDifficulty> difficulty,
        const Date& from, const Date& to)
      : _db(db), _mode(mode), _difficulty(difficulty), _from(Seconds(from)), _to(Seconds(to)) {}

  // A game still in progress is enough, even if no attempt has been recorded. The second count
  // runs only when the first finds nothing.
  bool Exist() const {
    return Count("started_levels AS s", "s.time_unix") > 0 || CountInProgress() > 0;
  }
  // The sums know no period, so this fits the other counts only when no dates are set, as TotalsOf
  // makes sure.
  std::optional<StatisticsData> Totals() const {
    // Sums without GROUP BY give exactly one row, even over no games, so Next needs no check.
    // total() is then 0 where sum() would be NULL. Without a difficulty the rows of all
    // difficulties are added up.
    DbRows row = _db.Select(
        "SELECT total(started), total(won), total(time_played), total(score), min(best_time)"
        " FROM level_totals WHERE game_type = ? AND mode = ? AND (?3 IS NULL OR difficulty = ?3)",
        Type(), _mode, _difficulty);
    row.Next();
    StatisticsData data;
    data.LevelDifficulty = _difficulty.value_or(LevelDifficulty::Undefined);
    data.GamesStarted = static_cast<int>(row.Integer(0)) + CountInProgress();
    data.GamesWon = static_cast<int>(row.Integer(1));
    // Also keeps the division below from a zero.
    if (data.GamesStarted == 0) return std::nullopt;
    data.WinRate = static_cast<float>(static_cast<double>(data.GamesWon) / data.GamesStarted);
    // Without a win there is nothing to divide by and no best time, so those fields keep their
    // defaults.
    if (data.GamesWon == 0) return data;
    data.AverageTime = static_cast<float>(row.Real(2) / data.GamesWon);
    data.AverageScore =
        static_cast<int>(engine::RoundHalfEven(static_cast<float>(row.Real(3) / data.GamesWon)));
    data.BestTime = static_cast<float>(row.Real(4));
    return data;
  }
  StatisticsData Statistics() const {
    StatisticsData data;
    data.LevelDifficulty = _difficulty.value_or(LevelDifficulty::Undefined);
    AddResults(data);
    AddWinRate(data);
    AddStreaks(data);
    if (IsDaily()) {
      data.DaysStreak = CountDays();
      data.CupsWon = CountCups();
    }
    return data;
  }

 private:
  bool IsDaily() const { return !_difficulty; }
  GameType Type() const { return IsDaily() ? GameType::DailyChallenge : GameType::Default; }
  std::string Wins() const { return IsDaily() ? "dc_completed_levels" : "completed_levels"; }
  std::string Results() const { return IsDaily() ? "dc_statistics" : "statistics"; }

  // Attempts are always called s, and every question about them ends in these conditions.
  DbRows Select(const std::string& what, const std::string& time, const char* ending = "") const {
    // `what` has to name its tables without a WHERE, since that follows here. `ending` comes last
    // and can therefore hold one more AND or an ORDER BY.
    const std::string question = "SELECT " + what +
                                 " WHERE s.mode = ?3 AND s.game_type = ?4"
                                 " AND (?5 IS NULL OR s.difficulty = ?5) AND " +
                                 InPeriod(time) + ending;
    // The order fits the numbers in the text: limits ?1 and ?2, mode ?3, game type ?4, difficulty
    // ?5. A missing difficulty is NULL and switches its condition off.
    return _db.Select(question.c_str(), _from, _to, _mode, Type(), _difficulty);
  }
  int Count(const std::string& tables, const std::string& time, const char* ending = "") const {
    DbRows rows = Select("count(*) FROM " + tables, time, ending);
    return rows.Next() ? static_cast<int>(rows.Integer(0)) : 0;
  }
  // The limits are always the first two values.
  static std::string InPeriod(const std::string& time) {
    // The start belongs to the period and the end does not: with limits 100 and 200, a time of 200
    // falls into the next one, so periods that touch share no game.
    return "(?1 IS NULL OR " + time + " >= ?1) AND (?2 IS NULL OR " + time + " < ?2)";
  }
  template <class... Values>
  int CountRows(const std::string& tables, const std::string& time, const Values&... values) const {
    // Here `tables` must bring its own WHERE, because the period is added with AND. Further values
    // begin at ?3.
    const std::string question = "SELECT count(*) FROM " + tables + " AND " + InPeriod(time);
    return static_cast<int>(_db.Number(question.c_str(), _from, _to, values...).value_or(0));
  }

  int CountInProgress() const {
    // Days' levels are counted whatever their mode, also those that were not begun yet.
    if (IsDaily()) return CountRows("dc_saved_progress WHERE date > 0", "time_unix");
    // The days' levels have returned above, so there is a difficulty to bind.
    return CountRows(
        "saved_progress JOIN excluded_levels ON excluded_id = id"
        " WHERE mode = ?3 AND game_type = 0 AND difficulty = ?4",
        "time_unix", _mode, _difficulty);
  }
  // "WHERE true" is there only for the AND that CountRows adds. Cups are counted for all modes
  // together.
  int CountCups() const { return CountRows("cups WHERE true", "receipt_time_unix"); }

  void AddResults(StatisticsData& data) const {
    // The joins keep only wins that have both their attempt and their results.
    const std::string wins =
        Wins() + " AS c JOIN started_levels AS s USING(id) JOIN " + Results() + " AS r USING(id)";
    // A win belongs to the period in which it was won, whenever its attempt began.
    DbRows row = Select("max(score), avg(score), min(time_played), avg(time_played) FROM " + wins,
                        "c.time_unix");
    // One row comes even without wins, but its values are NULL then; each is checked so that the
    // fields keep their defaults.
    row.Next();
    if (!row.IsNull(0)) data.BestScore = static_cast<int>(row.Integer(0));
    if (!row.IsNull(1))
      data.AverageScore = static_cast<int>(engine::RoundHalfEven(static_cast<float>(row.Real(1))));
    if (!row.IsNull(2)) data.BestTime = static_cast<float>(row.Real(2));
    if (!row.IsNull(3)) data.AverageTime = static_cast<float>(row.Real(3));
    data.WinsWithNoMistakes = Count(wins, "c.time_unix", " AND mistakes = 0");
  }

  void AddWinRate(StatisticsData& data) const {
    data.GamesWon = Count(Wins() + " AS c JOIN started_levels AS s USING(id)", "c.time_unix");
    // Games in progress count as started and lower the rate: 5 wins with 8 attempts and 2 games in
    // progress give 5 / 10 = 0.5.
    data.GamesStarted = Count("started_levels AS s", "s.time_unix") + CountInProgress();
    if (data.GamesStarted > 0)
      data.WinRate = static_cast<float>(static_cast<double>(data.GamesWon) / data.GamesStarted);
  }

  void AddStreaks(StatisticsData& data) const {
    // The LEFT JOIN keeps attempts that were not won, with NULL for the id of the win. They come
    // newest first, and the id decides between equal times.
    DbRows rows = Select("c.id FROM started_levels AS s LEFT JOIN " + Wins() + " AS c USING(id)",
                         "s.time_unix", " ORDER BY s.time_unix DESC, s.id DESC");
    int run = 0, best = 0;
    // Stays empty until the first loss, as 0 is already a valid streak.
    std::optional<int> newest;
    while (rows.Next()) {
      const bool isWin = !rows.IsNull(0);
      // Going back in time, the first loss ends the current streak. Two wins, a loss and three
      // wins, newest first, set this to 2, while the best becomes 3.
      if (!isWin && !newest) newest = run;
      run = isWin ? run + 1 : 0;
      best = std::max(best, run);
    }
    // Without a loss the whole run is the current streak, and without attempts it is 0.
    data.CurrentWinStreak = newest.value_or(run);
    data.BestWinStreak = best;
  }

  // The day counts on which a level was won, not the day that the level belongs to.
  int CountDays() const {
    // The period is left out on purpose of the query: the streak is counted back from today, over
    // all difficulties.
    DbRows rows = _db.Select(
        "SELECT c.time_unix FROM dc_completed_levels AS c JOIN started_levels AS s"
        " USING(id) WHERE s.mode = ? AND s.game_type = ?"
        " ORDER BY s.time_unix DESC, s.id DESC",
        _mode, GameType::DailyChallenge);
    DateTime day = engine::Clock::Get().Now().Date();
    int streak = 0;
    while (rows.Next()) {
      const DateTime won = TimestampToDateTime(rows.Integer(0), false).Date();
      // Whole days from the win to the day looked at before, which is today at the start. A last
      // win yesterday therefore still holds the streak; one two days ago gives 0.
      const std::int64_t days = (day.Ticks - won.Ticks) / DateTime::TicksPerDay;
      if (days > 1) break;
      // Wins today, twice yesterday and four days ago give the distances 0, 1, 0 and 3: the streak
      // goes to 1, then 2, stays 2 for the same day, and ends. The test for 0 lets a win of today
      // begin it.
      if (days == 1 || streak == 0) ++streak;
      day = won;
    }
    return streak;
  }

  // Only borrowed, so a Games must not outlive the call of Ask that it is made in.
  DbConnection& _db;
  GameMode _mode;
  std::optional<LevelDifficulty> _difficulty;  // nothing for the days' levels
  std::optional<std::int64_t> _from, _to;
};

std::optional<StatisticsData> StatisticsOf(DbProvider& provider, GameMode mode,
                                           std::optional<LevelDifficulty> difficulty,
                                           const Date& from, const Date& to) {
  if (!provider.Initialized()) return std::nullopt;
  return provider.Ask([&](DbConnection& db) -> std::optional<StatisticsData> {
    const Games games(db, mode, difficulty, from, to);
    // Tells "no games" apart from statistics that are all zero.
    if (!games.Exist()) return std::nullopt;
    return games.Statistics();
  });
}

std::optional<StatisticsData> TotalsOf(DbProvider& provider, GameMode mode,
                                       std::optional<LevelDifficulty> difficulty) {
  if (!provider.Initialized()) return std::nullopt;
  return provider.Ask(
      [&](DbConnection& db) { return Games(db, mode, difficulty, {}, {}).Totals(); });
}

bool Exist(DbProvider& provider, GameMode mode, std::optional<LevelDifficulty> difficulty,
           const Date& from, const Date& to) {
  return provider.Initialized() && provider.Ask([&](DbConnection& db) {
    return Games(db, mode, difficulty, from, to).Exist();
  });
}

}  // namespace

std::optional<StatisticsData> StatisticsProvider::GetStatistics(GameMode mode,
                                                                LevelDifficulty difficulty,
                                                                Date from, Date to) {
  return StatisticsOf(_dbProvider, mode, difficulty, from, to);
}
std::optional<StatisticsData> StatisticsProvider::GetDcStatistics(GameMode mode, Date from,
                                                                  Date to) {
  return StatisticsOf(_dbProvider, mode, std::nullopt, from, to);
}
std::optional<StatisticsData> StatisticsProvider::GetTotals(GameMode mode,
                                                            LevelDifficulty difficulty) {
  return TotalsOf(_dbProvider, mode, difficulty);
}
std::optional<StatisticsData> StatisticsProvider::GetDcTotals(GameMode mode) {
  return TotalsOf(_dbProvider, mode, std::nullopt);
}
bool StatisticsProvider::IsStatisticsExists(GameMode mode, LevelDifficulty difficulty, Date from,
                                            Date to) {
  return Exist(_dbProvider, mode, difficulty, from, to);
}
bool StatisticsProvider::IsDcStatisticsExists(GameMode mode, Date from, Date to) {
  return Exist(_dbProvider, mode, std::nullopt, from, to);
}
bool StatisticsProvider::IsDbExists() {
  // With an error code, a path that can't be examined counts as missing and doesn't throw.
  std::error_code error;
  return std::filesystem::exists(_dbProvider.FilePath(), error);
}

// Only the attempts go. Their wins stay, but nothing finds them any more.
void StatisticsProvider::ClearStatistics(GameMode mode, LevelDifficulty difficulty) {
  if (!_dbProvider.Initialized()) return;
  // One transaction for both tables, because GetStatistics reads the attempts and GetTotals the
  // sums, and they have to agree. Saved progress is not touched, so games in progress still count
  // as started.
  _dbProvider.DoTransactionCommand([&](DbConnection& db) {
    // SQL can't bind the name of a table, so it is put into the text.
    for (const char* table : {"started_levels", "level_totals"})
      db.Execute((std::string("DELETE FROM ") + table +
                  " WHERE mode = ? AND difficulty = ? AND game_type = ?")
                     .c_str(),
                 mode, difficulty, GameType::Default);
  });
  // SQLite refuses VACUUM within a transaction, so this waits until the deletion is done.
  _dbProvider.Vacuum();
}
void StatisticsProvider::ClearDcStatistics(GameMode mode) {
  if (!_dbProvider.Initialized()) return;
  // No condition on the difficulty: all the days' levels of the mode go.
  _dbProvider.DoTransactionCommand([&](DbConnection& db) {
    for (const char* table : {"started_levels", "level_totals"})
      db.Execute(
          (std::string("DELETE FROM ") + table + " WHERE mode = ? AND game_type = ?").c_str(), mode,
          GameType::DailyChallenge);
  });
  _dbProvider.Vacuum();
}

// Counts the wins of all modes together, without the days' levels. `output` is replaced as a whole
// at the end, and keeps what it held when the provider is not initialized or an exception is
// thrown.
void StatisticsProvider::GetCompletedGames(CompletedGames& output, int lastNDays,
                                           const std::set<LevelDifficulty>& filter) {
  if (!_dbProvider.Initialized()) return;
  if (lastNDays == 0) throw std::out_of_range("lastNDays: Cannot be zero");
  std::optional<std::int64_t> from;
  // Counted back from this moment, not from midnight. A negative number leaves the limit empty and
  // so asks for all wins.
  if (lastNDays > 0) from = ToUnixTimestamp(engine::Clock::Get().UtcNow().AddDays(-lastNDays));
  output = _dbProvider.Ask([&](DbConnection& db) {
    CompletedGames games;
    // Wins whose attempt was cleared away belong to no difficulty.
    DbRows rows = db.Select(
        "SELECT s.difficulty, count(*) FROM completed_levels AS c"
        " JOIN started_levels AS s USING(id)"
        " WHERE (?1 IS NULL OR c.time_unix >= ?1) AND s.difficulty IS NOT NULL"
        " GROUP BY s.difficulty",
        from);
    while (rows.Next()) {
      const auto difficulty = static_cast<LevelDifficulty>(rows.Integer(0));
      // An empty filter lets every difficulty through. Those without a win get no entry, not a
      // zero.
      if (filter.empty() || filter.contains(difficulty))
        games[difficulty] = static_cast<int>(rows.Integer(1));
    }
    return games;
  });
}

}  // namespace puzzle
