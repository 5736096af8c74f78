/*
 * Ties a board to the regions in its config, which are looked up by a cell's flat index and handed
 * out by reference.
 */
#pragma once
#include "puzzle/model/board_model_base.h"

namespace puzzle {

// Rows, columns, and regions of any shape instead of boxes.
class JigsawBoardModel : public BoardModelBase {
 public:
  JigsawBoardModel(JigsawLevelData& data, const JigsawLevelConfig& config)
      : BoardModelBase(data, config), _jigsawConfig(config) {}

  const JigsawLevelConfig& Config() const override { return _jigsawConfig; }

 protected:
  std::vector<GridPoint> CellsSeenFrom(GridPoint cell) const override;
  EventType CheckFullElement(GridPoint cell, Box& box) const override;

 private:
  const std::vector<int>& RegionOf(GridPoint cell) const {
    return _jigsawConfig.Groups[_jigsawConfig.RegionOf(Index(cell))];
  }

  // The config isn't copied, so it has to outlive the model.
  const JigsawLevelConfig& _jigsawConfig;
};

}  // namespace puzzle
