#pragma once
#include "engine/ui/controls/button.h"

namespace ui {

// A button that tints several graphics at once. Those among the flipped ones are seen when the
// others are not.
//
//   <MultiGraphicsButton graphics="_icon _label" flippedAlphaGraphics="_check">
class MultiGraphicsButton : public engine::Button {
 protected:
  void CrossFade(const engine::Tint& tint, float seconds) override;

 private:
  std::vector<engine::Ref<engine::Graphic>> _graphics, _flippedAlphaGraphics;

 public:
  using Described = engine::Extends<Button, &MultiGraphicsButton::_graphics,
                                    &MultiGraphicsButton::_flippedAlphaGraphics>;
};
inline const bool MultiGraphicsButtonKnown = engine::Know<MultiGraphicsButton>();

}  // namespace ui
