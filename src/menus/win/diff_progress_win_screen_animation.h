#pragma once
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/canvas_group.h"
#include "ui/controls/stitch_rays.h"

namespace menus {

// The stars that a good win earns, where the difficulties have some: they land one after the other
// in the place of the quilt. The game takes no input until the last one is there.
class DiffProgressWinScreenAnimation : public engine::Component {
 public:
  // Once on a screen; `hidden` makes way. Answers what has to be waited for.
  engine::Tween Show(int starsCount, engine::Node& hidden);
  void OnDestroy() override;

 private:
  engine::Sequence Land(int star);
  engine::Tween ComeOut();  // the stitches around them
  void GiveInputBack();

  std::vector<engine::Ref<engine::CanvasGroup>> _star;
  engine::Ref<ui::StitchRays> _rays;
  bool _wasShown = false, _holdsInput = false;

 public:
  using Described = engine::Fields<&DiffProgressWinScreenAnimation::_star,
                                   &DiffProgressWinScreenAnimation::_rays>;
};
inline const bool DiffProgressWinScreenAnimationKnown =
    engine::Know<DiffProgressWinScreenAnimation>();

}  // namespace menus
