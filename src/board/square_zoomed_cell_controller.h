#pragma once
#include "board/edits_view.h"
#include "engine/scene/template_component.h"

namespace board {

// A magnifier over one cell, for boards whose notes are too small to be read. It goes along when
// the board is moved, but stays over it. Where the board is enlarged the cell can be read without
// it.
class SquareZoomedCellController : public engine::Component {
 public:
  // Shows a cell of a board with so many numbers: its digit, or its notes where that is 0.
  void Show(const engine::Node& cell, int maxNumber, int digit, int notes);
  void Hide();
  // The board has moved, or is shown so many times larger.
  void Follow(float zoom);

  void OnDraw(engine::Painter& painter) override;

 private:
  float _hideOnZoom = 1.75f;
  float overhang = 4;  // over the board's edge, at most
  float noteSize = 16.5f, noteDistance = 17.2f, digitSize = 44;

  engine::Ref<const engine::Node> _cell;
  float _zoom = 1;
  EditsView _notes;
  int _digit = 0;

 public:
  using Described =
      engine::Fields<&SquareZoomedCellController::_hideOnZoom,
                     &SquareZoomedCellController::overhang, &SquareZoomedCellController::noteSize,
                     &SquareZoomedCellController::noteDistance,
                     &SquareZoomedCellController::digitSize>;
};
inline const bool SquareZoomedCellControllerKnown = engine::Know<SquareZoomedCellController>();

}  // namespace board
