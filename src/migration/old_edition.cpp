/*
 * Holds what an import needs whichever edition is read. Import replaces a damaged database by a
 * readable copy, and keeps the save database in one transaction from OpenSaves to Store.
 * OldEdition gathers new games, history and used levels, and writes them out. OpenSaves has to
 * come before IsNew and TellStart, which use Known and Saves, and StoreHistory before Store, which
 * lets go of Saves.
 */
#include "migration/old_edition.h"

#include <algorithm>
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/save/db_rescue.h"

namespace migration {

using engine::DateTime;
using puzzle::DbConnection, puzzle::GameRecord;

namespace {

bool IsWhole(DbConnection& db) {
  bool isWhole = false;
  engine::Guard("checking the earlier edition's games", [&] {
    // Rows that break a CHECK rule can still be read, so quick_check should not report them as
    // damage.
    db.RunScript("PRAGMA ignore_check_constraints=ON");
    puzzle::DbRows check = db.Select("PRAGMA quick_check(1)");
    isWhole = check.Next() && check.Text(0) == "ok";
  });
  return isWhole;
}

}  // namespace

void Import::RescueOld(const char* tables) {
  IsOldWhole = IsWhole(*Old);
  if (IsOldWhole) return;
  auto rescued = std::make_unique<DbConnection>(":memory:");
  rescued->RunScript(tables);
  puzzle::CopyReadableRows(OldFile, *rescued);
  Old = std::move(rescued);
}

void Import::OpenSaves() {
  std::error_code error;
  if (!std::filesystem::exists(SaveFile, error))
    throw MigrationDbException("there is no save database", "BEGIN");
  SaveDb = std::make_unique<DbConnection>(SaveFile);
  // Takes the write lock at once, so no other connection can change the save database between the
  // reads below and the commit.
  SaveDb->RunScript("BEGIN IMMEDIATE");
  Saves = std::make_unique<DbDataProvider>(*SaveDb, &Watch);
  HasOwnGames = Saves->HasGames();
  LastId = Saves->LastId();
  Known = Saves->GetImportedGames();
}

void Import::Store() {
  // A whole database without games or problems may still be stored; only after trouble must at
  // least one game have been read.
  if ((HasProblems || !IsOldWhole) && !HasRead) throw MigrationException("nothing could be read");
  SaveDb->RunScript("COMMIT");
  IsStored = true;
  Saves.reset();
  SaveDb.reset();
  Old.reset();
}

// The edition ------------------------------------------------------------------------------------

OldEdition::OldEdition(Import& import, std::filesystem::path folder, const Services& services)
    : _import(import),
      _folder(std::move(folder)),
      _services(services),
      _now(engine::Clock::Get().UtcNow()) {}

bool OldEdition::IsNew(const ImportedGameDTO& game) {
  // Known holds the games of earlier imports, _imported those of this one. A true result has
  // already noted the game, so asking again gives false.
  return !_import.Known.contains(game) && _imported.insert(game).second;
}

void OldEdition::Tell(GameRecord game, GameRecord::Event what) {
  game.What = what;
  if (what == GameRecord::Event::Started) {
    game.TimePlayed = 0;
    game.Score = game.Mistakes = game.AllMistakes = 0;
  }
  _history.push_back(std::move(game));
}

void OldEdition::TellStart(const GameRecord& game, std::int64_t playedAt, bool mayHaveCome) {
  if (!mayHaveCome || !_import.Saves->RemoveEarlierState(game, playedAt))
    Tell(game, GameRecord::Event::Started);
}

void OldEdition::StoreHistory() {
  _import.Saves->SetImportedGames(_imported);
  _import.HasImported = !_imported.empty();
  _import.Saves->SetHistory(std::move(_history));
}

void OldEdition::Use(const Level& level, LevelsUsed& used) {
  // Levels 3, 7 and 5 leave 8 here. The largest int is passed over, as adding 1 would overflow.
  int& next = used[level.Mode][level.Difficulty];
  if (level.Id >= next && level.Id < std::numeric_limits<int>::max()) next = level.Id + 1;
}

void OldEdition::Store(const char* key, const LevelsUsed& used) const {
  // emplace adds only what is missing: a stored 12 stays 12, even if the earlier edition gives 30.
  auto all = _services.Data.GetValue<LevelsUsed>(key);
  for (const auto& [mode, levels] : used)
    for (const auto& [difficulty, next] : levels) all[mode].emplace(difficulty, next);
  _services.Data.SetValue(key, all);
}

void OldEdition::StoreLevelsOfDays() const {
  Store(puzzle::PrefsConsts::DcLevelUsedKey, _dcLevelsUsed);
  daily_challenge::SudokuDcLevelLocker::SetMigrated(_services.Data, _lockedLevels);
}

void OldEdition::StoreInstallDate(const DateTime& installed) const {
  constexpr const char* key = puzzle::PrefsConsts::InstallDateKey;
  const auto known = _services.Data.GetValue<DateTime>(key);
  if (known == DateTime() || installed < known) _services.Data.SetValue(key, installed);
}

void OldEdition::SaveSettings() const {
  // This kind of exception makes the manager stop, so a Store that follows is not reached.
  if (!engine::Preferences::Get().Save())
    throw MigrationDbException("nothing can be saved", "preferences");
}

}  // namespace migration
