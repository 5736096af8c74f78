#include "ui/layout/center_rect_transform.h"

namespace ui {

void CenterRectTransform::OnUpdate() {
  if (!_topBorder || !_bottomBorder) return;
  const float top = _topBorder->Position().Y, bottom = _bottomBorder->Position().Y;
  const auto isSame = [](float one, float other) { return std::abs(one - other) < 0.01f; };
  if (isSame(top, _previousTop) && isSame(bottom, _previousBottom)) return;
  _previousTop = top;
  _previousBottom = bottom;

  // Both edges from the bottom of the parent.
  const float height = Owner().Parent()->Size().Y;
  const float upper = top + height * _topBorder->AnchorMax().Y -
                      _topBorder->Size().Y * _topBorder->Pivot().Y;
  const float lower = bottom + height * _bottomBorder->AnchorMin().Y +
                      _bottomBorder->Size().Y * (1 - _bottomBorder->Pivot().Y);
  Owner().SetY((lower + upper) / 2 - height * Owner().AnchorMin().Y);
}

}  // namespace ui
