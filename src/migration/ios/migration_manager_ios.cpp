/*
 * Brings games, boards, settings and awards of the earlier iOS edition into this game's saves.
 * Steps() gives the order: the old tables are read into members first, the steps after that use
 * them up, and the last ones hand the results over and store the import. The steps are tied
 * together by _started: every open board or win takes its own start out of it, and what is left
 * counts as lost. New rows are numbered from one counter, _lastId.
 */
#include "migration/ios/migration_manager_ios.h"

#include <algorithm>
#include <ranges>

#include "engine/base/clock.h"
#include "liveops/game/sudoku_live_ops_progress_collection.h"
#include "migration/ios/daily_challenge_migration_ios.h"
#include "migration/ios/difficulty_migration_ios.h"
#include "migration/ios/settings_migration_ios.h"
#include "migration/ios/trends_migration_ios.h"
#include "migration/migration_extensions.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/save/level_blob.h"
#include "puzzle/save/save_manager.h"

namespace migration {

using engine::DateTime;
using puzzle::GameMode, puzzle::GameRecord, puzzle::GameType, puzzle::LevelDifficulty;
using Convert = DbDataConvertersIos;

namespace {

// Where games come from, among those of all editions.
constexpr int CompletedSource = 2, StartedSource = 3, BoardSource = 4;
// The earlier edition's own numbers, to be compared with the fields of its rows and not with
// converted values.
constexpr int DefaultType = 0, DcType = 1, ClassicMode = 0, KillerMode = 1;
constexpr int MaxMistakes = 3;  // so many have lost a level

// Wins, losses and open boards all go through here; the caller adds the day, the score and the
// like.
GameRecord Describe(const StartedGameDTO& game) {
  GameRecord record{.Type = Convert::GameType(game.type),
                    .Mode = Convert::GameMode(game.mode),
                    .Difficulty = Convert::Difficulty(game.difficulty),
                    .LevelId = game.lid,
                    .Time = WallTime(game.playedAt)};
  if (record.Type == GameType::LiveOps) record.EventLevel = std::to_string(game.lid);
  return record;
}

// Made of nothing but the row itself, so the same start has the same mark in a later copy of the
// database and can be recognised.
ImportedGameDTO MarkOf(const StartedGameDTO& game) { return {StartedSource, game.id, game.tl}; }

// The id is a new one of this game; the row's own id lives on only in its mark.
StartedLevelDTO StartedRow(const StartedGameDTO& game, std::int64_t id) {
  return {id,
          game.lid,
          Convert::GameMode(game.mode),
          Convert::GameType(game.type),
          Convert::Difficulty(game.difficulty),
          game.playedAt};
}

}  // namespace

std::vector<MigrationStep> MigrationManagerIos::Steps() {
  using enum MigrationStep::Thread;
  const auto step = [this](int stage, MigrationStep::Thread on,
                           void (MigrationManagerIos::*what)()) {
    // Stage 6 shows 2/17 and stage 20 shows 16/17; the last entry below states its 1 itself.
    constexpr int First = 5, Count = 17;
    return MigrationStep{stage, on, [this, what] { (this->*what)(); },
                         static_cast<float>(stage - First + 1) / Count};
  };
  using Self = MigrationManagerIos;
  // The order matters. Open boards and wins must have taken their starts before
  // MigrateExcludedLevels calls the rest lost, and MigrateStartedLevels stores what that step has
  // found. MigrateLiveops settles the awards that MigrateCups turns into medals. HandOver comes
  // after the steps that fill the calendar's data.
  return {step(6, Worker, &Self::InitializeOldDataBase),
          step(7, Worker, &Self::GetCompletedLevelsCount),
          step(8, Worker, &Self::InitializeNewDb),
          step(9, Worker, &Self::GetOldTables),
          step(10, Worker, &Self::MigrateStandardSavedProgress),
          step(11, Worker, &Self::MigrateCompletedLevels),
          step(12, Main, &Self::MigrateDcSavedProgress),
          step(13, Worker, &Self::MigrateCompletedDCLevels),
          step(14, Worker, &Self::MigrateExcludedLevels),
          step(15, Worker, &Self::MigrateStartedLevels),
          step(16, Main, &Self::MigratePrefs),
          step(17, Main, &Self::MigrateLiveops),
          step(18, Worker, &Self::MigrateCups),
          step(19, Main, &Self::MigrateTrends),
          step(20, Main, &Self::HandOver),
          {21, Worker, [this] { _import.Store(); }, 1}};
}

void MigrationManagerIos::InitializeOldDataBase() {
  // The reader is built on the database that this call provides, so it can't be made earlier.
  _import.RescueOld(DbDataProviderOldIos::Tables);
  _old.emplace(*_import.Old, _now);
}

void MigrationManagerIos::GetCompletedLevelsCount() {
  _import.CompletedGames = _old->GetCompletedLevelsCount();
}

void MigrationManagerIos::InitializeNewDb() {
  // Has to run before any step that stores rows, as they take their ids from ++_lastId.
  _import.OpenSaves();
  _lastId = _import.LastId;
}

// Without its wins every game would count as lost.
void MigrationManagerIos::GetOldTables() {
  _completed = _old->GetCompletedLevels();
  // Asked before the other tables are read, so that only trouble up to the wins stops the
  // migration here. Trouble with a later table does not throw in this step.
  if (const std::string problem = _old->TakeProblem(); !problem.empty()) {
    _import.IsUnreadable = true;
    throw MigrationException(problem);
  }
  // Rows come oldest first, so the last of each list is the latest start of that level.
  for (const StartedGameDTO& game : _old->GetStartedLevels()) _started[KeyOf(game)].push_back(game);
  _import.HasRead = !_completed.empty() || !_started.empty();
  _dcLevels = _old->GetDCLevels();
  // The place in the text is the distance from the first of the month: "1101" gives the 1st, the
  // 2nd and the 4th.
  for (const DcMonthDTO& month : _old->GetDcMonths())
    for (std::size_t day = 0; day < month.data.size(); ++day)
      if (month.data[day] == '1') _solvedDays.insert(month.month.AddDays(static_cast<double>(day)));
  _settings = _old->GetSettings();
  _seasons = {_old->GetSeasonalAwards(), _old->GetSeasonalSettings()};
}

// Takes the latest start of a level out of _started, or gives nothing if there is none left. One
// call takes one start: of three starts and one win, two remain and will count as lost.
std::optional<StartedGameDTO> MigrationManagerIos::RemoveLast(const LevelKey& level) {
  const auto games = _started.find(level);
  if (games == _started.end() || games->second.empty()) return std::nullopt;
  const StartedGameDTO last = games->second.back();
  games->second.pop_back();
  return last;
}

// Boards -----------------------------------------------------------------------------------------

std::unique_ptr<puzzle::LevelData> MigrationManagerIos::ToBoard(const GameProgressDTO& progress,
                                                                int hintClicks, int undos) const {
  auto data = progress.ToLevelData();
  puzzle::LevelAnalytics& counters = data->Analytics;
  counters.SetAttempts(1);
  counters.SetHintClicks(hintClicks);
  // The clicks are one number, so the setting decides for all of them whether they were smart
  // hints or ordinary ones.
  if (_settings.TryGetInt("bSmartHints") == 1)
    counters.SetHintsSmartUsed(hintClicks);
  else
    counters.SetHintsUsed(hintClicks);
  counters.SetUndos(undos);
  counters.SetNotesFilled(progress.TotalNotes());
  return data;
}

// The ordinary game. Its puzzle is found when it is opened.
void MigrationManagerIos::MigrateStandardSavedProgress() {
  const int levelId = _settings.GetCount("playing_level");
  const int mode = _settings.GetCount("start_game_mode_last");
  const int mistakes = _settings.GetCount("game_over_mistakes");
  // GetCount gives 0 for a missing setting, so level 0 means that no game is open. A game with
  // three mistakes is over; its start stays in _started and is counted as lost later.
  if (levelId == 0 || mistakes >= MaxMistakes) return;
  const auto difficulty = _settings.TryGetInt("difficulty");
  // Taken out before the checks that follow. A game that is still going on must not count as lost
  // merely because its board can't come along, as in another mode or without a file of progress.
  const auto started = RemoveLast({DefaultType, mode, difficulty.value_or(0), levelId});
  if (mode != ClassicMode) return;
  if (!difficulty) throw MigrationException("no saved Classic difficulty");
  const auto progress = GameProgressDTO::Read(GameProgressDTO::GetProgressPath(_folder));
  // The time played is part of the mark: a board that was played further since an earlier copy is
  // new again.
  if (!progress || !IsNew({BoardSource, levelId, progress->Time})) return;

  const auto data = ToBoard(*progress, _settings.GetCount("tips_used_counter"),
                            _settings.GetCount("undos_used_counter"));
  data->Statistics.Score = _settings.GetCount("score");
  data->Statistics.SetMistakesMigration(mistakes);
  data->Statistics.SetAllMistakesMigration(_settings.GetCount("game_over_global_mistakes_count"));
  // Asked for first, because GetCount would turn a missing number into no hints at all.
  if (_settings.TryGetInt("tips_counter")) data->SetHintsCount(_settings.GetCount("tips_counter"));
  data->LocalSettings = std::make_unique<puzzle::LocalLevelSettings>(
      _settings.GetCount("game_over_need_to_wait_restart") == 0);
  // Without a start on record the game counts as begun now.
  const StartedGameDTO game = started.value_or(
      StartedGameDTO{.playedAt = _now.UnixSeconds(), .difficulty = *difficulty, .lid = levelId});
  // The saved time is in parts of TimeUnit while playedAt is in seconds, hence the division.
  const std::int64_t playedAt = game.playedAt + progress->Time / GameProgressDTO::TimeUnit;
  // Only kept for now. MigrateStartedLevels gives it an id and a free level number and stores it
  // after the lost games.
  _openBoard = {{.playedAt = playedAt,
                 .config = puzzle::SaveManager::LegacyPattern,
                 .data = puzzle::SerializeToBytes(*data)},
                {.level_id = levelId, .difficulty = Convert::Difficulty(*difficulty)}};
  TellStart(Describe(game), playedAt, !IsNew(MarkOf(game)));
}

// Those of the days come back where this game has their level.
void MigrationManagerIos::MigrateDcSavedProgress() {
  // A level that isn't found must not hold up the other days: the loop goes on, and the exception
  // at the end names the last such level.
  std::string missing;
  for (DcLevelDTO& level : _dcLevels) {
    constexpr int Solved = 100;
    // Solved days come with their wins, and lost ones leave their start to be counted as lost.
    if (level.percentage >= Solved || level.mistakes >= MaxMistakes) continue;
    // The table of days has no mode, so the start tells it: Classic is tried first, then Killer.
    // The mode is written back to the level, because MigrateCompletedDCLevels locks the day with
    // it.
    auto started = RemoveLast({DcType, ClassicMode, level.difficulty, level.lid});
    if (!started) started = RemoveLast({DcType, KillerMode, level.difficulty, level.lid});
    if (started) level.mode = started->mode;
    if (level.mode != ClassicMode) continue;
    const auto progress =
        GameProgressDTO::Read(GameProgressDTO::GetProgressPath(_folder, level.date));
    if (!progress) continue;
    // The same number may stand for another puzzle here, so the saved board is also compared with
    // the one found.
    const auto puzzle =
        _dailyLevels.FindAgain(GameMode::Classic, Convert::Difficulty(level.difficulty), level.lid);
    if (puzzle && progress->IsOf(*puzzle))
      MigrateDcLevelProgress(level, *puzzle, *progress, started);
    else
      missing = "Can't find config for DC level: " + std::to_string(level.lid);
  }
  if (!missing.empty()) throw MigrationException(missing);
}

void MigrationManagerIos::MigrateDcLevelProgress(const DcLevelDTO& level,
                                                 const puzzle::LevelConfig& puzzle,
                                                 const GameProgressDTO& progress,
                                                 const std::optional<StartedGameDTO>& started) {
  // The day serves as the number in the mark: 28 February 2022 gives 20220228.
  const int day = level.date.Year() * 10'000 + level.date.Month() * 100 + level.date.Day();
  if (!IsNew({BoardSource, day, progress.Time})) return;
  const auto data = ToBoard(progress, level.tips_used_counter, level.undos_used_counter);
  data->Statistics.SetMistakesMigration(level.mistakes);
  data->Statistics.SetAllMistakesMigration(level.mistakes_global);
  data->SetHintsCount(level.tips_counter);
  data->LocalSettings = std::make_unique<puzzle::DcLocalLevelSettings>(level.wait_restart == 0);
  const std::int64_t midnight = puzzle::ToUnixTimestamp(level.date);
  // Without a start the game counts as begun at midnight of its day.
  const StartedGameDTO start = started.value_or(StartedGameDTO{
      .playedAt = midnight, .difficulty = level.difficulty, .lid = level.lid, .type = DcType});
  const std::int64_t playedAt = start.playedAt + progress.Time / GameProgressDTO::TimeUnit;
  GameRecord game = Describe(start);
  game.Day = level.date;
  TellStart(game, playedAt, !IsNew(MarkOf(start)));
  // Unlike the ordinary board, that of a day is stored at once.
  _import.Saves->SetDCSavedProgresses({{.id = ++_lastId,
                                        .date = midnight,
                                        .playedAt = playedAt,
                                        .config = puzzle::SerializeToBytes(puzzle),
                                        .data = puzzle::SerializeToBytes(*data)}});
  MigrationExtensions::FillDcFromLevelData(_migratedDcData, level.date, puzzle, *data);
}

// Games ------------------------------------------------------------------------------------------

std::optional<std::int64_t> MigrationManagerIos::AddWin(const CompletedGameDTO& game,
                                                        const DateTime& day) {
  // Comes before the question whether the win is new. A win that an earlier copy has brought must
  // still take its start away, or that start would be counted as lost.
  const auto started = RemoveLast(KeyOf(game));
  if (!IsNew({CompletedSource, game.id, game.tl})) return std::nullopt;
  const std::int64_t id = ++_lastId;
  GameRecord record = Describe(game);
  record.Day = day;
  record.TimePlayed = static_cast<float>(game.gametime);
  record.Score = game.score;
  record.Mistakes = record.AllMistakes = game.mistakes;
  // A new win may belong to a start that came earlier, while the game was still open; the last
  // argument says so.
  TellStart(record, game.playedAt, started && _import.Known.contains(MarkOf(*started)));
  Tell(record, GameRecord::Event::Won);
  // The started row, the statistics and, through the returned id, the row of the completed game
  // share one id.
  _import.Saves->SetStartedLevels({StartedRow(game, id)});
  // Of an event's level no more than that is stored beside the history.
  if (record.Type != GameType::LiveOps)
    _import.Saves->SetStatistics({{id, record.TimePlayed, game.score, game.mistakes}},
                                 record.Type == GameType::DailyChallenge);
  return id;
}

void MigrationManagerIos::MigrateCompletedLevels() {
  for (const CompletedGameDTO& game : _completed) {
    // Daily games wait for the next step, which finds their days.
    if (game.type == DcType) continue;
    const auto id = AddWin(game, {});
    // Event games end here. Of the ordinary ones, only the Classic levels are noted as dealt.
    if (!id || game.type != DefaultType) continue;
    _import.Saves->SetCompletedLevels({{*id, game.playedAt}});
    if (game.mode == ClassicMode) _dealtLevels.emplace(game.difficulty, game.lid);
  }
}

// Several days may have had the same level: the latest win belongs to the latest of them that is
// solved.
void MigrationManagerIos::MigrateCompletedDCLevels() {
  std::map<std::pair<int, int>, std::vector<DcLevelDTO*>> days;
  // Unsolved days go in first and solved ones after them, so the end of each list is the latest
  // solved day, if there is one.
  for (const bool isSolved : {false, true})
    for (DcLevelDTO& level : _dcLevels)
      if (_solvedDays.contains(level.date) == isSolved)
        days[{level.lid, level.difficulty}].push_back(&level);

  // From the latest win to the earliest, each takes the day at the end of its list, and the last
  // day left serves all further wins. If the 3rd is solved and the 9th is not, the later of two
  // wins gets the 3rd and the earlier one the 9th.
  for (const CompletedGameDTO& game : _completed | std::views::reverse) {
    if (game.type != DcType) continue;
    auto& levels = days[{game.lid, game.difficulty}];
    DcLevelDTO* const level = levels.empty() ? nullptr : levels.back();
    if (levels.size() > 1) levels.pop_back();
    if (level) level->mode = game.mode;
    const DateTime day = level ? level->date : DateTime();
    // A win whose day is unknown is still kept, with 0 as its date.
    if (const auto id = AddWin(game, day))
      _import.Saves->SetDCCompletedLevels(
          {{*id, game.playedAt, level ? puzzle::ToUnixTimestamp(day) : 0}});
  }

  // Goes by the months' marks, so a solved day counts even without a win on record.
  for (const DateTime& day : _solvedDays)
    MigrationExtensions::FillDcFromLevelProgress(_migratedDcData, day, 1);
  // Must follow the loop over the wins, which may still set a level's mode. Going backwards,
  // emplace keeps the last row of a date, and only that one is passed to Use.
  for (const DcLevelDTO& level : _dcLevels | std::views::reverse) {
    const Level locked{Convert::GameMode(level.mode), Convert::Difficulty(level.difficulty),
                       level.lid};
    if (_lockedLevels.emplace(level.date, locked).second) Use(locked, _dcLevelsUsed);
  }
}

// What remains was lost, but for a game that an earlier copy has brought while it went on: that one
// is played here. Classic levels that were dealt are not dealt again; for others the same numbers
// stand for new puzzles.
void MigrationManagerIos::MigrateExcludedLevels() {
  for (const auto& [level, games] : _started)
    for (const StartedGameDTO& game : games)
      if (IsNew(MarkOf(game))) _lost.push_back(game);
  // _started is ordered by level; this puts the lost games of all levels into one order by id.
  std::ranges::sort(_lost, {}, &StartedGameDTO::id);
  // Days, events and other modes are left out, since only Classic numbers are excluded below.
  for (const StartedGameDTO& game : _lost)
    if (game.type == DefaultType && game.mode == ClassicMode)
      _dealtLevels.emplace(game.difficulty, game.lid);
  ExcludedLevelsDTO rows;
  for (const auto& [difficulty, level] : _dealtLevels)
    rows.push_back(
        {++_lastId, level, GameMode::Classic, GameType::Default, Convert::Difficulty(difficulty)});
  _import.Saves->SetExcludedLevels(rows);
}

// The player's own board stays on top of the one that comes.
void MigrationManagerIos::MigrateStartedLevels() {
  StartedLevelsDTO rows;
  // Each gets a row and two entries in the history, its start before its loss.
  for (const StartedGameDTO& game : _lost) {
    rows.push_back(StartedRow(game, ++_lastId));
    Tell(Describe(game), GameRecord::Event::Started);
    Tell(Describe(game), GameRecord::Event::Lost);
  }
  _import.Saves->SetStartedLevels(rows);
  if (_openBoard) {
    auto& [board, level] = *_openBoard;
    // Must be asked before the new board is stored, or the answer could be that very board. Where
    // there was none, nothing is moved afterwards.
    const auto top = _import.Saves->TopBoard(GameMode::Classic);
    board.id = level.id = ++_lastId;
    // The board and its level share the new id, while the old level number is replaced by a free
    // one.
    level.level_id = _import.Saves->FreeLevelId(level);
    _import.Saves->SetSavedProgress(board, level);
    if (top) _import.Saves->PutOnTop(*top);
  }
  // The last step that tells of games, so the history is complete by now.
  StoreHistory();
}

// Beside the games -------------------------------------------------------------------------------

void MigrationManagerIos::MigratePrefs() {
  StoreLevelsOfDays();
  // Comes before MigrateLiveops, which reads the install date back from the services.
  if (const auto installed = _old->GetInstallDate()) StoreInstallDate(*installed);
  // Only noted here; it reaches the calendar with the rest in HandOver.
  _migratedDcData.IsTutorialShown = _settings.TryGetInt("dc_tutorial_calendar") == 1;
  // The wins wait among the settings until DifficultyMigrationIos::Migrate is called.
  DifficultyMigrationIos::SetMigratedData(_services.Data, _settings);
  MigrateTutorials(_settings);
  // Who has played this edition before has chosen his settings.
  if (!_import.HasOwnGames) MigrateSettings(_settings, _services);
}

void MigrationManagerIos::MigrateLiveops() {
  // An empty date means that none is known, and the present moment is used instead.
  const auto installed = _services.Data.GetValue<DateTime>(puzzle::PrefsConsts::InstallDateKey);
  liveops::SudokuLiveOpsProgressCollection collection(_services.Data);
  // This call also changes the awards in _seasons, from which MigrateCups makes medals.
  _seasons.ToEvents(installed == DateTime() ? engine::Clock::Get().Now() : installed.ToLocal())
      .MigrateToLumoLiveOps(_services.Data, collection);
  _services.Data.SetValue(puzzle::PrefsConsts::LiveopsMigrationState, 1);
}

// Those of full months follow with the calendar.
void MigrationManagerIos::MigrateCups() {
  // Holds the medals already saved and grows with each one added, so neither an earlier import nor
  // a repeated row gives a medal twice.
  std::set<std::pair<int, std::string>> known;
  for (const SeasonMedalNewDTO& medal : _import.Saves->GetMedals())
    known.emplace(medal.seasonId, medal.medal);
  SeasonMedalsNewDTO medals;
  for (const SeasonalAwardDTO& award : _seasons.Awards) {
    // Theme "b" with type 1 becomes "b_1".
    const std::string medal = award.theme + "_" + std::to_string(award.type);
    // The time is checked first: an award without a proper one is not entered as known and can't
    // block a later row for the same medal.
    if (IsTime(award.tl) && known.emplace(award.season_id, medal).second)
      medals.push_back({award.tl, award.season_id, medal});
  }
  _import.Saves->SetMedals(medals);
}

void MigrationManagerIos::MigrateTrends() {
  // The namespace is needed, because the plain name would find this method and not the free
  // function.
  if (!_import.HasOwnGames) migration::MigrateTrends(_settings, _services.Data);
}

// The calendar takes its part when it is made. If the game was ended before that, there already is
// what the same file has brought.
void MigrationManagerIos::HandOver() {
  if (_import.HasImported || !DailyChallengeMigrationIos::HasMigratedData(_services.Data))
    DailyChallengeMigrationIos::SetMigratedData(_services.Data, _migratedDcData);
  // The last step that writes to the services' data, so prefs, events, trends and the calendar's
  // part are all there to be saved.
  SaveSettings();
}

}  // namespace migration
