#pragma once
#include "puzzle/model/board_model.h"
#include "puzzle/model/timer.h"
#include "puzzle/model/undo_manager.h"

namespace puzzle {

// What the boards of all modes have in common.
class BoardModelBase : public IBoardModel {
 public:
  BoardModelBase(LevelData& levelData, const LevelConfig& config);

  const LevelConfig& Config() const override { return _config; }
  LevelData& Data() const override { return _levelData; }
  engine::Event<float>& TimerTick() override { return _timer.Tick; }

  void StartTimer() override;
  void PauseTimer() override;
  bool IsPaused() const override { return _isPaused; }
  puzzle::TimerFreezeFactors TimerFreezeFactors() const override { return _timer.FreezeFactors(); }
  void SetTimerFreezeFactors(puzzle::TimerFreezeFactors factors) override {
    _timer.SetFreezeFactors(factors);
  }

  void SetCell(GridPoint cell, int value, bool hint, bool autocomplete) override;
  void ToggleEdit(GridPoint cell, int value, bool hint) override;
  void SetEditsBits(GridPoint cell, int bits, bool hint) override;
  bool ClearCell(int index) override;
  bool Undo() override;

  bool IsCellMutable(int index) const override;
  CellState GetCellSate(int index, bool onlyBaseCheck = false) const override;
  CellState GetCellStateForTrigger(int index) const override;

  bool IsResolved() const override;
  bool IsAllCellsFull() const override;
  int CountEmptyCells() const override;
  int CountCorrectCells() const override;
  int CountPresetCells() const override;
  std::vector<int> GetUsedNumbers() const override;
  int GetCountUsedNumber(int number) const override;
  void InitializeDataSelectedCell() override;

  puzzle::BoardState BoardState() const override { return _boardState; }
  void AddBoardState(puzzle::BoardState state);
  void RemoveBoardState(puzzle::BoardState state);
  void AddConditionedBoardStateListener(puzzle::BoardState state, bool value,
                                        std::function<void()> callback) override;
  void ClearBoardStateListeners() override { _boardStateListeners.clear(); }

 protected:
  using EventType = CellChangedMeta::EventType;
  struct Box {
    GridPoint Start, End;  // the end exclusive
  };

  // The cells that can't hold the digit of this one. It may be among them itself, or one twice.
  virtual std::vector<GridPoint> CellsSeenFrom(GridPoint cell) const = 0;
  // Which rows, columns and so on a cell completes, and the box it lies in.
  virtual EventType CheckFullElement(GridPoint cell, Box& box) const = 0;
  // The model's own first answer to every change.
  virtual void OnAfterCellChanged(CellChangedMeta& meta);

  bool IsCellFilledAndOk(int index) const;
  bool AreAllFilledAndOk() const;
  bool IsWinShown() const;  // whatever is still open
  bool GetSettingsValue(SettingsItemType item) const;
  void CallCellChangedEvents(CellChangedMeta& meta);
  // The whole board, asked only when every part that the mode has is complete.
  EventType WithAllComplete(EventType flags, EventType needed) const;

  LevelData& _levelData;
  const LevelConfig& _config;

 private:
  struct BoardStateListener {
    puzzle::BoardState State;
    bool Value;
    std::function<void()> Callback;
  };

  int HintMark() const { return 1 << (_config.MaxNumber + 1); }
  int CountNumber(int number) const;
  // Takes the notes away that a digit made impossible, with events for each cell that had one.
  void RemoveEditsAfterSet(GridPoint cell, int value);
  void RemoveEditAndTell(GridPoint cell, int value);
  void RemoveRuledOutEdits(BoardSnapshot& snapshot) const;
  void OnTimerTick(float time) { _levelData.Statistics.TimePlayed = time; }
  bool Holds(puzzle::BoardState state, bool value) const {
    return HasFlagFast(_boardState, state) == value;
  }
  void OnBoardStateChanged();

  Timer _timer;
  puzzle::UndoManager _undoManager;
  bool _isPaused = false;
  puzzle::BoardState _boardState = puzzle::BoardState::None;
  std::vector<BoardStateListener> _boardStateListeners;
};

}  // namespace puzzle
