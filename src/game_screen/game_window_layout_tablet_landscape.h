#pragma once
#include "engine/ui/layout/line_group.h"

namespace game_screen {

// The row of a game screen that is wider than high: the board is as large as the height allows, and
// what it leaves goes to the elements that may grow.
//
//   <GameWindowLayoutTabletLandscape spacing="32" board="_board" expandElements="_panel"/>
class GameWindowLayoutTabletLandscape : public engine::HorizontalGroup {
 protected:
  Wish WishOf(const Child& child, engine::Axis axis) const override;

 private:
  engine::Ref<engine::Node> _board;
  std::vector<engine::Ref<engine::Node>> _expandElements;

 public:
  using Described = engine::Extends<HorizontalGroup, &GameWindowLayoutTabletLandscape::_board,
                                    &GameWindowLayoutTabletLandscape::_expandElements>;
};
inline const bool GameWindowLayoutTabletLandscapeKnown =
    engine::Know<GameWindowLayoutTabletLandscape>();

}  // namespace game_screen
