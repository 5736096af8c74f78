/*
 * Places a node midway between two bars. Without both bars nothing happens, and shifts below 0.01
 * are ignored.
 */
#include "ui/layout/center_rect_transform.h"

namespace ui {

bool CenterRectTransform::HasBarMoved() const {
  if (!_topBorder || !_bottomBorder) return false;
  const auto isSame = [](float one, float other) { return std::abs(one - other) < 0.01f; };
  return !isSame(_topBorder->Position().Y, _previousTop) ||
         !isSame(_bottomBorder->Position().Y, _previousBottom);
}

void CenterRectTransform::OnUpdate() {
  if (!HasBarMoved()) return;
  // Remembering the places makes HasBarMoved false again; otherwise the component would stay due.
  const float top = _previousTop = _topBorder->Position().Y;
  const float bottom = _previousBottom = _bottomBorder->Position().Y;

  // Both edges from the bottom of the parent.
  const float height = Owner().Parent()->Size().Y;
  // Positions count from the anchor to the pivot. A top bar 80 high at -12 in a parent of 812 ends
  // at 812 - 12 - 80 = 720; with a lower bar up to 200 the middle is 460.
  const float upper = top + height * _topBorder->AnchorMax().Y -
                      _topBorder->Size().Y * _topBorder->Pivot().Y;
  const float lower = bottom + height * _bottomBorder->AnchorMin().Y +
                      _bottomBorder->Size().Y * (1 - _bottomBorder->Pivot().Y);
  Owner().SetY((lower + upper) / 2 - height * Owner().AnchorMin().Y);
}

}  // namespace ui
