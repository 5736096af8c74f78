#pragma once
#include <functional>
#include <vector>

#include "engine/base/event.h"
#include "puzzle/model/level_data.h"

namespace puzzle {

// The rules of one level: takes digits, notes, hints and undo, judges every cell, and tells
// everybody of every change. Whether a move is allowed is for whoever makes it to ask.
//
// The order on one digit is binding: the old board goes into the history; CellChanged;
// AfterCellChanged, where the model itself comes first; AfterCellStateChanged; the turn is counted;
// the notes that the digit made impossible go, each with its own two events.
class IBoardModel : public engine::Trackable {
 public:
  virtual const LevelConfig& Config() const = 0;
  virtual LevelData& Data() const = 0;

  engine::Event<CellChangedMeta&> CellChanged;
  engine::Event<CellChangedMeta&> AfterCellChanged;
  engine::Event<CellChangedMeta&, CellState> AfterCellStateChanged;
  engine::Event<> BoardStateChanged;
  virtual engine::Event<float>& TimerTick() = 0;

  // The clock ----------------------------------------------------------------------------------
  virtual void StartTimer() = 0;
  virtual void PauseTimer() = 0;
  virtual bool IsPaused() const = 0;
  virtual puzzle::TimerFreezeFactors TimerFreezeFactors() const = 0;
  virtual void SetTimerFreezeFactors(puzzle::TimerFreezeFactors factors) = 0;

  // Moves --------------------------------------------------------------------------------------
  virtual void SetCell(GridPoint cell, int value, bool hint, bool autocomplete) = 0;
  virtual void ToggleEdit(GridPoint cell, int value, bool hint) = 0;
  virtual void SetEditsBits(GridPoint cell, int bits, bool hint) = 0;  // all notes at once
  virtual bool ClearCell(int index) = 0;                               // false: nothing to clear
  virtual bool Undo() = 0;                                             // false: nothing to undo
  void SetRewardedCell(GridPoint cell) { Data().RewardedCells[Index(cell)] = true; }

  // Cells --------------------------------------------------------------------------------------
  virtual bool IsCellMutable(int index) const = 0;
  virtual bool Takes(GridPoint, int /*value*/) const { return true; }  // be it right or wrong
  // What it shows, by the level's settings. The base check leaves out what only colours it.
  virtual CellState GetCellSate(int index, bool onlyBaseCheck = false) const = 0;
  virtual CellState GetCellStateForTrigger(int index) const = 0;  // whatever the settings say
  int GetCellAnswer(int index) const { return Config().CellsData[index]; }
  int GetCell(int index, bool raw = false) const;  // the digit; raw: as LevelData stores it
  int GetEditsBits(int index) const;               // the notes, without the mark of a hint
  bool IsCellRewarded(GridPoint cell) const { return Data().RewardedCells[Index(cell)]; }
  // Whether it counts as a mistake.
  bool IsMistake(GridPoint cell) const {
    return GetCellSate(Index(cell), true) == CellState::Error;
  }

  int Index(GridPoint cell) const { return cell.x + cell.y * Config().Width; }
  GridPoint GetInverseFlattenIndex(int index) const {
    return {index % Config().Width, index / Config().Width};
  }

  // The board ----------------------------------------------------------------------------------
  virtual bool IsResolved() const = 0;
  virtual bool IsAllCellsFull() const = 0;
  virtual int CountEmptyCells() const = 0;  // empty or wrong
  virtual int CountCorrectCells() const = 0;
  virtual int CountPresetCells() const = 0;
  virtual std::vector<int> GetUsedNumbers() const = 0;   // digits that stand often enough
  virtual int GetCountUsedNumber(int number) const = 0;  // how often a digit is still to be placed
  virtual void InitializeDataSelectedCell() = 0;         // where a new level begins

  // States -------------------------------------------------------------------------------------
  virtual puzzle::BoardState BoardState() const = 0;
  // Runs the callback once, as soon as all bits of the state are set (or, with false, one is not).
  virtual void AddConditionedBoardStateListener(puzzle::BoardState state, bool value,
                                                std::function<void()> callback) = 0;
  virtual void ClearBoardStateListeners() = 0;
};

}  // namespace puzzle
