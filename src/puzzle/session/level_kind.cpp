/*
 * Decides by the type of a level's meta info where the level is saved, what its end leaves behind
 * and which module hears of it. LevelKind::Of makes the matching object, and callers then use the
 * common interface without knowing the kind. A win or loss passes through twice: a Store method
 * changes what is kept, then a Report method tells the other modules. Progress is reported as a
 * share of 1 worked out from the board by the two functions at the end, and a reported 0 stands
 * for a loss.
 */
#include "puzzle/session/level_kind.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "daily_challenge/contract/i_sudoku_dc_app_state_sender.h"
#include "engine/base/log.h"
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "todays_goals/contract/i_todays_goals_app_state_sender.h"
#include "todays_goals/contract/secret_level_info.h"

namespace puzzle {
namespace {

using core::Service;

// While a level runs it is never quite at its start: 0 means that it was lost.
float Running(float progress) { return std::clamp(progress, 0.001f, 1.0f); }

// Live events hear of wins of every kind; LiveOpsLevel makes the same call through its own
// reference.
void TellEvents(GameType type) {
  Service<liveops::ISudokuAppStateListener>().OnAnyLevelComplete(type);
}

// Saves are found by the mode alone, so beginning another ordinary level of the same mode uses the
// same place. Describe and the reports of progress and loss are left as the base has them.
class DefaultLevel : public LevelKind {
 public:
  // What an earlier edition has saved waits until the player goes on with it.
  std::unique_ptr<LevelConfig> LevelToLeave(const LevelConfig& config,
                                            ISaveManager& saveManager) const override {
    auto saved = saveManager.LoadLevelProgress(config.Mode);
    // An empty Version gives null here, although Load still returns that save. Unlike the base,
    // this doesn't ask whether the save has Data.
    return saved && !saved->Version.empty() ? std::move(saved->Level) : nullptr;
  }
  void Save(const IBoardModel& model, ISaveManager& saveManager) const override {
    saveManager.SaveLevelProgress(model);
  }
  std::optional<LevelProgress> Load(const LevelConfig& config,
                                    ISaveManager& saveManager) const override {
    return saveManager.LoadLevelProgress(config.Mode);
  }
  void SetAside(const LevelConfig& config, ISaveManager& saveManager) const override {
    saveManager.SetAsideSavedProgress(config.Mode);
  }
  void StoreLoss(const LevelConfig& config, ISaveManager& saveManager) const override {
    // Both changes happen or neither does. With the first alone, a level counted as lost could
    // still be continued from its save.
    saveManager.AsOne([&] {
      saveManager.AddStartedLevel(config, GameType::Default);
      saveManager.ClearSavedProgress(config.Mode);
    });
  }
  void StoreWin(const IBoardModel& model, ISaveManager& saveManager) const override {
    // Together for the same reason: a board left behind after its win was recorded could be won a
    // second time.
    saveManager.AsOne([&] {
      saveManager.AddCompletedLevel(model);
      saveManager.ClearSavedProgress(model.Config().Mode);
    });
  }
  void ReportWin(const IBoardModel&) const override { TellEvents(GameType::Default); }
};

// A save is found by the event and the level within it, so the mode and the config play no part in
// loading or clearing.
class LiveOpsLevel : public LevelKind {
 public:
  explicit LiveOpsLevel(const liveops::LiveOpsLevelInfo& info) : _info(info) {}

  GameRecord Describe(GameRecord::Event what, const LevelConfig& config,
                      const LevelStatistics& result) const override {
    // The base fills in what is common to all kinds; the event's fields are added to it, so that
    // the history can tell which event the game belonged to.
    GameRecord game = LevelKind::Describe(what, config, result);
    game.Type = GameType::LiveOps;
    game.EventId = _info.EventId;
    game.EventLevel = _info.LOLevelId;
    return game;
  }
  void Save(const IBoardModel& model, ISaveManager& saveManager) const override {
    saveManager.SaveLiveOpsLevelProgress(_info.EventId, model, _info.LOLevelId);
  }
  std::optional<LevelProgress> Load(const LevelConfig&, ISaveManager& saveManager) const override {
    return saveManager.LoadLiveOpsLevelProgress(_info.EventId, _info.LOLevelId);
  }
  void SetAside(const LevelConfig&, ISaveManager& saveManager) const override {
    saveManager.SetAsideLiveOpsProgress(_info.EventId, _info.LOLevelId);
  }
  void StoreLoss(const LevelConfig& config, ISaveManager& saveManager) const override {
    saveManager.AsOne([&] {
      saveManager.AddStartedLevel(config, GameType::LiveOps);
      saveManager.ClearLiveOpsProgress(_info.EventId, _info.LOLevelId);
    });
  }
  // Events count their levels themselves.
  void StoreWin(const IBoardModel&, ISaveManager& saveManager) const override {
    saveManager.ClearLiveOpsProgress(_info.EventId, _info.LOLevelId);
  }
  void ReportProgress(const IBoardModel& model) const override {
    // Raised to at least 0.001, so an untouched board isn't taken for a lost one.
    _events.OnLiveOpsLevelProgressChanged(_info.LOLevelId, Running(ProgressOf(model)));
  }
  void ReportLoss(const IBoardModel& model) const override {
    // The failure carries the progress that was reached, as it is and not raised by Running. The 0
    // goes out after it, so the listener gets the reached value before the level is set back.
    _events.OnLiveOpsLevelFailed(_info, ProgressOf(model), model.Data().Statistics.Time1S());
    _events.OnLiveOpsLevelProgressChanged(_info.LOLevelId, 0);
  }
  void ReportWin(const IBoardModel& model) const override {
    _events.OnAnyLevelComplete(GameType::LiveOps);
    // The 1 counts this board as wholly solved. An event level at 0.5 with two boards thereby
    // reaches 1, while the first of two boards would leave it unfinished.
    _events.OnLiveOpsLevelComplete(_info, _info.CalcNewLOLevelProgress(1),
                                   model.Data().Statistics.Time1S(), {});
  }

