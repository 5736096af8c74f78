#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"

namespace ui {

// Keeps its node half-way between two bars: the lower edge of the upper one and the upper edge of
// the lower one. All three have the same parent. It looks again whenever a bar has moved.
class CenterRectTransform : public engine::Component {
 public:
  void OnCreate() override { OnUpdate(); }
  void OnUpdate() override;
  double SecondsUntilDue() const override { return HasBarMoved() ? 0 : engine::Never; }

 private:
  bool HasBarMoved() const;

  engine::Ref<engine::Node> _topBorder, _bottomBorder;
  // Where the bars stood the last time; the template's place is right for bars that stay at 0.
  float _previousTop = 0, _previousBottom = 0;

 public:
  using Described =
      engine::Fields<&CenterRectTransform::_topBorder, &CenterRectTransform::_bottomBorder>;
};
inline const bool CenterRectTransformKnown = engine::Know<CenterRectTransform>();

}  // namespace ui
