#pragma once
#include <optional>
#include <vector>

#include "board/board_lines.h"
#include "board/cell_config.h"
#include "engine/base/event.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/input/touch_target.h"
#include "puzzle/contract/puzzle_types.h"

namespace board {

// What an explanation lays over a board: a veil on all that does not matter now, a binding round
// what does, squares for the player to choose from. Its node is active while there is any of it.
class BoardExplanation : public engine::Component,
                         public engine::TouchTarget,
                         public engine::PointerClickListener {
 public:
  struct Page {
    std::vector<bool> IsOpen;  // cells without a veil, by their index
    struct Frame {
      puzzle::GridPoint First, Last;  // cells
      bool IsNew = false;             // it closes in
    };
    std::optional<Frame> Binding;
    std::vector<puzzle::GridPoint> Choices;
  };

  // The veil takes so many seconds to change.
  void Show(const Page& page, float seconds);
  void Clear();  // only the veil stays
  void Lift(float seconds);
  bool IsShown() const { return _isShown; }

  engine::Event<puzzle::GridPoint> Clicked;  // a cell

  void OnDraw(engine::Painter& painter) override;
  bool IsHit(engine::Vec2) const override { return true; }
  void OnPointerClick(engine::Pointer& pointer) override;

 private:
  static constexpr float CellSize = CellConfig::CellSize;

  void ChangeVeil(const std::vector<bool>& isOpen, float seconds);
  engine::Tween Grow(float& part, float seconds);
  float VeilOn(std::size_t index) const;
  engine::Rect PlaceOf(puzzle::GridPoint first, puzzle::GridPoint last) const;
  void DrawVeil(engine::Painter& painter) const;
  void DrawBinding(engine::Painter& painter) const;

  engine::Ref<BoardLines> _boardLines;  // the bold ones lie over the veil

  Page _page;
  bool _isShown = false;
  std::vector<float> _veilBefore;         // how much there was on each cell
  float _veilPart = 1, _bindingPart = 1;  // how far both have come since
  engine::Tween _veilTween, _bindingTween;

 public:
  using Described = engine::Fields<&BoardExplanation::_boardLines>;
};
inline const bool BoardExplanationKnown = engine::Know<BoardExplanation>();

}  // namespace board