 private:
  float ProgressOf(const IBoardModel& model) const {
    // The share of this board is turned into the share of the whole event level, which may consist
    // of several boards.
    return _info.CalcNewLOLevelProgress(CalcGLevelProgress(model));
  }

  // Borrowed, not owned: the meta has to outlive this object. The controller keeps it through its
  // level, and steps that run late make a new kind from the level they hold.
  const liveops::LiveOpsLevelInfo& _info;
  liveops::ISudokuAppStateListener& _events = Service<liveops::ISudokuAppStateListener>();
};

// A save is found by its date, so there is one for a day, whatever its mode or difficulty.
class DcLevel : public LevelKind {
 public:
  explicit DcLevel(const daily_challenge::DcLevelInfo& info) : _info(info) {}

  GameRecord Describe(GameRecord::Event what, const LevelConfig& config,
                      const LevelStatistics& result) const override {
    GameRecord game = LevelKind::Describe(what, config, result);
    game.Type = GameType::DailyChallenge;
    // The time of day is cut off, so that records of one day carry the same value.
    game.Day = {_info.Date.Date().Ticks};
    return game;
  }
  // Holds for the moment before the win is reported; once the day counts as completed the answer
  // may differ.
  bool BringsCup() const override { return _sender.WouldCompleteMonth(_info.Date); }
  void Save(const IBoardModel& model, ISaveManager& saveManager) const override {
    saveManager.SaveDcLevelProgress(_info.Date, model);
  }
  std::optional<LevelProgress> Load(const LevelConfig&, ISaveManager& saveManager) const override {
    return saveManager.LoadDcLevelProgress(_info.Date);
  }
  void SetAside(const LevelConfig&, ISaveManager& saveManager) const override {
    saveManager.SetAsideDcProgress(_info.Date);
  }
  void StoreLoss(const LevelConfig& config, ISaveManager& saveManager) const override {
    saveManager.AsOne([&] {
      saveManager.AddStartedLevel(config, GameType::DailyChallenge);
      saveManager.ClearDcProgress(_info.Date);
    });
  }
  void StoreWin(const IBoardModel& model, ISaveManager& saveManager) const override {
    saveManager.AsOne([&] {
      // The day is stored with the completed level, and its save goes in the same step, so a
      // finished day can't be opened as one in progress.
      saveManager.AddCompletedDcLevel(model, _info.Date);
      saveManager.ClearDcProgress(_info.Date);
    });
  }
  void ReportProgress(const IBoardModel& model) const override {
    _sender.OnLevelProgressChanged(_info.Date, Running(CalcDcLevelProgress(model)));
  }
  void ReportLoss(const IBoardModel& model) const override {
    // The order matters as for events: first the share that was reached, then the 0 that sets the
    // day back.
    _sender.OnLevelFailed(_info.Date, CalcDcLevelProgress(model));
    _sender.OnLevelProgressChanged(_info.Date, 0);
  }
  void ReportWin(const IBoardModel&) const override {
    _sender.OnLevelCompleted(_info.Date, 1);
    TellEvents(GameType::DailyChallenge);
  }

