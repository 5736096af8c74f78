#pragma once
#include "engine/scene/template_component.h"

namespace menus {

// The stars that a good win earns, where the difficulties have some: they land one after the other
// in the place of the quilt. The game takes no input until the last one is there.
class DiffProgressWinScreenAnimation : public engine::Component {
 public:
  // Once on a screen; `hidden` makes way.
  void Show(int starsCount, engine::Node& hidden);
  void OnDestroy() override;

 private:
  void Land(int star, bool isLast);
  void GiveInputBack();

  std::vector<engine::Ref<engine::Node>> _star;
  bool _wasShown = false, _holdsInput = false;

 public:
  using Described = engine::Fields<&DiffProgressWinScreenAnimation::_star>;
};
inline const bool DiffProgressWinScreenAnimationKnown =
    engine::Know<DiffProgressWinScreenAnimation>();

}  // namespace menus
