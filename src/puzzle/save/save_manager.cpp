/*
 * Keeps boards in progress, the history of attempts and the dealt levels in the database, and
 * secret levels and one cached event in files. Writes go through Change and reads through Ask,
 * both of which first run a postponed save and see whether the database is usable. SaveBoard and
 * LoadBoard carry three kinds of boards, with the state in a row and the way back stored apart;
 * _last remembers which moves are stored already. Events handed to StoreEvent wait in _unstored
 * until a transaction takes them, and go before later changes.
 */
#include "puzzle/save/save_manager.h"

#include "board/contract/fast_mode.h"
#include "core/storage/storage_errors.h"
#include "core/util/delayed_calls.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device/system.h"
#include "engine/scene/world.h"
#include "puzzle/progress/data_path_provider.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/save/level_blob.h"
#include "puzzle/save/object_file.h"
#include "puzzle/session/level_provider.h"
#include "stats/contract/client_event_game_finish.h"

namespace puzzle {
namespace {

namespace fs = std::filesystem;
using engine::DateTime;

std::int64_t Now() { return ToUnixTimestamp(engine::Clock::Get().UtcNow()); }

// The midnight with which a day begins; a date counts as the player's own unless it is UTC.
std::int64_t DayKey(const DateTime& date) { return ToUnixTimestamp(date.Date()); }

// The key under which the board of a day lies. A day is stored as its local midnight. For a player
// who has travelled since, that is no midnight any more. It came up to 13 hours before that of
// Greenwich, as in New Zealand's summer, or less than 11 after it.
std::int64_t StoredDayKey(DbConnection& db, const DateTime& date) {
  constexpr std::int64_t Hour = 3600;
  const std::int64_t day = (date.Date().Ticks - DateTime::UnixEpoch) / DateTime::TicksPerSecond;
  // An exact match comes first, then a key in the 24 hours that can hold this day's midnight, and
  // last the key a new row would get. A day stored at UTC+2 lies at day - 2 h; at UTC-5 the date's
  // own key is day + 5 h, and the window still finds the row. The neighbours are left out because
  // at UTC+14 the next day's midnight, day + 10 h, would fall into the window too.
  return *db.Number(
      "SELECT coalesce((SELECT date FROM dc_saved_progress WHERE date = ?1),"
      " (SELECT date FROM dc_saved_progress"
      " WHERE date >= ?2 AND date < ?3 AND date NOT IN (?4, ?5)), ?1)",
      DayKey(date), day - 13 * Hour, day + 11 * Hour, DayKey(date.AddDays(-1)),
      DayKey(date.AddDays(1)));
}

// One attempt that has ended, and its id.
std::int64_t AddStarted(DbConnection& db, const LevelConfig& config, GameType gameType) {
  // The first attempt of a kind makes the row of totals, and later ones count it up. This goes
  // before the insert below, because the id returned must be that of the started_levels row.
  db.Execute(
      "INSERT INTO level_totals(game_type, mode, difficulty, started) VALUES(?, ?, ?, 1)"
      " ON CONFLICT DO UPDATE SET started = started + 1",
      gameType, config.Mode, config.Difficulty);
  db.Execute(
      "INSERT INTO started_levels(level_id, difficulty, mode, game_type, time_unix)"
      " VALUES(?, ?, ?, ?, ?)",
      config.LevelId, config.Difficulty, config.Mode, gameType, Now());
  return db.LastInsertedId();
}

// Only updates, so AddStarted has to come first and make the row. A first win with a time of 300
// finds best_time null and sets 300; a later 250 lowers it, and a 400 leaves it.
void AddWonToTotals(DbConnection& db, const IBoardModel& model, GameType gameType) {
  const LevelStatistics& result = model.Data().Statistics;
  db.Execute(
      "UPDATE level_totals SET won = won + 1, time_played = time_played + ?4, score = score + ?5,"
      " best_time = min(ifnull(best_time, ?4), ?4)"
      " WHERE game_type = ?1 AND mode = ?2 AND difficulty = ?3",
      gameType, model.Config().Mode, model.Config().Difficulty, result.TimePlayed, result.Score);
}

// What early boards lack, and whether the rest can be played.
void FixProgressIfNeed(LevelProgress& progress) {
  if (!progress.Data) {
    if (!IsSound(*progress.Level)) throw core::SerializationError("A saved puzzle makes no sense");
    return;
  }
  const std::vector<int>& answers = progress.Level->CellsData;
  std::vector<int>& cells = progress.Data->Cells;
  // Imported boards have locked what is given.
  const std::vector<int>& given = progress.Level->CellsVisibilityData;
  // A locked cell holds its digit plus MaxNumber: with 9 numbers, a given 5 that is stored as 14
  // becomes 5 again. The shortest list sets the end, because whether the sizes fit is checked only
  // afterwards.
  for (std::size_t i = 0; i < std::min({cells.size(), answers.size(), given.size()}); ++i)
    if (given[i] != 0 && cells[i] == answers[i] + progress.Level->MaxNumber) cells[i] = answers[i];
  // Cells that hold their answer have earned their points.
  std::deque<bool>& rewarded = progress.Data->RewardedCells;
  // Only a list that is missing altogether is rebuilt. A cell beyond the answers counts as not
  // rewarded.
  if (rewarded.empty())
    for (std::size_t i = 0; i < cells.size(); ++i)
      rewarded.push_back(
          i < answers.size() &&
          (cells[i] == answers[i] || cells[i] == answers[i] + progress.Level->MaxNumber));
  if (!progress.Data->LocalSettings)
    progress.Data->LocalSettings = std::make_unique<LocalLevelSettings>();
  if (!progress.Data->FastMode && board::FastModeHelper::IsEnabled())
    progress.Data->FastMode = false;
  // LoadBoard and LoadSecretLevelProgress take this exception as damage and set the board aside.
  if (!progress.Data->Fits(*progress.Level))
    throw core::SerializationError("A saved board does not fit its level");
}

fs::path SecretLevelDirectoryPath() {
  return SaveDataPathProvider().GetDirectoryPath("todays_goals/");
}

// Takes the way back out of a state for as long as that is written, and leaves the newest boards.
class LentHistory {
 public:
  // Moves the whole history out and copies the newest boards back: of 20 with left at 1, data
  // keeps the last one. The destructor restores all 20, also when writing throws, and drops
  // whatever was put into data.History in between.
  LentHistory(LevelData& data, std::size_t left)
      : _data(data), _history(std::exchange(data.History, {})) {
    left = std::min(left, _history.size());
    data.History.assign(_history.end() - std::ptrdiff_t(left), _history.end());
  }
  ~LentHistory() { _data.History = std::move(_history); }
  LentHistory(const LentHistory&) = delete;

