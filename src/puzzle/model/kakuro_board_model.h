#pragma once
#include "puzzle/model/board_model_base.h"

namespace puzzle {

// A crossword of digits: runs of white cells, each with a sum in the dark cell before it.
class KakuroBoardModel : public BoardModelBase {
 public:
  // White cells in a line: `Line` is the row or column, First and Last lie along it.
  struct Run {
    int Line, First, Last;
    int Length() const { return Last - First + 1; }
  };

  KakuroBoardModel(KakuroLevelData& data, const KakuroLevelConfig& config)
      : BoardModelBase(data, config), _kakuroConfig(config) {}

  const KakuroLevelConfig& Config() const override { return _kakuroConfig; }
  void InitializeDataSelectedCell() override;
  bool IsCellMutable(int index) const override;

  // The vertical and the horizontal run through a cell; a dark cell is a run of its own.
  void GetBlocksData(GridPoint cell, Run& colBlock, Run& rowBlock) const;

 protected:
  std::vector<GridPoint> CellsSeenFrom(GridPoint cell) const override;
  EventType CheckFullElement(GridPoint cell, Box& box) const override;

 private:
  bool IsWhite(GridPoint cell) const { return _config.CellsData[Index(cell)] != 0; }

  const KakuroLevelConfig& _kakuroConfig;
};

// The sets of different digits that can fill a run, for the player who thinks in them.
struct CombinationsHelper {
  // The sets one after the other, digit by digit: as many digits as the run is long, for each set.
  struct Combinations {
    std::vector<int> Digits;
    int Size = 0;
  };
  static void GetCombinations(GridPoint cell, const KakuroBoardModel& model, Combinations& row,
                              Combinations& column);
  // All sets of this many digits up to maxNumber with this sum, in ascending order.
  static std::vector<int> GetCombinations(int numbersCount, int maxNumber, int targetSum);
  // Removes the sets that lack a digit.
  static void Filter(int numbersCount, std::vector<int>& list, int numberRequired);
};

}  // namespace puzzle
