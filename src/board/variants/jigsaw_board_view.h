#pragma once
#include "board/board_view_base.h"

namespace board {

// A board whose regions may have any shape.
class JigsawBoardView : public BoardViewBase {
 protected:
  // Made once for each pattern.
  Lines CreateLines() const override;
  bool IsBoldBetween(puzzle::GridPoint cell, puzzle::GridPoint neighbour) const override;
  std::vector<Area> AreasOf(int index) const override;

 private:
  const puzzle::JigsawLevelConfig& JigsawConfig() const;
  const Area& RegionOf(int index) const;

 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool JigsawBoardViewKnown = engine::Know<JigsawBoardView>();

}  // namespace board
