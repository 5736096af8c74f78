#pragma once
#include "engine/base/math.h"
#include "engine/scene/template_component.h"

namespace ui {

// Turns its node around in languages that are written from right to left. Their windows are
// mirrored as a whole; what has to look the same everywhere, such as a board, is turned once more.
// It stays in its place. Texts need none of this.
class LocalizedSceneObject : public engine::Component {
 public:
  void OnCreate() override;

 private:
  void Apply();

  bool needArabicScaleInverse = true;
  bool needInversePosition = false;  // goes to the other side of its anchor, too

  // As the template has them.
  engine::Vec2 _defaultScale, _pivots, _anchoredPosition;

 public:
  using Described = engine::Fields<&LocalizedSceneObject::needArabicScaleInverse,
                                   &LocalizedSceneObject::needInversePosition>;
};
inline const bool LocalizedSceneObjectKnown = engine::Know<LocalizedSceneObject>();

}  // namespace ui
