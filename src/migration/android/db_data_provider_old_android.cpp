#include "migration/android/db_data_provider_old_android.h"

#include <algorithm>
#include <set>

#include "migration/old_files.h"
#include "migration/save_rows.h"

namespace migration {

using puzzle::DbRows;

namespace {

constexpr const char* GameTable = "SudokuGame";
constexpr std::size_t LongestBoard = 1 << 16;  // a large one with all its notes has a quarter of it

SudokuGameDTO ReadGame(const DbRows& row) {
  SudokuGameDTO game{.type = TextIn(row, 0),
                     .id = CountIn(row, 1),
                     .seasonId = CountIn(row, 2),
                     .levelId = CountIn(row, 3),
                     .complexity = TextIn(row, 4),
                     .state = TextIn(row, 5),
                     .time = CountIn(row, 6),
                     .lastPlayed = row.Integer(7),
                     .hintsLeft = CountIn(row, 8),
                     .attempt = CountIn(row, 12),
                     .mistakesLimit = CountIn(row, 13),
                     .mistakesCount = CountIn(row, 14),
                     .mistakesCountAll = CountIn(row, 15),
                     .score = CountIn(row, 16),
                     .hintsEnded = CountIn(row, 17),
                     .hintsZero = CountIn(row, 18),
                     .erases = CountIn(row, 19),
                     .undoes = CountIn(row, 20),
                     .notesFilled = CountIn(row, 21),
                     .pencilOn = CountIn(row, 22),
                     .pencilOff = CountIn(row, 23),
                     .scoreTime = CountIn(row, 24)};
  if (!row.IsNull(11)) game.dcDate = TextIn(row, 11);
  if (!game.IsInProgress()) return game;
  game.cells = TextIn(row, 9, LongestBoard);
  game.solution = TextIn(row, 10, LongestBoard);
  return game;
}

}  // namespace

// What its texts stand for ------------------------------------------------------------------------

puzzle::LevelDifficulty DbDataConvertersAndroid::GameComplexity(std::string_view text) {
  constexpr std::string_view names[] = {"EASY", "MEDIUM", "HARD", "EXPERT", "FAST", "GIANT"};
  const auto* const found = std::ranges::find(names, text);
  return found == std::end(names) ? puzzle::LevelDifficulty::Undefined
                                  : static_cast<puzzle::LevelDifficulty>(found - names);
}

puzzle::GameMode DbDataConvertersAndroid::GameMode(std::string_view text) {
  return text == "killer" ? puzzle::GameMode::Killer : puzzle::GameMode::Classic;
}

puzzle::GameType DbDataConvertersAndroid::GameType(const std::optional<std::string>& dcDate,
                                                   int seasonId) {
  if (dcDate && !dcDate->empty()) return puzzle::GameType::DailyChallenge;
  return seasonId != 0 ? puzzle::GameType::LiveOps : puzzle::GameType::Default;
}

std::optional<engine::DateTime> DbDataConvertersAndroid::Date(std::string_view text, char between) {
  if (text.size() != 10 || text[2] != between || text[5] != between) return std::nullopt;
  const auto part = [&](std::size_t at, std::size_t length) {
    return std::string(text.substr(at, length));
  };
  const auto date = engine::DateTime::Parse(part(6, 4) + "-" + part(3, 2) + "-" + part(0, 2));
  return date && IsTime(date->UnixSeconds()) ? date : std::nullopt;
}

// Reading ----------------------------------------------------------------------------------------

const char* const DbDataProviderOldAndroid::Tables =
    "CREATE TABLE SudokuGame(type, id, seasonId, levelId, complexity, state, time, lastPlayed,"
    " hintsLeft, cells, solution, dcDate, attempt, mistakesLimit, mistakesCount, mistakesCountAll,"
    " score, hintsEnded, hintsZero, erases, undoes, notesFilled, pencilOn, pencilOff, scoreTime);"
    "CREATE TABLE SeasonMedal(date, seasonId, medal)";

bool DbDataProviderOldAndroid::IsIn(puzzle::DbConnection& db) { return HasTable(db, GameTable); }

int DbDataProviderOldAndroid::GetCompletedLevelsCount() {
  int count = 0;
  ForEachRow(GameTable, "SELECT COUNT(*) FROM SudokuGame WHERE state = 'COMPLETED'",
             [&](const DbRows& row) { count = CountIn(row, 0); });
  return count;
}

void DbDataProviderOldAndroid::ReadGames(const engine::DateTime& now) {
  std::set<int> ids;
  const auto add = [&](const DbRows& row) {
    SudokuGameDTO game = ReadGame(row);
    game.playedAt = game.lastPlayed / 1000;
    if (game.id > 0 && ids.insert(game.id).second) _games.push_back(std::move(game));
  };
  ForEachRow(
      GameTable,
      "SELECT type, id, seasonId, levelId, complexity, state, time, lastPlayed, hintsLeft, cells,"
      " solution, dcDate, attempt, mistakesLimit, mistakesCount, mistakesCountAll, score,"
      " hintsEnded, hintsZero, erases, undoes, notesFilled, pencilOn, pencilOff, scoreTime"
      " FROM SudokuGame LIMIT 1000000",
      add);
  MakeTimesPossible(_games, now);
}

namespace {

template <class Test>
DbDataProviderOldAndroid::Choice Among(const std::vector<SudokuGameDTO>& games, Test test) {
  DbDataProviderOldAndroid::Choice chosen;
  std::ranges::copy_if(games, std::back_inserter(chosen), test);
  return chosen;
}

}  // namespace

DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetStartedLevels() const {
  return Among(_games, &SudokuGameDTO::IsStarted);
}
DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetCompletedLevels() const {
  return Among(_games,
               [](const SudokuGameDTO& game) { return game.IsCompleted() && !game.dcDate; });
}
DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetDCLevels() const {
  return Among(_games, [](const SudokuGameDTO& game) { return game.dcDate.has_value(); });
}
DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetLevelsInProgress() const {
  return Among(_games, &SudokuGameDTO::IsInProgress);
}

std::vector<AchievementDTO> DbDataProviderOldAndroid::GetAchievements() {
  std::vector<AchievementDTO> medals;
  ForEachRow("SeasonMedal", "SELECT date, seasonId, medal FROM SeasonMedal LIMIT 10000",
             [&](const DbRows& row) {
               medals.push_back({TextIn(row, 0), CountIn(row, 1), TextIn(row, 2)});
             });
  return medals;
}

}  // namespace migration
