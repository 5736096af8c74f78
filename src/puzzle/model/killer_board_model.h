#pragma once
#include "puzzle/model/classic_like_board_model.h"

namespace puzzle {

// A classic board whose cells also lie in cages, each with the sum of its digits.
class KillerBoardModel : public ClassicLikeBoardModelBase {
 public:
  KillerBoardModel(KillerLevelData& data, const KillerLevelConfig& config);

  const KillerLevelConfig& Config() const override { return _killerConfig; }

  // A cage whose sum can't come right any more shows all its player's cells as wrong, also empty
  // ones.
  CellState GetCellSate(int index, bool onlyBaseCheck = false) const override;

  // Cages, by their number or as the list of their cells.
  const std::vector<int>& GetGroupOfACell(int cellIndex) const {
    return _killerConfig.Groups[GetGroupIndexOfACell(cellIndex)];
  }
  int GetGroupIndexOfACell(int cellIndex) const;
  int GetInputSumOfAGroup(const std::vector<int>& cells) const;
  int GetDesiredSumOfAGroup(const std::vector<int>& cells) const;
  bool GroupIsFilled(const std::vector<int>& cells) const;
  bool CellIsFilled(int cellIndex) const { return GetCell(cellIndex) > 0; }
  bool CheckFullCage(GridPoint cell) const;

  // The cells around a cage, and the cages that those lie in; each once, in the order of the cells
  // they touch.
  std::vector<int> GetAdjacentCellsOfAGroup(int groupIndex) const;
  std::vector<int> GetAdjacentGroupsOfAGroup(int groupIndex) const;

 protected:
  EventType CheckFullElement(GridPoint cell, Box& box) const override;
  // Has the other cells of the cage drawn again: their verdict may have changed with this one.
  void OnAfterCellChanged(CellChangedMeta& meta) override;

 private:
  bool AreCageSumsChecked() const;
  bool IsCageWrong(const std::vector<int>& cells) const;

  const KillerLevelConfig& _killerConfig;
  std::vector<int> _groupOfCell;  // -1 where the level's data has none
};

}  // namespace puzzle
