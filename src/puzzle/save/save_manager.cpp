#include "puzzle/save/save_manager.h"

#include "core/storage/storage_errors.h"
#include "engine/base/clock.h"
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

// One attempt that has ended, and its id.
std::int64_t AddStarted(DbConnection& db, const LevelConfig& config, GameType gameType) {
  db.Execute(
      "INSERT INTO started_levels(level_id, difficulty, mode, game_type, time_unix)"
      " VALUES(?, ?, ?, ?, ?)",
      config.LevelId, config.Difficulty, config.Mode, gameType, Now());
  return db.LastInsertedId();
}

// Stands for the puzzle of a board that was imported without it.
const engine::Bytes LegacyPattern{'L', 'E', 'G', 'A', 'C', 'Y'};

// Early boards do not say which cells have earned their points: those that hold their answer have.
void FixProgressIfNeed(LevelProgress& progress) {
  if (!progress.Data) return;
  const std::vector<int>& answers = progress.Level->CellsData;
  const std::vector<int>& cells = progress.Data->Cells;
  std::deque<bool>& rewarded = progress.Data->RewardedCells;
  if (rewarded.empty())
    for (std::size_t i = 0; i < cells.size(); ++i)
      rewarded.push_back(
          i < answers.size() &&
          (cells[i] == answers[i] || cells[i] == answers[i] + progress.Level->MaxNumber));
  if (!progress.Data->Fits(*progress.Level))
    throw core::SerializationError("A saved board does not have the size of its level");
}

}  // namespace

template <class Action>
void SaveManager::Change(Action action) {
  if (IsReady()) _dbProvider.DoTransactionCommand(action);
}

template <class Action>
auto SaveManager::Ask(Action action) {
  using Result = std::invoke_result_t<Action&, DbConnection&>;
  return IsReady() ? _dbProvider.DoTransactionCommand(action) : Result();
}

bool SaveManager::IsReady() {
  Flush();
  return _dbProvider.Initialized();
}

// Saves that can wait a moment -------------------------------------------------------------------

void SaveManager::SaveSoon(engine::Trackable* owner, std::function<void()> save) {
  if (!_postponedSave) _postponedSave = &PostponedSave::Make();
  _postponedSave->Set(owner, std::move(save));
}

void SaveManager::Flush() {
  if (_postponedSave) _postponedSave->Flush();
}

// History ----------------------------------------------------------------------------------------

void SaveManager::AddStartedLevel(const LevelConfig& config, GameType gameType) {
  Change([&](DbConnection& db) { AddStarted(db, config, gameType); });
}

void SaveManager::RemoveLastStartedLevel(int levelId, GameType gameType) {
  Change([&](DbConnection& db) {
    db.Execute(
        "DELETE FROM started_levels WHERE id ="
        " (SELECT max(id) FROM started_levels WHERE level_id = ? AND game_type = ?)",
        levelId, gameType);
  });
}