 private:
  LevelData& _data;
  engine::Stack<BoardSnapshot> _history;
};

}  // namespace

// Stands in the level column of a board that was imported without its puzzle. RestoreLegacyLevel
// looks for it; loading, clearing and setting aside pass such rows over.
const engine::Bytes SaveManager::LegacyPattern{'L', 'E', 'G', 'A', 'C', 'Y'};

// Runs the action in a transaction, after the events that still wait, so that the order of what
// happened is kept. Without a usable database the action is skipped and the caller gets a default
// result, such as false.
template <class Action>
auto SaveManager::Change(Action action) {
  using Result = std::invoke_result_t<Action&, DbConnection&>;
  if (!IsReady()) return Result();
  StoreTheRest();
  return _dbProvider.DoTransactionCommand(action);
}

// Reads without storing the waiting events first, so a board may be found whose end is still in
// the queue; LoadBoard asks IsOver for that reason. The default result cannot be told from finding
// nothing.
template <class Action>
auto SaveManager::Ask(Action action) {
  using Result = std::invoke_result_t<Action&, DbConnection&>;
  return IsReady() ? _dbProvider.Ask(action) : Result();
}

// The postponed save goes first, so that whatever follows sees its outcome. That save may come
// back here through its own Change, and Flush then finds nothing left.
bool SaveManager::IsReady() {
  Flush();
  _dbProvider.TryAgain();
  return _dbProvider.Initialized();
}

// Saves that can wait a moment -------------------------------------------------------------------

void SaveManager::SaveSoon(engine::Trackable* owner, std::function<void()> save) {
  Postpone(owner, std::move(save), 0);
}
void SaveManager::SaveSometime(engine::Trackable* owner, std::function<void()> save) {
  Postpone(owner, std::move(save), 20);
}
void SaveManager::Postpone(engine::Trackable* owner, std::function<void()> save, double seconds) {
  if (!_postponedSave) _postponedSave = &PostponedSave::Make();
  const auto doSave = [this, save = std::move(save)] {
    _dbProvider.IsUrgent = std::exchange(_isUrgent, false);
    // A shared_ptr calls its deleter even for a null pointer, so IsUrgent is true again on every
    // way out, also when the save throws.
    const std::shared_ptr<void> end(nullptr, [this](void*) { _dbProvider.IsUrgent = true; });
    save();
  };
  // Set may first run another owner's save, which uses up _isUrgent; therefore the flag for the
  // new save is raised only afterwards. A SaveSometime right after a SaveSoon of the same owner
  // stays urgent, as the earlier one's time is kept as well.
  _postponedSave->Set(owner, doSave, seconds);
  _isUrgent |= seconds == 0;  // and stays so when the clock ticks in the same frame
}

void SaveManager::Flush() {
  if (_postponedSave) _postponedSave->Flush();
}

void SaveManager::AsOne(const std::function<void()>& changes) {
  // Without a database the changes run all the same; ClearSecretProgress, for one, also deletes
  // files.
  if (!IsReady()) return changes();
  StoreTheRest();
  try {
    _dbProvider.DoTransactionCommand([&](DbConnection&) {
      changes();
      return true;
    });
  } catch (...) {
    _last = {};  // what was said to be stored is not
    throw;
  }
}

// The event is queued before the first try, so that trouble with the database does not lose it
// while the game runs. Until it is stored, IsOver reports a level that has ended as over.
void SaveManager::StoreEvent(const GameRecord& level, std::function<void()> changes) {
  Flush();  // a save of before must not come after it
  _unstored.push_back({level, std::move(changes)});
  TryToStoreTheRest();
}

// Throws what a later try may do away with. Anything else would fail again, and be in the way of
// all other saves.
void SaveManager::StoreTheRest() {
  // AsOne and Change come back here, and the flag sends them out again. The queue is asked first:
  // with nothing to do the flag must stay down, as nobody would lower it.
  if (_unstored.empty() || std::exchange(_isStoringTheRest, true)) return;
  const std::shared_ptr<void> end(nullptr, [this](void*) { _isStoringTheRest = false; });
  _dbProvider.IsUrgent = true;  // whatever is saved after it
  for (; !_unstored.empty(); _unstored.pop_front()) {
    try {
      // ClearSecretProgress raises this when it runs among the changes, and leaves the files to be
      // deleted here, where the transaction has ended.
      _hasSecretEnded = false;
      AsOne(_unstored.front().Changes);
      if (_hasSecretEnded) fs::remove_all(SecretLevelDirectoryPath());
    } catch (const DbError& error) {
      // Trouble with the database itself leaves the event at the head of the queue, since the pop
      // is skipped. Other failures are logged, and the event is dropped.
      if (error.Trouble() != DbTrouble::None) throw;
      engine::LogCurrentException("storing what happened");
    } catch (...) {
      engine::LogCurrentException("storing what happened");
    }
  }
  EventsStored.Raise();
}

// Failures are logged, and as long as something is left this calls itself again after five
// seconds. The PostponedSave component carries the timer, and is made here if no save has needed
// it yet.
void SaveManager::TryToStoreTheRest() {
  constexpr float secondsUntilNextTry = 5;
  engine::Guard("storing what happened", [this] {
    if (IsReady()) StoreTheRest();
  });
  if (_unstored.empty()) return;
  if (!_postponedSave) _postponedSave = &PostponedSave::Make();
  core::InvokeAction(
      *_postponedSave, [this] { TryToStoreTheRest(); }, secondsUntilNextTry, true);
}

SaveManager::~SaveManager() {
  // The timer of TryToStoreTheRest refers to this object, so it has to stop before the object
  // goes.
  if (_postponedSave) _postponedSave->StopAllRoutines();
  EventsStored.Clear();  // whoever listens may be gone
  engine::Guard("storing what happened", [this] {
    if (_dbProvider.Initialized()) StoreTheRest();
  });
}

bool SaveManager::IsOver(GameType type, const LevelConfig& level) const {
  const GameRecord wanted{
      .Type = type, .Mode = level.Mode, .Difficulty = level.Difficulty, .LevelId = level.LevelId};
  return std::ranges::any_of(_unstored, [&](const Unstored& unstored) {
    // A waiting start says nothing about an end; only the other events count.
    return unstored.Level.What != GameRecord::Event::Started && unstored.Level.IsOf(wanted);
  });
}

// History ----------------------------------------------------------------------------------------

void SaveManager::AddStartedLevel(const LevelConfig& config, GameType gameType) {
  Change([&](DbConnection& db) { AddStarted(db, config, gameType); });
}

// The deleted row itself returns its mode and difficulty, so the totals go down in the right
// place. When no attempt is found, nothing is subtracted.
void SaveManager::RemoveLastStartedLevel(int levelId, GameType gameType) {
  Change([&](DbConnection& db) {
    DbRows removed = db.Select(
        "DELETE FROM started_levels WHERE id ="
        " (SELECT max(id) FROM started_levels WHERE level_id = ? AND game_type = ?)"
        " RETURNING mode, difficulty",
        levelId, gameType);
    if (removed.Next())
      db.Execute(
          "UPDATE level_totals SET started = started - 1"
          " WHERE game_type = ? AND mode = ? AND difficulty = ?",
          gameType, removed.Integer(0), removed.Integer(1));
  });
}

// The id of the attempt is the key of the win and of its statistics, and one transaction holds all
// of it. A win counts both as started and as won.
void SaveManager::AddCompletedLevel(const IBoardModel& model) {
  const LevelStatistics& result = model.Data().Statistics;
  Change([&](DbConnection& db) {
    const std::int64_t id = AddStarted(db, model.Config(), GameType::Default);
    db.Execute("INSERT INTO completed_levels(id, time_unix) VALUES(?, ?)", id, Now());
    db.Execute("INSERT INTO statistics(id, time_played, score, mistakes) VALUES(?, ?, ?, ?)", id,
               result.TimePlayed, result.Score, result.Mistakes);
    AddWonToTotals(db, model, GameType::Default);
  });
}

void SaveManager::AddCompletedDcLevel(const IBoardModel& model, const DateTime& date) {
  const LevelStatistics& result = model.Data().Statistics;
  Change([&](DbConnection& db) {
    const std::int64_t id = AddStarted(db, model.Config(), GameType::DailyChallenge);
    db.Execute("INSERT INTO dc_completed_levels(id, date_unix, time_unix) VALUES(?, ?, ?)", id,
               DayKey(date), Now());
    db.Execute("INSERT INTO dc_statistics(id, time_played, score, mistakes) VALUES(?, ?, ?, ?)", id,
               result.TimePlayed, result.Score, result.Mistakes);
    AddWonToTotals(db, model, GameType::DailyChallenge);
  });
}

// Dealt levels -----------------------------------------------------------------------------------

void SaveManager::AddExcludedLevel(const LevelConfig& config, GameType gameType) {
  Change([&](DbConnection& db) {
    db.Execute(
        "INSERT INTO excluded_levels(level_id, mode, game_type, difficulty)"
        " VALUES(?, ?, ?, ?)",
        config.LevelId, config.Mode, gameType, config.Difficulty);
  });
}

std::vector<int> SaveManager::GetExcludedLevels(GameMode mode, LevelDifficulty difficulty,
                                                GameType gameType) {
  return Ask([&](DbConnection& db) {
    std::vector<int> ids;
    DbRows rows = db.Select(
        "SELECT level_id FROM excluded_levels"
        " WHERE mode = ? AND game_type = ? AND difficulty = ?",
        mode, gameType, difficulty);
    while (rows.Next()) ids.push_back(static_cast<int>(rows.Integer(0)));
    return ids;
  });
}

// A level whose board is still saved stays excluded, because saved_progress refers to that row and
// takes its mode and difficulty from it.
void SaveManager::ResetExcludedLevels(GameMode mode, LevelDifficulty difficulty,
                                      GameType gameType) {
  Change([&](DbConnection& db) {
    db.Execute(
        "DELETE FROM excluded_levels WHERE mode = ? AND game_type = ? AND difficulty = ?"
        " AND NOT EXISTS (SELECT 1 FROM saved_progress WHERE excluded_id = id)",
        mode, gameType, difficulty);
  });
}

std::optional<LevelDifficulty> SaveManager::GetLastDifficulty(GameMode mode) {
  return Ask([&](DbConnection& db) -> std::optional<LevelDifficulty> {
    const auto difficulty = db.Number(
        "SELECT difficulty FROM excluded_levels WHERE mode = ? AND game_type = 0"
        " ORDER BY id DESC LIMIT 1",
        mode);
    if (!difficulty) return std::nullopt;
    return static_cast<LevelDifficulty>(*difficulty);
  });
}

// The ordinary level in progress -----------------------------------------------------------------

std::optional<LevelDifficulty> SaveManager::TryGetLastSavedDifficulty(GameMode mode) {
  return Ask([&](DbConnection& db) -> std::optional<LevelDifficulty> {
    // Boards that are set aside have a negative excluded_id and match no row here.
    const auto difficulty = db.Number(
        "SELECT difficulty FROM excluded_levels WHERE mode = ?"
        " AND id IN (SELECT excluded_id FROM saved_progress) ORDER BY id DESC LIMIT 1",
        mode);
    if (!difficulty) return std::nullopt;
    return static_cast<LevelDifficulty>(*difficulty);
  });
}

bool SaveManager::LevelProgressExists(GameMode mode, LevelDifficulty difficulty) {
  return Ask([&](DbConnection& db) {
    return db
        .Number(
            "SELECT 1 FROM saved_progress JOIN excluded_levels ON excluded_id = id"
            " WHERE mode = ? AND difficulty = ? LIMIT 1",
            mode, difficulty)
        .has_value();
  });
}

// The puzzle is written only with the first save of a board; later ones replace the state alone.
// The version is filled in once and then kept.
void SaveManager::SaveLevelProgress(const IBoardModel& model) {
  const LevelConfig& config = model.Config();
  const auto update = [&](DbConnection& db, const engine::Bytes& data) {
    return db.Number(
        "UPDATE saved_progress SET data = ?, version = ifnull(version, ?)"
        " WHERE excluded_id = (SELECT id FROM excluded_levels"
        " WHERE level_id = ? AND mode = ? AND difficulty = ? AND game_type = 0 LIMIT 1)"
        " RETURNING excluded_id",
        data, engine::system_info::AppVersion(), config.LevelId, config.Mode, config.Difficulty);
  };
  // Runs when the update found no row. That looked under a single deal of the level, so boards
  // under its other deals are removed here before the new row is made.
  SaveBoard(model, GameType::Default, update, [&](DbConnection& db, const engine::Bytes& data) {
    // The level may have been dealt more than once; its board belongs to the first time.
    db.Execute(
        "DELETE FROM saved_progress WHERE excluded_id IN (SELECT id FROM excluded_levels"
        " WHERE level_id = ? AND mode = ? AND difficulty = ? AND game_type = 0)",
        config.LevelId, config.Mode, config.Difficulty);
    auto excludedId = db.Number(
        "SELECT id FROM excluded_levels"
        " WHERE level_id = ? AND mode = ? AND difficulty = ? AND game_type = 0 LIMIT 1",
        config.LevelId, config.Mode, config.Difficulty);
    if (!excludedId) {
      // The player has cleared everything while the level was open.
      db.Execute("INSERT INTO excluded_levels(level_id, mode, difficulty) VALUES(?, ?, ?)",
                 config.LevelId, config.Mode, config.Difficulty);
      excludedId = db.LastInsertedId();
    }
    db.Execute(
        "INSERT INTO saved_progress(excluded_id, data, level, version, time_unix)"
        " VALUES(?, ?, ?, ?, ?)",
        excludedId, data, SerializeToBytes(config), engine::system_info::AppVersion(), Now());
    return *excludedId;
  });
}

std::optional<LevelProgress> SaveManager::LoadLevelProgress(GameMode mode) {
  // An imported board has to get its puzzle first, or the query below would pass it over. A
  // failure is logged, and loading goes on with what else there is.
  if (_legacyLevelsProvider) engine::Guard("an imported board", [&] { RestoreLegacyLevel(mode); });
  // The level dealt last. Older ones come from an earlier edition, and wait until it has ended.
  auto progress = LoadBoard(
      GameType::Default,
      [&](DbConnection& db) {
        // ReadBoard takes these four columns by position: key, puzzle, state, version. A null
        // state becomes an empty blob, which cannot be read and so counts as damage; only levels
        // of days may go without a state.
        return db.Select(
            "SELECT excluded_id, level, ifnull(data, x''), version"
            " FROM saved_progress JOIN excluded_levels ON excluded_id = id"
            " WHERE mode = ? AND game_type = 0 AND level IS NOT ? ORDER BY id DESC LIMIT 1",
            mode, LegacyPattern);
      },
      [&] { SetAsideSavedProgress(mode); });
  if (!progress) return std::nullopt;
  progress->Mode = mode;
  progress->Difficulty = progress->Level->Difficulty;
  progress->Id = progress->Level->LevelId;
  return progress;
}

// Finds the puzzle of a board that was imported without it. Another one by the same number does not
// fit.
void SaveManager::RestoreLegacyLevel(GameMode mode) {
  std::int64_t excludedId = 0;
  LevelProgress import;
  const bool isFound = Ask([&](DbConnection& db) {
    DbRows row = db.Select(
        "SELECT excluded_id, level_id, difficulty, data"
        " FROM saved_progress JOIN excluded_levels ON excluded_id = id"
        " WHERE mode = ? AND game_type = 0 AND level = ? ORDER BY id DESC LIMIT 1",
        mode, LegacyPattern);
    if (!row.Next()) return false;
    // The full number is kept, and its remainder is what the provider is asked for. The level
    // found gets the full number back, since saving looks for the row by it.
    excludedId = row.Integer(0);
    import.Id = static_cast<int>(row.Integer(1));
    import.Level = _legacyLevelsProvider->FindAgain(
        mode, static_cast<LevelDifficulty>(row.Integer(2)), import.Id % BehindAllPacks);
    import.Data = DeserializeLevelData(row.Blob(3));
    return import.Level != nullptr;
  });
  if (!isFound) return;
  import.Level->LevelId = import.Id;
  // Throws if the board does not fit, and so before the mark in the row is overwritten.
  FixProgressIfNeed(import);
  Change([&](DbConnection& db) {
    db.Execute("UPDATE saved_progress SET level = ? WHERE excluded_id = ?",
               SerializeToBytes(*import.Level), excludedId);
  });
}

// Removes only the board dealt last, after which an older one can come up. With no board max(id)
// is null, which matches nothing.
void SaveManager::ClearSavedProgress(GameMode mode) {
  Change([&](DbConnection& db) {
    db.Execute(
        "DELETE FROM saved_progress WHERE excluded_id ="
        " (SELECT max(id) FROM excluded_levels JOIN saved_progress ON excluded_id = id"
        "  WHERE mode = ? AND level IS NOT ?)",
        mode, LegacyPattern);
  });
}

// A board under key 17 moves to -17, which matches no excluded level, while its bytes stay. The
// condition and order are those of LoadLevelProgress, so this is the very row that failed to load.
void SaveManager::SetAsideSavedProgress(GameMode mode) {
  engine::HasFoundDamage = true;
  Change([&](DbConnection& db) {
    db.Execute(
        "UPDATE saved_progress SET excluded_id = -excluded_id WHERE excluded_id ="
        " (SELECT max(id) FROM excluded_levels JOIN saved_progress ON excluded_id = id"
        "  WHERE mode = ? AND game_type = 0 AND level IS NOT ?)",
        mode, LegacyPattern);
  });
}

// What all boards share ---------------------------------------------------------------------------

std::size_t SaveManager::CountStoredMoves(const LevelData& data, const SavedBoard& board) const {
  // The count holds only for the very object and board that were stored or loaded last. For others
  // no move is taken as stored.
  return _last.Data.Get() == &data && _last.Board == board ? data.StoredMoves : 0;
}

void SaveManager::RememberMoves(LevelData& data, const SavedBoard& board) {
  _last = {&data, board};
  data.StoredMoves = data.History.size();
}

// Saves a board in one transaction: update returns the key of an existing row or nothing, in which
// case insert makes one and returns its key. The state is written without its history, which
// WriteHistory stores under that key.
template <class Update, class Insert>
void SaveManager::SaveBoard(const IBoardModel& model, GameType type, Update update, Insert insert) {
  if (!IsReady()) return;
  LevelData& data = model.Data();
  const engine::Bytes state = [&] {
    const LentHistory lent(data, 0);
    return SerializeToBytes(data);
  }();
  const SavedBoard board = Change([&](DbConnection& db) {
    // Nearly always there is a row already.
    const std::optional<std::int64_t> known = update(db, state);
    const SavedBoard board{type, known ? *known : insert(db, state)};
    // A new row has no stored moves of its own, whatever was remembered before.
    WriteHistory(db, board, data.History, known ? CountStoredMoves(data, board) : 0);
    return board;
  });
  // Only now is the transaction over; had it thrown, the old count would still hold.
  RememberMoves(data, board);
}

// Finds a row and reads it, but returns nothing if the level's end is waiting to be stored. Damage
// is only noted while reading and handled after Ask, because setting aside is a change of its own.
template <class Find, class SetAside>
std::optional<LevelProgress> SaveManager::LoadBoard(GameType type, Find find, SetAside setAside) {
  bool isDamaged = false;
  auto progress = Ask([&](DbConnection& db) -> std::optional<LevelProgress> {
    DbRows row = find(db);
    if (!row.Next()) return std::nullopt;
    LevelProgress progress;
    isDamaged = !engine::Guard("a saved board", [&] { ReadBoard(db, row, type, progress); });
    if (isDamaged || IsOver(type, *progress.Level)) return std::nullopt;
    return progress;
  });
  if (isDamaged) engine::Guard("setting a board aside", setAside);
  return progress;
}

// Takes the columns as the find queries order them. A null state means a level that was never
// played, and Data stays empty.
void SaveManager::ReadBoard(DbConnection& db, const DbRows& row, GameType type,
                            LevelProgress& progress) {
  progress.Level = DeserializeLevelConfig(row.Blob(1));
  progress.Version = row.Text(3);
  if (!row.IsNull(2)) {
    progress.Data = DeserializeLevelData(row.Blob(2));
    LevelData& data = *progress.Data;
    // Early versions kept the way back in the state itself.
    if (data.History.empty()) {
      // The loaded moves are remembered as stored, so the next save of this object can count on
      // them. Boards that brought their history in the state are not remembered, and their next
      // save starts from 0.
      const SavedBoard board{type, row.Integer(0)};
      data.History = ReadHistory(db, board, data.Cells.size());
      RememberMoves(data, board);
    }
  }
  FixProgressIfNeed(progress);
}

// Levels of days and of events -------------------------------------------------------------------

void SaveManager::SaveDcLevelProgress(const DateTime& date, const IBoardModel& model) {
  // The expressions of an UPDATE see the row as it was, so data IS NULL asks for the old state
  // although the same statement sets a new one.
  const auto update = [&](DbConnection& db, const engine::Bytes& data) {
    // The row of a level that is stored but not yet played is as old as its first move.
    return db.Number(
        "UPDATE dc_saved_progress SET data = ?,"
        " time_unix = CASE WHEN data IS NULL THEN ? ELSE time_unix END WHERE date = ? RETURNING id",
        data, Now(), StoredDayKey(db, date));
  };
  SaveBoard(model, GameType::DailyChallenge, update,
            [&](DbConnection& db, const engine::Bytes& data) {
              db.Execute(
                  "INSERT INTO dc_saved_progress(date, config, data, version, time_unix)"
                  " VALUES(?, ?, ?, ?, ?)",
                  DayKey(date), SerializeToBytes(model.Config()), data,
                  engine::system_info::AppVersion(), Now());
              return db.LastInsertedId();
            });
}

std::optional<LevelProgress> SaveManager::LoadDcLevelProgress(const DateTime& date) {
  return LoadBoard(
      GameType::DailyChallenge,
      [&](DbConnection& db) {
        return db.Select("SELECT id, config, data, version FROM dc_saved_progress WHERE date = ?",
                         StoredDayKey(db, date));
      },
      [&] { SetAsideDcProgress(date); });
}

bool SaveManager::ClearDcProgress(const DateTime& date) {
  return Change([&](DbConnection& db) {
    return db.Execute("DELETE FROM dc_saved_progress WHERE date = ?", StoredDayKey(db, date)) > 0;
  });
}

// The minus sign takes the row out of reach of StoredDayKey, so the day can begin anew beside it.
void SaveManager::SetAsideDcProgress(const DateTime& date) {
  engine::HasFoundDamage = true;
  Change([&](DbConnection& db) {
    db.Execute("UPDATE dc_saved_progress SET date = -date WHERE date = ?", StoredDayKey(db, date));
  });
}

void SaveManager::SaveLiveOpsLevelProgress(int eventId, const IBoardModel& model,
                                           const std::string& loLevelId) {
  // The puzzle and the version are left as the first save wrote them.
  const auto update = [&](DbConnection& db, const engine::Bytes& data) {
    return db.Number(
        "UPDATE liveops_saved_progress SET data = ? WHERE event_id = ? AND level_id = ?"
        " RETURNING id",
        data, eventId, loLevelId);
  };
  SaveBoard(model, GameType::LiveOps, update, [&](DbConnection& db, const engine::Bytes& data) {
    db.Execute(
        "INSERT INTO liveops_saved_progress(event_id, level_id, config, data, version)"
        " VALUES(?, ?, ?, ?, ?)",
        eventId, loLevelId, SerializeToBytes(model.Config()), data,
        engine::system_info::AppVersion());
    return db.LastInsertedId();
  });
}

std::optional<LevelProgress> SaveManager::LoadLiveOpsLevelProgress(int eventId,
                                                                   const std::string& loLevelId) {
  return LoadBoard(
      GameType::LiveOps,
      [&](DbConnection& db) {
        return db.Select(
            "SELECT id, config, ifnull(data, x''), version FROM liveops_saved_progress"
            " WHERE event_id = ? AND level_id = ?",
            eventId, loLevelId);
      },
      [&] { SetAsideLiveOpsProgress(eventId, loLevelId); });
}

bool SaveManager::ClearLiveOpsProgress(int eventId, const std::string& levelId) {
  return Change([&](DbConnection& db) {
    return db.Execute("DELETE FROM liveops_saved_progress WHERE event_id = ? AND level_id = ?",
                      eventId, levelId) > 0;
  });
}

bool SaveManager::ClearLiveOpsProgress(int eventId) {
  return Change([&](DbConnection& db) {
    return db.Execute("DELETE FROM liveops_saved_progress WHERE event_id = ?", eventId) > 0;
  });
}

// Those that are set aside stay.
void SaveManager::ClearOtherLiveOpsProgress(int eventId) {
  // Event 7 removes the rows of 5 and 9 and leaves those of 7 and -5.
  Change([&](DbConnection& db) {
    db.Execute("DELETE FROM liveops_saved_progress WHERE event_id > 0 AND event_id <> ?", eventId);
  });
}

void SaveManager::SetAsideLiveOpsProgress(int eventId, const std::string& levelId) {
  engine::HasFoundDamage = true;
  Change([&](DbConnection& db) {
    db.Execute(
        "UPDATE liveops_saved_progress SET event_id = -event_id"
        " WHERE event_id = ? AND level_id = ?",
        eventId, levelId);
  });
}

// Files ------------------------------------------------------------------------------------------

namespace {

fs::path SecretLevelsFilePath(const LevelConfig& config) {
  return SecretLevelDirectoryPath() /
         (std::to_string(config.LevelId) + engine::EnumName(config.Difficulty));
}
fs::path GetCachedEventPath() { return SaveDataPathProvider().GetFilePath("cached_event_failed"); }

}  // namespace

// A file of its own, but for the way back: of that it has the newest board, which tells how many of
// the stored ones belong to it.
void SaveManager::SaveSecretLevelProgress(const IBoardModel& model) {
  // Without a database the file takes the whole history; with one it takes the newest board, and
  // the full history goes into the database.
  const bool hasDatabase = IsReady();
  // Level and state are the model's own, and are only lent to what is written.
  struct Loan {
    LevelProgress Progress;
    // Runs before the members are destroyed, so the pointers let go of the model's objects instead
    // of deleting them, also when writing throws.
    ~Loan() {
      Progress.Data.release();
      Progress.Level.release();
    }
  } loan;
  const LevelConfig& config = model.Config();
  LevelData& data = model.Data();
  loan.Progress.Mode = config.Mode;
  loan.Progress.Difficulty = config.Difficulty;
  loan.Progress.Id = config.LevelId;
  loan.Progress.Data.reset(&data);
  loan.Progress.Level.reset(const_cast<LevelConfig*>(&config));
  {
    // The loan ends with this block, because WriteHistory below needs the full history again. If
    // the program ends between the two, loading adds the file's board to the older moves.
    const LentHistory lent(data, hasDatabase ? 1 : data.History.size());
    WriteObjectFile(SecretLevelsFilePath(config), core::WriteObject(loan.Progress));
  }
  if (!hasDatabase) return;
  const SavedBoard board{GameType::SecretLevel, config.LevelId};
  Change([&](DbConnection& db) {
    WriteHistory(db, board, data.History, CountStoredMoves(data, board));
    return true;
  });
  RememberMoves(data, board);
}

bool SaveManager::HasSecretLevelProgress(const LevelConfig& config) {
  // A postponed save may be about to write this very file.
  Flush();
  std::error_code error;
  return fs::exists(SecretLevelsFilePath(config), error) && !IsOver(GameType::SecretLevel, config);
}

std::optional<LevelProgress> SaveManager::LoadSecretLevelProgress(const LevelConfig& config) {
  if (!HasSecretLevelProgress(config)) return std::nullopt;
  auto progress = ReadObjectFile<LevelProgress>(SecretLevelsFilePath(config));
  if (!progress) return std::nullopt;
  const bool isWhole = engine::Guard("a secret level", [&] {
    if (!progress->Level || !progress->Data)
      throw core::SerializationError("Half of it is missing");
    engine::Stack<BoardSnapshot>& history = progress->Data->History;
    // One board is what SaveSecretLevelProgress leaves beside a database; none or several are
    // taken as they are.
    if (history.size() == 1) {
      auto stored = Ask([&](DbConnection& db) {
        return ReadHistory(db, {GameType::SecretLevel, config.LevelId}, history[0].Cells.size());
      });
      // Searched from the newest, as the same board can occur twice. With A B C D stored and C in
      // the file, base() points just behind C, so D is dropped. A board that is not stored yet is
      // added at the end.
      const auto newest = std::find(stored.rbegin(), stored.rend(), history[0]);
      if (newest == stored.rend())
        stored.push_back(history[0]);
      else
        stored.erase(newest.base(), stored.end());
      history = std::move(stored);
    }
    FixProgressIfNeed(*progress);
  });
  if (isWhole) return progress;
  SetAsideSecretProgress(config);
  return std::nullopt;
}

// The file of a level that has ended goes when its end is stored: better a board that comes back
// than one that is lost.
bool SaveManager::ClearSecretProgress() {
  Flush();
  std::error_code error;
  _hasSecretEnded = fs::exists(SecretLevelDirectoryPath(), error);
  // While an event is being stored the files stay, since the transaction may still fail.
  if (!_isStoringTheRest) fs::remove_all(SecretLevelDirectoryPath(), error);
  // The stored moves are deleted below, so the next save must not count on them.
  _last = {};
  engine::Guard("ClearSecretProgress", [&] {
    Change([](DbConnection& db) {
      db.Execute("DELETE FROM saved_history WHERE game_type = ?", GameType::SecretLevel);
    });
  });
  return _hasSecretEnded;
}

void SaveManager::SetAsideSecretProgress(const LevelConfig& config) {
  // Otherwise a postponed save could write the file anew after it was set aside.
  Flush();
  engine::SetAside(SecretLevelsFilePath(config));
}

void SaveManager::SaveCachedEvent(const stats::ClientEventGameFinish& eventGameFinish) {
  WriteObjectFile(GetCachedEventPath(), core::WriteObject(eventGameFinish));
}
void SaveManager::ClearCachedEvent() {
  std::error_code error;
  fs::remove(GetCachedEventPath(), error);
}
bool SaveManager::HasCachedEvent() {
  std::error_code error;
  return fs::exists(GetCachedEventPath(), error);
}

// The argument is changed only when the file held a readable event.
bool SaveManager::LoadCachedEvent(stats::ClientEventGameFinish& eventGameFinish) {
  auto stored = ReadObjectFile<stats::ClientEventGameFinish>(GetCachedEventPath());
  if (stored) eventGameFinish = std::move(*stored);
  return stored.has_value();
}

void SaveManager::ClearAllData() {
  Change([](DbConnection& db) {
    // A table name cannot be bound as a parameter, so it is joined into the text; the names come
    // from this fixed list.
    for (const char* table : {"excluded_levels", "started_levels", "dc_saved_progress",
                              "liveops_saved_progress", "level_totals", "game_history"})
      db.Execute((std::string("DELETE FROM ") + table).c_str());
  });
}

}  // namespace puzzle
