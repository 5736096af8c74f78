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

ImportedGameDTO MarkOf(const SudokuGameDTO& game) { return {Source, game.id, game.lastPlayed}; }

StatisticDTO ResultOf(const SudokuGameDTO& game, std::int64_t id) {
  return {id, static_cast<float>(game.time / 1000), game.score, game.mistakesCountAll};
}

std::optional<DateTime> DayOf(const SudokuGameDTO& game) {
  return game.dcDate ? Convert::Date(*game.dcDate, '-') : std::nullopt;
}

}  // namespace

MigrationManagerAndroid::MigrationManagerAndroid(Import& import, std::filesystem::path folder,
                                                 const Services& services)
    : _import(import),
      _folder(std::move(folder)),
      _services(services),
      _now(engine::Clock::Get().UtcNow()) {}

std::vector<MigrationStep> MigrationManagerAndroid::Steps() {
  using Self = MigrationManagerAndroid;
  using enum MigrationStep::Thread;
  return {{6, Worker, Reading(&Self::Begin), 0.2f},
          {7, Worker, Reading(&Self::MigrateStartedLevels), 0.3f},
          {8, Worker, Reading(&Self::MigrateCompletedLevels), 0.6f},
          {9, Worker, Reading(&Self::MigrateCompletedDCLevels), 0.7f},
          {10, Worker, Reading(&Self::MigrateCups), 0.8f},
          {11, Worker, Reading(&Self::MigrateSavedProgress), 0.85f},
          {12, Main, [this] { MigratePrefs(); }, 1},
          {13, Worker, [this] { _import.Store(); }, 1}};
}

std::function<void()> MigrationManagerAndroid::Reading(void (MigrationManagerAndroid::*step)()) {
  return [this, step] {
    (this->*step)();
    if (const std::string problem = _old->TakeProblem(); !problem.empty())
      throw MigrationException(problem);
  };
}

void MigrationManagerAndroid::Begin() {
  _import.RescueOld(DbDataProviderOldAndroid::Tables);
  _old.emplace(*_import.Old);
  _import.CompletedGames = _old->GetCompletedLevelsCount();
  _import.OpenSaves();
}

// Games ------------------------------------------------------------------------------------------

void MigrationManagerAndroid::Tell(const SudokuGameDTO& game, GameRecord::Event what) {
  GameRecord record{.What = what,
                    .Type = Convert::GameType(game.dcDate, game.seasonId),
                    .Mode = Convert::GameMode(game.type),
                    .Difficulty = Convert::GameComplexity(game.complexity),
                    .LevelId = game.levelId,
                    .Time = {puzzle::TimestampToDateTime(game.playedAt, false).Ticks}};
  if (record.Type == GameType::DailyChallenge) record.Day = DayOf(game).value_or(DateTime());
  if (record.Type == GameType::LiveOps) {
    record.EventId = game.seasonId;
    record.EventLevel = std::to_string(game.levelId);
  }
  if (what != GameRecord::Event::Started) {
    record.TimePlayed = static_cast<float>(game.time / 1000);
    record.Score = game.score;
    record.Mistakes = game.mistakesCount;
    record.AllMistakes = game.mistakesCountAll;
  }
  _history.push_back(std::move(record));
}

// Only what is not here yet comes over.
void MigrationManagerAndroid::MigrateStartedLevels() {
  _old->ReadGames(_now);
  const ImportedGamesDTO known = _import.Saves->GetImportedGames();
  std::erase_if(_old->Games(), [&](const SudokuGameDTO& game) {
    return std::ranges::binary_search(known, MarkOf(game));
  });
  ImportedGamesDTO imported;
  for (const SudokuGameDTO& game : _old->Games()) imported.push_back(MarkOf(game));
  _import.Saves->SetImportedGames(imported);
  _import.HasImported = !imported.empty();

  StartedLevelsDTO rows;
  for (const SudokuGameDTO& game : _old->GetStartedLevels()) {
    rows.push_back({IdOf(game), game.levelId, Convert::GameMode(game.type),
                    Convert::GameType(game.dcDate, game.seasonId),
                    Convert::GameComplexity(game.complexity), game.playedAt});
    Tell(game, GameRecord::Event::Started);
    Tell(game, game.IsCompleted() ? GameRecord::Event::Won : GameRecord::Event::Lost);
  }
  _import.Saves->SetStartedLevels(rows);
}

void MigrationManagerAndroid::MigrateCompletedLevels() {
  CompletedLevelsDTO rows;
  StatisticsDTO results;
  for (const SudokuGameDTO& game : _old->GetCompletedLevels()) {
    if (game.seasonId > 0) {
      Use(game, _liveOpsLevelsUsed);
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
      const std::int64_t time =
          puzzle::ToUnixTimestamp(DateTime{DateTime::FromUnix(game.playedAt).Ticks});
      rows.push_back({IdOf(game), time, day ? puzzle::ToUnixTimestamp(*day) : time});
      results.push_back(ResultOf(game, IdOf(game)));
    }
    if (day)
      _lockedLevels[*day] = {Convert::GameMode(game.type), Convert::GameComplexity(game.complexity),
                             game.levelId};
    else
      _strangeDates.push_back(*game.dcDate);
    Use(game, _dcLevelsUsed);
  }
  _import.Saves->SetDCCompletedLevels(rows);
  _import.Saves->SetStatistics(results, true);
}

void MigrationManagerAndroid::MigrateCups() {
  SeasonMedalsNewDTO medals;
  for (const AchievementDTO& medal : _old->GetAchievements())
    if (const auto date = Convert::Date(medal.date, '.'))
      medals.push_back({puzzle::ToUnixTimestamp(*date), medal.seasonId, medal.medal});
  _import.Saves->SetMedals(medals);
}

