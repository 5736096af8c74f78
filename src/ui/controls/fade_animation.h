#pragma once
#include "engine/ui/graphics/graphic.h"
#include "ui/windows/window_root.h"

namespace ui {

// The main screens come out of their ground, and go back into it.
//
//   <StartWindow/><FadeAnimation/>
//   ...
//   <node id="_fadeImage" fill="" active="false"><Image color="bgTop"/></node>
class FadeAnimation : public engine::Component, public IShowAnimation, public IHideAnimation {
 public:
  engine::Tween PlayShow(Action showLogic, Action onComplete) override;
  engine::Tween PlayHide(Action hideLogic, Action onComplete) override;

 private:
  engine::Tween Fade(float from, float to);

  engine::Ref<engine::Graphic> _fadeImage;

 public:
  using Described = engine::Fields<&FadeAnimation::_fadeImage>;
};
inline const bool FadeAnimationKnown = engine::Know<FadeAnimation>();

}  // namespace ui
