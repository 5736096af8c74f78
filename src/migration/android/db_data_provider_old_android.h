#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "puzzle/contract/puzzle_types.h"
#include "puzzle/save/db_connection.h"

namespace migration {

// A game as the earlier Android edition has stored it. What can't be less than 0 is not, and the
// board's texts are there only while it is being played.
struct SudokuGameDTO {
  std::string type;  // "killer"; anything else is classic
  int id = 0, seasonId = 0, levelId = 0;
  std::string complexity, state;
  int time = 0;                 // milliseconds
  std::int64_t lastPlayed = 0;  // milliseconds since 1970, whatever the clock showed
  std::int64_t playedAt = 0;    // the same in seconds, where it is possible
  int hintsLeft = 0;
  std::string cells, solution;
  std::optional<std::string> dcDate;  // "31-12-2021", of a day's level
  int attempt = 0, mistakesLimit = 0, mistakesCount = 0, mistakesCountAll = 0, score = 0;
  int hintsEnded = 0, hintsZero = 0, erases = 0, undoes = 0, notesFilled = 0;
  int pencilOn = 0, pencilOff = 0;
  int scoreTime = 0;  // when the last cell scored, in milliseconds

  bool IsCompleted() const { return state == "COMPLETED"; }
  bool IsStarted() const { return IsCompleted() || state == "INTERRUPTED"; }
  bool IsInProgress() const {
    return state == "PLAYING" || state == "PAUSED" || state == "CREATED";
  }
};

struct AchievementDTO {
  std::string date;  // "31.12.2021"
  int seasonId = 0;
  std::string medal;
};

// What its texts and numbers stand for.
struct DbDataConvertersAndroid {
  static puzzle::LevelDifficulty GameComplexity(std::string_view text);
  static puzzle::GameMode GameMode(std::string_view text);
  static puzzle::GameType GameType(const std::optional<std::string>& dcDate, int seasonId);
  // A day as it stands there: "31-12-2021", "31.12.2021".
  static std::optional<engine::DateTime> Date(std::string_view text, char between);
};

// Reads the database of the earlier Android edition. It may be damaged, or made by a stranger: what
// can be read of a table is taken, and the question that failed is told.
class DbDataProviderOldAndroid {
 public:
  explicit DbDataProviderOldAndroid(puzzle::DbConnection& db) : _db(db) {}
  static bool IsIn(puzzle::DbConnection& db);
  static const char* const Tables;  // that it reads

  int GetCompletedLevelsCount();

  // Reads all games, once; the rest chooses among them, in their order. One without a number of its
  // own is left out; one with an impossible time counts as played with the one before it.
  void ReadGames(const engine::DateTime& now);
  std::vector<SudokuGameDTO>& Games() { return _games; }
  using Choice = std::vector<std::reference_wrapper<const SudokuGameDTO>>;
  Choice GetStartedLevels() const;
  Choice GetCompletedLevels() const;  // but those of days
  Choice GetDCLevels() const;         // in any state
  Choice GetLevelsInProgress() const;
  bool ClassicTutorialShown() const { return HasType("classic"); }
  bool KillerTutorialShown() const { return HasType("killer"); }

  std::vector<AchievementDTO> GetAchievements();

  // The question that failed since the last time; empty for none.
  std::string TakeProblem() { return std::exchange(_problem, {}); }

 private:
  bool HasType(std::string_view type) const {
    return std::ranges::find(_games, type, &SudokuGameDTO::type) != _games.end();
  }
  template <class Action>
  void ForEachRow(const char* query, Action action);

  puzzle::DbConnection& _db;
  std::vector<SudokuGameDTO> _games;
  std::string _problem;
};

}  // namespace migration