void MigrationManagerAndroid::Use(const SudokuGameDTO& game, LevelsUsed& used) {
  int& next = used[Convert::GameMode(game.type)][Convert::GameComplexity(game.complexity)];
  if (game.levelId >= next && game.levelId < std::numeric_limits<int>::max())
    next = game.levelId + 1;
}

// Boards -----------------------------------------------------------------------------------------

// The game goes on with the board that the player has open here, or had open there last.
void MigrationManagerAndroid::MigrateSavedProgress() {
  auto games = _old->GetLevelsInProgress();
  std::ranges::stable_sort(games, std::greater(), &SudokuGameDTO::playedAt);
  const auto open = _import.Saves->TopBoard();
  const int noteModeGameId =
      PrefUtils(_folder, PrefUtils::PreferencesFileName).GetInt("LAST_EDIT_NOTE_GAME_ID", -1);
  std::optional<std::int64_t> latest = open;
  for (const SudokuGameDTO& game : games) {
    MigrateBoard(game, noteModeGameId);
    if (!latest) latest = _import.Saves->TopBoard();
  }
  if (latest) _import.Saves->PutOnTop(*latest);
  _import.Saves->SetHistory(std::move(_history));
}

void MigrationManagerAndroid::MigrateBoard(const SudokuGameDTO& game, int noteModeGameId) {
  auto level = OldLevel::Of(game, noteModeGameId);
  if (!level) return;
  const GameType type = Convert::GameType(game.dcDate, game.seasonId);
  ExcludedLevelDTO dealt{IdOf(game), game.levelId, level->Config->Mode, type,
                         level->Config->Difficulty};
  if (type == GameType::Default)
    dealt.level_id = level->Config->LevelId = _import.Saves->FreeLevelId(dealt);
  SavedProgressDTO board{.id = IdOf(game),
                         .date = game.playedAt,
                         .config = puzzle::SerializeToBytes(*level->Config),
                         .data = puzzle::SerializeToBytes(*level->Data),
                         .event_id = game.seasonId,
                         .level_id = game.levelId};
  if (type == GameType::Default) {
    _import.Saves->SetSavedProgress(board, dealt);
  } else {
    _import.Saves->SetExcludedLevels({dealt});
    if (type == GameType::LiveOps) _import.Saves->SetLiveopsSavedProgresses({board});
    if (const auto day = DayOf(game)) board.date = puzzle::ToUnixTimestamp(*day);
    // One that this edition can't show is set aside: the day gets a level that it can.
    if (dealt.mode != puzzle::GameModeHelper::CurrentGameMode) board.date = -board.date;
    if (type == GameType::DailyChallenge) _import.Saves->SetDCSavedProgresses({board});
  }
  // Others begin when they are opened.
  if (level->Data->Analytics.Attempts() > 0) Tell(game, GameRecord::Event::Started);
}

// Settings ---------------------------------------------------------------------------------------

// Who has played this edition before has chosen his settings.
void MigrationManagerAndroid::MigratePrefs() {
  for (const std::string& date : _strangeDates)
    puzzle::SudokuAnalytics::SendDcMigrationFailEvent(date);
  Store(puzzle::PrefsConsts::LiveOpsLevelUsedKey, _liveOpsLevelsUsed);
  Store(puzzle::PrefsConsts::DcLevelUsedKey, _dcLevelsUsed);
  daily_challenge::SudokuDcLevelLocker::SetMigrated(_services.Data, _lockedLevels);

  auto& preferences = engine::Preferences::Get();
  using puzzle::GameMode, puzzle::GetPrefsKey;
  if (_old->ClassicTutorialShown()) preferences.SetInteger(GetPrefsKey(GameMode::Classic), 1);
  if (_old->KillerTutorialShown()) preferences.SetInteger(GetPrefsKey(GameMode::Killer), 1);
  const auto installed = PrefUtils::EngineTime(_services.Data, _folder, "APP_INSTALL_DATE");
  constexpr const char* installKey = puzzle::PrefsConsts::InstallDateKey;
  const auto known = _services.Data.GetValue<DateTime>(installKey);
  if (installed && (known == DateTime() || *installed < known))
    _services.Data.SetValue(installKey, *installed);
  if (!_import.HasOwnGames) {
    MigrateTheme();
    MigrateSettings();
  }
  if (!preferences.Save()) throw MigrationDbException("nothing can be saved", "preferences");
}

void MigrationManagerAndroid::Store(const char* key, const LevelsUsed& used) const {
  auto all = _services.Data.GetValue<LevelsUsed>(key);
  for (const auto& [mode, levels] : used)
    for (const auto& [difficulty, next] : levels)
      all[mode][difficulty] = std::max(all[mode][difficulty], next);
  _services.Data.SetValue(key, all);
}

void MigrationManagerAndroid::MigrateTheme() {
  const PrefUtils old(_folder, PrefUtils::PreferenceDataFileName);
  const std::int64_t changed = old.GetLong("theme_changed_time", 0) / 1000;
  if (changed > 0 && changed <= _now.UnixSeconds())
    _services.Data.SetValue("themeSelectorPopupClose", DateTime::FromUnix(changed));
  const std::string name = old.GetString("color_theme").value_or("");
  if (name.empty()) return;
  using enum ui::ThemeState;
  _services.Themes.SetTheme(name == "DARK"    ? Black
                            : name == "SEPIA" ? Sepia
                            : name == "COLOR" ? Color
                                              : White);
  _services.Themes.SetSyncThemeSwitchValue(false);
}

void MigrationManagerAndroid::MigrateSettings() {
  using enum SettingsItemType;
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
  for (const auto& [key, item] : items)
    _services.Settings.SetValue(item, old.GetBoolean(key, _services.Settings.GetValue(item)));
}

}  // namespace migration