void SaveManager::AddCompletedLevel(const IBoardModel& model) {
  const LevelStatistics& result = model.Data().Statistics;
  Change([&](DbConnection& db) {
    const std::int64_t id = AddStarted(db, model.Config(), GameType::Default);
    db.Execute("INSERT INTO completed_levels(id, time_unix) VALUES(?, ?)", id, Now());
    db.Execute("INSERT INTO statistics(id, time_played, score, mistakes) VALUES(?, ?, ?, ?)", id,
               result.TimePlayed, result.Score, result.Mistakes);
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

void SaveManager::ResetExcludedLevels(GameMode mode, LevelDifficulty difficulty,
                                      GameType gameType) {
  Change([&](DbConnection& db) {
    db.Execute(
        "DELETE FROM excluded_levels WHERE mode = ? AND game_type = ? AND difficulty = ?"
        " AND NOT EXISTS (SELECT 1 FROM saved_progress WHERE excluded_id = id)",
        mode, gameType, difficulty);
  });
}

// The ordinary level in progress -----------------------------------------------------------------

std::optional<LevelDifficulty> SaveManager::TryGetLastSavedDifficulty(GameMode mode) {
  return Ask([&](DbConnection& db) -> std::optional<LevelDifficulty> {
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

void SaveManager::SaveLevelProgress(const IBoardModel& model) {
  if (!IsReady()) return;
  const LevelConfig& config = model.Config();
  const engine::Bytes data = SerializeToBytes(model.Data());
  Change([&](DbConnection& db) {
    // Nearly always there is a row already, and then this is all.
    if (db.Execute("UPDATE saved_progress SET data = ? WHERE excluded_id = (SELECT id FROM"
                   " excluded_levels WHERE level_id = ? AND mode = ? AND difficulty = ? LIMIT 1)",
                   data, config.LevelId, config.Mode, config.Difficulty) > 0)
      return;

    // The level may have been dealt more than once; its board belongs to the first time.
    db.Execute(
        "DELETE FROM saved_progress WHERE excluded_id IN (SELECT id FROM excluded_levels"
        " WHERE level_id = ? AND mode = ? AND difficulty = ?)",
        config.LevelId, config.Mode, config.Difficulty);
    auto excludedId = db.Number(
        "SELECT id FROM excluded_levels"
        " WHERE level_id = ? AND mode = ? AND difficulty = ? LIMIT 1",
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
  });
}

std::optional<LevelProgress> SaveManager::LoadLevelProgress(GameMode mode) {
  try {
    return Ask([&](DbConnection& db) { return LoadLevelProgressInternal(db, mode); });
  } catch (const std::exception&) {
    return std::nullopt;  // logged already; the row stays
  }
}

std::optional<LevelProgress> SaveManager::LoadLevelProgressInternal(DbConnection& db,
                                                                    GameMode mode) {
  // The level dealt last: an older one can be here only when its board could not be read.
  DbRows row = db.Select(
      "SELECT excluded_id, level_id, data, level, difficulty, version"
      " FROM saved_progress JOIN excluded_levels ON excluded_id = id"
      " WHERE mode = ? AND game_type = 0 ORDER BY id DESC LIMIT 1",
      mode);
  if (!row.Next()) return std::nullopt;
  LevelProgress progress;
  progress.Mode = mode;
  progress.Difficulty = static_cast<LevelDifficulty>(row.Integer(4));
  progress.Id = static_cast<int>(row.Integer(1));
  progress.Version = row.Text(5);
  progress.Data = DeserializeLevelData(row.Blob(2));
  const engine::Bytes level = row.Blob(3);
  progress.Level = level == LegacyPattern ? RestoreLegacyLevel(db, progress, row.Integer(0))
                                          : DeserializeLevelConfig(level);
  FixProgressIfNeed(progress);
  return progress;
}

std::unique_ptr<LevelConfig> SaveManager::RestoreLegacyLevel(DbConnection& db,
                                                             const LevelProgress& progress,
                                                             std::int64_t excludedId) {
  if (!_legacyLevelsProvider) throw std::runtime_error("An imported board has no puzzle");
  auto level = _legacyLevelsProvider->GetLevelData(
      progress.Mode, {.Id = progress.Id, .Difficulty = progress.Difficulty});
  db.Execute("UPDATE saved_progress SET level = ? WHERE excluded_id = ?", SerializeToBytes(*level),
             excludedId);
  return level;
}

void SaveManager::ClearSavedProgress(GameMode mode) {
  Change([&](DbConnection& db) {
    db.Execute(
        "DELETE FROM saved_progress WHERE excluded_id IN"
        " (SELECT id FROM excluded_levels WHERE mode = ?)",
        mode);
  });
}

// Levels of days and of events -------------------------------------------------------------------

template <class Find, class PutAway>
std::optional<LevelProgress> SaveManager::LoadBoard(Find find, PutAway putAway) {
  const auto read = [&](DbConnection& db) -> std::optional<LevelProgress> {
    LevelProgress progress;
    const auto decode = [&](const DbRows& row) {
      progress.Level = DeserializeLevelConfig(row.Blob(0));
      if (!row.IsNull(1)) progress.Data = DeserializeLevelData(row.Blob(1));
      progress.Version = row.Text(2);
      FixProgressIfNeed(progress);
    };
    {
      DbRows row = find(db);
      if (!row.Next()) return std::nullopt;
      if (engine::Guard("a saved board", [&] { decode(row); })) return progress;
    }
    putAway(db);
    return std::nullopt;
  };
  try {
    return Ask(read);
  } catch (const DbError&) {
    return std::nullopt;  // logged already
  }
}

void SaveManager::SaveDcLevelProgress(const DateTime& date, const IBoardModel& model) {
  if (!IsReady()) return;
  const std::int64_t day = DayKey(date);
  const engine::Bytes data = SerializeToBytes(model.Data());
  Change([&](DbConnection& db) {
    // The row of a level that is stored but not yet played is as old as its first move.
    if (db.Execute("UPDATE dc_saved_progress SET data = ?,"
                   " time_unix = CASE WHEN data IS NULL THEN ? ELSE time_unix END WHERE date = ?",
                   data, Now(), day) > 0)
      return;
    db.Execute(
        "INSERT INTO dc_saved_progress(date, config, data, version, time_unix)"
        " VALUES(?, ?, ?, ?, ?)",
        day, SerializeToBytes(model.Config()), data, engine::system_info::AppVersion(), Now());
  });
}

std::optional<LevelProgress> SaveManager::LoadDcLevelProgress(const DateTime& date) {
  const std::int64_t day = DayKey(date);
  return LoadBoard(
      [&](DbConnection& db) {
        return db.Select("SELECT config, data, version FROM dc_saved_progress WHERE date = ?", day);
      },
      [&](DbConnection& db) {
        db.Execute("UPDATE dc_saved_progress SET date = -date WHERE date = ?", day);
      });
}

bool SaveManager::ClearDcProgress(const DateTime& date) {
  return Ask([&](DbConnection& db) {
    return db.Execute("DELETE FROM dc_saved_progress WHERE date = ?", DayKey(date)) > 0;
  });
}

void SaveManager::SaveLiveOpsLevelProgress(int eventId, const IBoardModel& model,
                                           const std::string& loLevelId) {
  if (!IsReady()) return;
  const engine::Bytes data = SerializeToBytes(model.Data());
  Change([&](DbConnection& db) {
    if (db.Execute("UPDATE liveops_saved_progress SET data = ? WHERE event_id = ? AND level_id = ?",
                   data, eventId, loLevelId) > 0)
      return;
    db.Execute(
        "INSERT INTO liveops_saved_progress(event_id, level_id, config, data, version)"
        " VALUES(?, ?, ?, ?, ?)",
        eventId, loLevelId, SerializeToBytes(model.Config()), data,
        engine::system_info::AppVersion());
  });
}

std::optional<LevelProgress> SaveManager::LoadLiveOpsLevelProgress(int eventId,
                                                                   const std::string& loLevelId) {
  return LoadBoard(
      [&](DbConnection& db) {
        return db.Select(
            "SELECT config, ifnull(data, x''), version FROM liveops_saved_progress"
            " WHERE event_id = ? AND level_id = ?",
            eventId, loLevelId);
      },
      [&](DbConnection& db) {
        db.Execute(
            "UPDATE liveops_saved_progress SET event_id = -event_id"
            " WHERE event_id = ? AND level_id = ?",
            eventId, loLevelId);
      });
}

bool SaveManager::ClearLiveOpsProgress(int eventId, const std::string& levelId) {
  return Ask([&](DbConnection& db) {
    return db.Execute("DELETE FROM liveops_saved_progress WHERE event_id = ? AND level_id = ?",
                      eventId, levelId) > 0;
  });
}

bool SaveManager::ClearLiveOpsProgress(int eventId) {
  return Ask([&](DbConnection& db) {
    return db.Execute("DELETE FROM liveops_saved_progress WHERE event_id = ?", eventId) > 0;
  });
}

// Files ------------------------------------------------------------------------------------------

namespace {

fs::path SecretLevelDirectoryPath() {
  return SaveDataPathProvider().GetDirectoryPath("todays_goals/");
}
fs::path SecretLevelsFilePath(const LevelConfig& config) {
  return SecretLevelDirectoryPath() /
         (std::to_string(config.LevelId) + engine::EnumName(config.Difficulty));
}
fs::path GetCachedEventPath() { return SaveDataPathProvider().GetFilePath("cached_event_failed"); }

}  // namespace

void SaveManager::SaveSecretLevelProgress(const IBoardModel& model) {
  Flush();
  // Level and state are the model's own, and are only lent to what is written.
  struct Loan {
    LevelProgress Progress;
    ~Loan() {
      Progress.Data.release();
      Progress.Level.release();
    }
  } loan;
  const LevelConfig& config = model.Config();
  loan.Progress.Mode = config.Mode;
  loan.Progress.Difficulty = config.Difficulty;
  loan.Progress.Id = config.LevelId;
  loan.Progress.Data.reset(&model.Data());
  loan.Progress.Level.reset(const_cast<LevelConfig*>(&config));
  WriteObjectFile(SecretLevelsFilePath(config), core::WriteObject(loan.Progress));
}

bool SaveManager::HasSecretLevelProgress(const LevelConfig& config) {
  Flush();
  return fs::exists(SecretLevelsFilePath(config));
}

std::optional<LevelProgress> SaveManager::LoadSecretLevelProgress(const LevelConfig& config) {
  Flush();
  auto progress = ReadObjectFile<LevelProgress>(SecretLevelsFilePath(config));
  const bool isWhole =
      progress && progress->Level && progress->Data && progress->Data->Fits(*progress->Level);
  return isWhole ? std::move(progress) : std::nullopt;
}

bool SaveManager::ClearSecretProgress() {
  Flush();
  return fs::remove_all(SecretLevelDirectoryPath()) > 0;
}

void SaveManager::SaveCachedEvent(const stats::ClientEventGameFinish& eventGameFinish) {
  WriteObjectFile(GetCachedEventPath(), core::WriteObject(eventGameFinish));
}
void SaveManager::ClearCachedEvent() { fs::remove(GetCachedEventPath()); }
bool SaveManager::HasCachedEvent() { return fs::exists(GetCachedEventPath()); }

bool SaveManager::LoadCachedEvent(stats::ClientEventGameFinish& eventGameFinish) {
  auto stored = ReadObjectFile<stats::ClientEventGameFinish>(GetCachedEventPath());
  if (stored) eventGameFinish = std::move(*stored);
  return stored.has_value();
}

void SaveManager::ClearAllData() {
  Change([](DbConnection& db) {
    for (const char* table :
         {"excluded_levels", "started_levels", "dc_saved_progress", "liveops_saved_progress"})
      db.Execute((std::string("DELETE FROM ") + table).c_str());
  });
}

}  // namespace puzzle
