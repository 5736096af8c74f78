#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_part.h"

namespace game_screen {

// Scales its node until it is as wide or as high as its parent; with both, until it just fits.
class ScaleFitter : public engine::SelfSizer {
 public:
  void FitSize(engine::Axis axis) override;

 private:
  bool fitHorizontal = false, fitVertical = false;

 public:
  using Described = engine::Fields<&ScaleFitter::fitHorizontal, &ScaleFitter::fitVertical>;
};
inline const bool ScaleFitterKnown = engine::Know<ScaleFitter>();

}  // namespace game_screen
