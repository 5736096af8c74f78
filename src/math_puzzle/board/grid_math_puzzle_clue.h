#pragma once
#include "engine/draw/sort_order.h"
#include "engine/scene/node.h"
#include "engine/ui/input/touch_target.h"
#include "math_puzzle/board/cell_math_puzzle.h"
#include "math_puzzle/board/draggable_element.h"
#include "ui/windows/device_specific_value.h"

namespace math_puzzle {

// A number that can be put into a hole. It belongs to the node that it lies in, and follows that
// wherever the window takes it. Its home is the place in the tray.
class GridMathPuzzleClue : public engine::Component,
                           public engine::TouchTarget,
                           public engine::PointerEnterListener,
                           public engine::PointerExitListener {
 public:
  enum class Way {
    Jump,    // it is there at once
    Fly,     // it rises, and comes down in its place
    Drop,    // from the finger
    Return,  // nobody has sent it there
  };
  // Goes to a place, where it looks like this.
  void GoTo(engine::Node& place, const MathLook& look, Way way, std::function<void()> then = {});
  void GoHome(Way way) { GoTo(*_home, LookAtHome(), way); }
  // Is in the player's hand, where it is larger than a cell of this size.
  void PickUp(float cellSize);

  CellMathPuzzle& Cell() const { return *Owner().Get<CellMathPuzzle>(); }
  DraggableElement& Dragger() const { return *Owner().Get<DraggableElement>(); }

  // On its way it lies over others, and leaves them their touches.
  bool IsHit(engine::Vec2 point) const override;
  void OnPointerEnter(engine::Pointer&) override { SetLit(true); }
  void OnPointerExit(engine::Pointer&) override { SetLit(false); }

 private:
  MathLook LookAtHome() const;
  void SetLit(bool isLit);
  void MoveInto(engine::Node& place);
  void SetOnTop(bool isOnTop);

  engine::Ref<engine::Node> _home;
  ui::DeviceSpecificFloat clueFontSz;
  engine::Tween _movement;
  bool _isLit = false;  // something points at it

 public:
  using Described = engine::Fields<&GridMathPuzzleClue::_home, &GridMathPuzzleClue::clueFontSz>;
};
inline const bool GridMathPuzzleClueKnown = engine::Know<GridMathPuzzleClue>();

}  // namespace math_puzzle
