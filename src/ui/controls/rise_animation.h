#pragma once
#include "engine/ui/canvas_group.h"
#include "ui/windows/window_root.h"

namespace ui {

// Lets a window rise a little as it appears, and sink again as it goes, while it and the ground
// behind it fade.
//
//   <PauseWindow/><RiseAnimation/>
//   <node id="_background" fill=""><CanvasGroup/>...</node>
//   <node id="_content"><CanvasGroup/>...</node>
class RiseAnimation : public engine::Component, public IShowAnimation, public IHideAnimation {
 public:
  engine::Tween PlayShow(Action showLogic, Action onComplete) override;
  engine::Tween PlayHide(Action hideLogic, Action onComplete) override;

 private:
  void ShowPart(float part, engine::Vec2 place);
  engine::Tween Play(float from, float to, float seconds, Action onEnd);

  engine::Ref<engine::CanvasGroup> _background, _content;

 public:
  using Described = engine::Fields<&RiseAnimation::_background, &RiseAnimation::_content>;
};
inline const bool RiseAnimationKnown = engine::Know<RiseAnimation>();

}  // namespace ui
