/*
 * Moves games, medals, boards and settings of the earlier Android edition into this one, as a
 * chain of steps that share _old, the reader of its database, and _import, which holds the new
 * saves. Begin opens both, and MigrateStartedLevels reads the games and drops those already known;
 * the later steps choose among the rest. The steps for completed and daily levels also gather used
 * levels, locked days and unreadable dates in memory, and MigratePrefs passes them on. So the
 * steps must run in the order of their numbers, with the storing of the import at the end.
 */
#include "migration/android/migration_manager_android.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/device/preferences.h"
#include "migration/android/old_level.h"
#include "migration/android/pref_utils.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/contract/level_meta_info.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/save/level_blob.h"

namespace migration {

using engine::DateTime;
using puzzle::GameRecord, puzzle::GameType, puzzle::SettingsItemType;
using Convert = DbDataConvertersAndroid;

namespace {

constexpr int Source = 1;  // of the games, among those of all editions

StatisticDTO ResultOf(const SudokuGameDTO& game, std::int64_t id) {
  // The division is one of integers, so parts of a second are dropped: 61999 ms counts as 61 s.
  return {id, static_cast<float>(game.time / 1000), game.score, game.mistakesCountAll};
}

std::optional<DateTime> DayOf(const SudokuGameDTO& game) {
  // Empty both for a game that belongs to no day and for a day that can't be read. Who needs to
  // tell them apart looks at dcDate itself.
  return game.dcDate ? Convert::Date(*game.dcDate, '-') : std::nullopt;
}

GameRecord Describe(const SudokuGameDTO& game) {
  GameRecord record{.Type = Convert::GameType(game.dcDate, game.seasonId),
                    .Mode = Convert::GameMode(game.type),
                    .Difficulty = Convert::GameComplexity(game.complexity),
                    .LevelId = game.levelId,
                    .Time = WallTime(game.playedAt),
                    .TimePlayed = static_cast<float>(game.time / 1000),
                    .Score = game.score,
                    .Mistakes = game.mistakesCount,
                    .AllMistakes = game.mistakesCountAll};
  // A daily game with an unreadable day is still described, with a default DateTime for its day.
  if (record.Type == GameType::DailyChallenge) record.Day = DayOf(game).value_or(DateTime());
  if (record.Type == GameType::LiveOps) {
    record.EventId = game.seasonId;
    record.EventLevel = std::to_string(game.levelId);
  }
  return record;
}

daily_challenge::SudokuDcLevelLocker::DcLockedLevelInfo LevelOf(const SudokuGameDTO& game) {
  return {Convert::GameMode(game.type), Convert::GameComplexity(game.complexity), game.levelId};
}

}  // namespace

// The actions hold this, so the manager must outlive the steps. MigratePrefs is the one step for
// the main thread; the others go to the worker.
std::vector<MigrationStep> MigrationManagerAndroid::Steps() {
  using enum MigrationStep::Thread;
  return {{6, Worker, [this] { Begin(); }, 0.2f},
          {7, Worker, [this] { MigrateStartedLevels(); }, 0.3f},
          {8, Worker, [this] { MigrateCompletedLevels(); }, 0.6f},
          {9, Worker, [this] { MigrateCompletedDCLevels(); }, 0.7f},
          {10, Worker, [this] { MigrateCups(); }, 0.8f},
          {11, Worker, [this] { MigrateSavedProgress(); }, 0.85f},
          {12, Main, [this] { MigratePrefs(); }, 1},
          {13, Worker, [this] { _import.Store(); }, 1}};
}

void MigrationManagerAndroid::Begin() {
  _import.RescueOld(DbDataProviderOldAndroid::Tables);
  // The reader keeps a reference to this connection, so _import.Old has to stay open as long as
  // _old is used.
  _old.emplace(*_import.Old);
  // Counted before the games are read and sifted, so those that came over at an earlier time are
  // in it too.
  _import.CompletedGames = _old->GetCompletedLevelsCount();
  _import.OpenSaves();
}

// Games ------------------------------------------------------------------------------------------

// Only what is not here yet comes over.
void MigrationManagerAndroid::MigrateStartedLevels() {
  _old->ReadGames(_now);
  // Set before the sifting: a file whose games are all known already has still been read.
  _import.HasRead = !_old->Games().empty();
  // The choices hold references into this vector, so games must be erased before the first choice
  // is made. The mark uses lastPlayed as it was stored, because playedAt may have been corrected
  // by the clock of the day.
  std::erase_if(_old->Games(), [&](const SudokuGameDTO& game) {
    return !IsNew({Source, game.id, game.lastPlayed});
  });

  StartedLevelsDTO rows;
  for (const SudokuGameDTO& game : _old->GetStartedLevels()) {
    rows.push_back({IdOf(game), game.levelId, Convert::GameMode(game.type),
                    Convert::GameType(game.dcDate, game.seasonId),
                    Convert::GameComplexity(game.complexity), game.playedAt});
    TellStart(Describe(game), game.playedAt, MayHaveCome(game));
    // Started levels are either completed or interrupted, so one that is not won counts as lost.
    // The start is told first, to keep the two events in their order.
    Tell(Describe(game), game.IsCompleted() ? GameRecord::Event::Won : GameRecord::Event::Lost);
  }
  _import.Saves->SetStartedLevels(rows);
}

// With each move its time has changed.
bool MigrationManagerAndroid::MayHaveCome(const SudokuGameDTO& game) const {
  // The search leaves out the time, so it lands on the game's first mark whatever time that has.
  // If {1, 12, 500} is known and game 12 now has 900, it is new to IsNew, yet found here as one
  // that has come before.
  const auto mark = _import.Known.lower_bound({Source, game.id});
  return mark != _import.Known.end() && mark->source == Source && mark->id == game.id;
}

void MigrationManagerAndroid::MigrateCompletedLevels() {
  CompletedLevelsDTO rows;
  StatisticsDTO results;
  for (const SudokuGameDTO& game : _old->GetCompletedLevels()) {
    // A won level of an event adds no row and no result here; it is just noted as used, for
    // MigratePrefs to store.
    if (game.seasonId > 0) {
      Use(LevelOf(game), _liveOpsLevelsUsed);
      continue;
    }
    rows.push_back({IdOf(game), game.playedAt});
    results.push_back(ResultOf(game, IdOf(game)));
  }
  _import.Saves->SetCompletedLevels(rows);
  _import.Saves->SetStatistics(results, false);
}

// The time of a win stands there as it is in Greenwich, for the player's own.
void MigrationManagerAndroid::MigrateCompletedDCLevels() {
  DCCompletedLevelsDTO rows;
  StatisticsDTO results;
  for (const SudokuGameDTO& game : _old->GetDCLevels()) {
    const auto day = DayOf(game);
    if (game.IsCompleted()) {
      // Building the DateTime anew from its Ticks keeps the reading of the clock and drops
      // whatever else FromUnix has set in it.
      const std::int64_t time =
          puzzle::ToUnixTimestamp(DateTime{DateTime::FromUnix(game.playedAt).Ticks});
      // Without a readable day, the time of the win stands in for it.
      rows.push_back({IdOf(game), time, day ? puzzle::ToUnixTimestamp(*day) : time});
      results.push_back(ResultOf(game, IdOf(game)));
    }
    // Unfinished games lock their day as well. If two games have the same day, the later one in
    // the list wins.
    if (day)
      _lockedLevels[*day] = LevelOf(game);
    else
      _strangeDates.push_back(*game.dcDate);
    Use(LevelOf(game), _dcLevelsUsed);
  }
  _import.Saves->SetDCCompletedLevels(rows);
  _import.Saves->SetStatistics(results, true);
}

void MigrationManagerAndroid::MigrateCups() {
  SeasonMedalsNewDTO medals;
  // Medals write their days with dots, "31.12.2021", where games use dashes. A medal whose date
  // can't be read is left out.
  for (const AchievementDTO& medal : _old->GetAchievements())
    if (const auto date = Convert::Date(medal.date, '.'))
      medals.push_back({puzzle::ToUnixTimestamp(*date), medal.seasonId, medal.medal});
  _import.Saves->SetMedals(medals);
}

// Boards -----------------------------------------------------------------------------------------

// The game goes on with the board that the player has open here, or had open there last.
void MigrationManagerAndroid::MigrateSavedProgress() {
  auto games = _old->GetLevelsInProgress();
  // Newest first; games of the same time keep their order.
  std::ranges::stable_sort(games, std::greater(), &SudokuGameDTO::playedAt);
  // Asked before a board is added, since saving one may change which is on top.
  const auto open = _import.Saves->TopBoard();
  const int noteModeGameId =
      PrefUtils(_folder, PrefUtils::PreferencesFileName).GetInt("LAST_EDIT_NOTE_GAME_ID", -1);
  // If no board is open here, this becomes the top board seen after the first game that yields
  // one. As the newest go first, a newest game that can't be rebuilt leaves the place to the next.
  std::optional<std::int64_t> latest = open;
  for (const SudokuGameDTO& game : games) {
    MigrateBoard(game, noteModeGameId);
    if (!latest) latest = _import.Saves->TopBoard();
  }
  // Older games were saved after it and may have come out on top, so it is put back there.
  if (latest) _import.Saves->PutOnTop(*latest);
  StoreHistory();
}

void MigrationManagerAndroid::MigrateBoard(const SudokuGameDTO& game, int noteModeGameId) {
  auto level = OldLevel::Of(game, noteModeGameId);
  if (!level) return;
  // Others begin when they are opened.
  if (level->Data->Analytics.Attempts() > 0)
    TellStart(Describe(game), game.playedAt, MayHaveCome(game));
  const GameType type = Convert::GameType(game.dcDate, game.seasonId);
  ExcludedLevelDTO dealt{IdOf(game), game.levelId, level->Config->Mode, type,
                         level->Config->Difficulty};
  // The new number goes into the config and the dealt row together, so that the two agree. It has
  // to be set before the config is turned into bytes below, or these would hold the old number.
  if (type == GameType::Default)
    dealt.level_id = level->Config->LevelId = _import.Saves->FreeLevelId(dealt);
  SavedProgressDTO board{.id = IdOf(game),
                         .date = game.playedAt,
                         .playedAt = game.playedAt,
                         .config = puzzle::SerializeToBytes(*level->Config),
                         .data = puzzle::SerializeToBytes(*level->Data),
                         .event_id = game.seasonId,
                         .level_id = game.levelId};
  // An ordinary board is saved in one call with the row that marks its level as dealt; for the
  // other types that row is written on its own first.
  if (type == GameType::Default) {
    _import.Saves->SetSavedProgress(board, dealt);
  } else {
    _import.Saves->SetExcludedLevels({dealt});
    if (type == GameType::LiveOps) _import.Saves->SetLiveopsSavedProgresses({board});
    // A daily board is dated by its day, not by when it was last played. If the day can't be read,
    // playedAt stays as the date.
    if (const auto day = DayOf(game)) board.date = puzzle::ToUnixTimestamp(*day);
    // One that this edition can't show is set aside: the day gets a level that it can.
    if (dealt.mode != puzzle::GameModeHelper::CurrentGameMode) board.date = -board.date;
    if (type == GameType::DailyChallenge) _import.Saves->SetDCSavedProgresses({board});
  }
}

// Settings ---------------------------------------------------------------------------------------

// Who has played this edition before has chosen his settings.
void MigrationManagerAndroid::MigratePrefs() {
  for (const std::string& date : _strangeDates)
    puzzle::SudokuAnalytics::SendDcMigrationFailEvent(date);
  // Gathered by MigrateCompletedLevels, so it is complete by now.
  Store(puzzle::PrefsConsts::LiveOpsLevelUsedKey, _liveOpsLevelsUsed);
  StoreLevelsOfDays();

  auto& preferences = engine::Preferences::Get();
  using puzzle::GameMode, puzzle::GetPrefsKey;
  if (_old->ClassicTutorialShown()) preferences.SetInteger(GetPrefsKey(GameMode::Classic), 1);
  if (_old->KillerTutorialShown()) preferences.SetInteger(GetPrefsKey(GameMode::Killer), 1);
  const auto installed = PrefUtils::EngineTime(_services.Data, _folder, "APP_INSTALL_DATE");
  if (installed) StoreInstallDate(*installed);
  if (!_import.HasOwnGames) {
    MigrateTheme();
    MigrateSettings();
  }
  SaveSettings();
}

void MigrationManagerAndroid::MigrateTheme() {
  const PrefUtils old(_folder, PrefUtils::PreferenceDataFileName);
  // Milliseconds become seconds: 1650000000000 gives 1650000000. A missing time gives 0 and is
  // passed over, as is one that lies ahead of now.
  const std::int64_t changed = old.GetLong("theme_changed_time", 0) / 1000;
  if (changed > 0 && changed <= _now.UnixSeconds())
    _services.Data.SetValue("themeSelectorPopupClose", DateTime::FromUnix(changed));
  const std::string name = old.GetString("color_theme").value_or("");
  if (name.empty()) return;
  using enum ui::ThemeState;
  // A name that is none of these three gives White; a missing or empty one has returned above and
  // leaves the theme alone.
  _services.Themes.SetTheme(name == "DARK"    ? Black
                            : name == "SEPIA" ? Sepia
                            : name == "COLOR" ? Color
                                              : White);
  // Reached only when a theme came over; otherwise the switch stays as it is.
  _services.Themes.SetSyncThemeSwitchValue(false);
}

void MigrationManagerAndroid::MigrateSettings() {
  using enum SettingsItemType;
  // The old keys and the items they go to. Some pairs differ in wording, such as
  // "hide_used_numbers" and DisableUsedNumbers, so a key can't be derived from its item.
  constexpr std::pair<const char*, SettingsItemType> items[] = {
      {"sound", Sound},
      {"show_timer", Timer},
      {"show_score", Score},
      {"auto_lock", ScreenAutoLock},
      {"number_first_input", NumberFirstInput},
      {"mistakes_limit", MistakesLimit},
      {"highlight_duplicates", HighlightDuplicates},
      {"highlight_areas", HighlightAreas},
      {"auto_remove_notes", AutoRemoveNotes},
      {"highlight_identical", HighlightIdenticalNumbers},
      {"hide_used_numbers", DisableUsedNumbers},
      {"highlight_mistakes", AutoCheckMistakes}};
  const PrefUtils old(_folder, PrefUtils::PreferencesFileName);
  if (!old.PrefsFileExists()) return;
  // A key that is not in the old file falls back on the present value, so that setting stays
  // unchanged.
  for (const auto& [key, item] : items)
    _services.Settings.SetValue(item, old.GetBoolean(key, _services.Settings.GetValue(item)));
}

}  // namespace migration