 private:
  const daily_challenge::DcLevelInfo& _info;
  daily_challenge::ISudokuDcAppStateSender& _sender =
      Service<daily_challenge::ISudokuDcAppStateSender>();
};

// Its board is a file, which goes after the end is in the history: better an end that comes twice
// than one that is lost.
class SecretLevel : public LevelKind {
 public:
  GameRecord Describe(GameRecord::Event what, const LevelConfig& config,
                      const LevelStatistics& result) const override {
    GameRecord game = LevelKind::Describe(what, config, result);
    game.Type = GameType::SecretLevel;
    return game;
  }
  std::unique_ptr<LevelConfig> LevelToLeave(const LevelConfig& config,
                                            ISaveManager& saveManager) const override {
    auto saved = saveManager.LoadSecretLevelProgress(config);
    // Nothing could be loaded for this config, so what may be left of a secret level is cleared
    // away.
    if (!saved) saveManager.ClearSecretProgress();
    // A save without Data was never played, so there is nothing to leave and the result is null.
    return saved && saved->Data ? std::move(saved->Level) : nullptr;
  }
  void Save(const IBoardModel& model, ISaveManager& saveManager) const override {
    saveManager.SaveSecretLevelProgress(model);
  }
  std::optional<LevelProgress> Load(const LevelConfig&, ISaveManager&) const override {
    // Nothing is handed out here, whatever is saved. The base's LevelToLeave builds on Load and
    // would therefore find no level, which is why this class has its own.
    return std::nullopt;
  }
  void SetAside(const LevelConfig& config, ISaveManager& saveManager) const override {
    saveManager.SetAsideSecretProgress(config);
  }
  void StoreLoss(const LevelConfig& config, ISaveManager& saveManager) const override {
    saveManager.AddStartedLevel(config, GameType::SecretLevel);
    saveManager.ClearSecretProgress();
  }
  void StoreWin(const IBoardModel& model, ISaveManager& saveManager) const override {
    saveManager.AddCompletedLevel(model);
    saveManager.ClearSecretProgress();
  }
  void ReportProgress(const IBoardModel& model) const override {
    // Measured like a daily level, by the correct cells of the whole board.
    if (_sender) _sender->OnLevelProgressChanged(Running(CalcDcLevelProgress(model)));
  }
  void ReportLoss(const IBoardModel&) const override {
    // There is no separate call for a loss, so the 0 alone tells it.
    if (_sender) _sender->OnLevelProgressChanged(0);
  }
  void ReportWin(const IBoardModel& model) const override {
    if (_sender)
      _sender->OnLevelCompleted(model.Data().Statistics.Time1S(),
                                SudokuAnalytics::GetDifficultyWithPrefix(
                                    GameType::SecretLevel, model.Config().Difficulty));
    // Outside the test for _sender, so events hear of the win even when there are no goals.
    TellEvents(GameType::SecretLevel);
  }

 private:
  // Null while there are no goals.
  todays_goals::ITodaysGoalsAppStateSender* _sender =
      core::ProjectContext::GetInstance<todays_goals::ITodaysGoalsAppStateSender>();
};

}  // namespace

// Type, event and day keep their defaults, which is what an ordinary level needs; other kinds fill
// them in afterwards. With empty statistics, as for a start, time, score and mistakes stay at
// their defaults too.
GameRecord LevelKind::Describe(GameRecord::Event what, const LevelConfig& config,
                               const LevelStatistics& result) const {
  return {.What = what,
          .Mode = config.Mode,
          .Difficulty = config.Difficulty,
          .LevelId = config.LevelId,
          .TimePlayed = result.TimePlayed,
          .Score = result.Score,
          .Mistakes = result.Mistakes,
          .AllMistakes = result.AllMistakes};
}

// Gives the level that was begun and would be left by starting another. It is null when nothing is
// saved, and also when a level is saved without Data, as that one has no moves to lose.
std::unique_ptr<LevelConfig> LevelKind::LevelToLeave(const LevelConfig& config,
                                                     ISaveManager& saveManager) const {
  auto saved = Load(config, saveManager);
  return saved && saved->Data ? std::move(saved->Level) : nullptr;
}

// A null meta fails each cast and ends as an ordinary level. So does a meta of a type not tested
// here, which would then be saved in its mode's place, so a new kind needs its own test.
std::unique_ptr<LevelKind> LevelKind::Of(const ILevelMetaInfo* meta) {
  if (const auto* info = dynamic_cast<const liveops::LiveOpsLevelInfo*>(meta))
    return std::make_unique<LiveOpsLevel>(*info);
  if (const auto* info = dynamic_cast<const daily_challenge::DcLevelInfo*>(meta))
    return std::make_unique<DcLevel>(*info);
  if (dynamic_cast<const todays_goals::SecretLevelInfo*>(meta))
    return std::make_unique<SecretLevel>();
  return std::make_unique<DefaultLevel>();
}

// The share of the cells left to the player that are solved, without those given at the start.
// With 81 cells, 30 given and 17 solved it is 17 / 51, or a third.
float CalcGLevelProgress(const IBoardModel& model) {
  const LevelConfig& config = model.Config();
  int solved = 0, given = 0;
  for (int index = 0; index < config.CellCount(); ++index) {
    const CellState state = model.GetCellSate(index);
    // What a hint has locked was solved during play.
    const bool isLocked = model.GetCell(index, true) > config.MaxNumber;
    // With a MaxNumber of 9, a Constant cell holding more than 9 was locked by a hint and counts
    // as solved. One holding 9 or less was given and leaves the divisor. Wrong and empty cells
    // stay in the divisor alone.
    if (state == CellState::Ok || (state == CellState::Constant && isLocked))
      ++solved;
    else if (state == CellState::Constant)
      ++given;
  }
  // Needs at least one cell that wasn't given, or the divisor is 0. The loop runs to CellCount, so
  // that has to equal the size of CellsData.
  return float(solved) / float(int(config.CellsData.size()) - given);
}

// Unlike the function above it divides by the whole board and takes no given cells out. One
// correct cell of 81 is 0.012, and a solved board is 1.
float CalcDcLevelProgress(const IBoardModel& model) {
  return float(model.CountCorrectCells()) / float(model.Config().CellsData.size());
}

}  // namespace puzzle
