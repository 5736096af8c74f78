#pragma once
#include "puzzle/model/board_model_base.h"

namespace puzzle {

// A board of rows, columns and rectangular boxes.
class ClassicLikeBoardModelBase : public BoardModelBase {
 public:
  ClassicLikeBoardModelBase(LevelData& levelData, const ClassicLikeLevelConfig& config)
      : BoardModelBase(levelData, config), _boxSize{config.NonetWidth, config.NonetHeight} {}

 protected:
  std::vector<GridPoint> CellsSeenFrom(GridPoint cell) const override;
  EventType CheckFullElement(GridPoint cell, Box& box) const override;

 private:
  Box BoxOf(GridPoint cell) const;
  bool CheckFullArea(GridPoint start, GridPoint end) const;

  GridPoint _boxSize;
};

class ClassicBoardModel : public ClassicLikeBoardModelBase {
 public:
  ClassicBoardModel(ClassicLevelData& data, const ClassicLevelConfig& config)
      : ClassicLikeBoardModelBase(data, config) {}
};

// The signs between cells are only drawn: digits are judged by the solution alone.
class MoreLessBoardModel : public ClassicLikeBoardModelBase {
 public:
  MoreLessBoardModel(MoreLessLevelData& data, const MoreLessLevelConfig& config)
      : ClassicLikeBoardModelBase(data, config) {}
};

// A cell takes only digits, and notes, that are even or odd like its answer.
class EvenOddBoardModel : public ClassicLikeBoardModelBase {
 public:
  EvenOddBoardModel(EvenOddLevelData& data, const EvenOddLevelConfig& config)
      : ClassicLikeBoardModelBase(data, config) {}

  void SetCell(GridPoint cell, int value, bool hint, bool autocomplete) override;
  void ToggleEdit(GridPoint cell, int value, bool hint) override;
  bool Takes(GridPoint cell, int value) const override {
    return GetCellAnswer(Index(cell)) % 2 == value % 2;
  }
};

}  // namespace puzzle
