#pragma once
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/graphic.h"
#include "ui/windows/window_root.h"

namespace ui {

// Lets an alert grow beyond its size and back, and shrink when it goes, over a ground that darkens.
//
//   <LumoPopupController/><LumoPopupAnimation/>
//   <node id="_back" fill=""><Image color="scrim" touchable="true"/></node>
//   <node id="_content"><CanvasGroup/>...</node>
class LumoPopupAnimation : public engine::Component, public IShowAnimation, public IHideAnimation {
 public:
  engine::Tween PlayShow(Action showLogic, Action onComplete) override;
  engine::Tween PlayHide(Action hideLogic, Action onComplete) override;

 private:
  void Show(float back, float content, float scale);

  engine::Ref<engine::Graphic> _back;  // as dark as its colour
  engine::Ref<engine::CanvasGroup> _content;

 public:
  using Described = engine::Fields<&LumoPopupAnimation::_back, &LumoPopupAnimation::_content>;
};
inline const bool LumoPopupAnimationKnown = engine::Know<LumoPopupAnimation>();

}  // namespace ui
