#pragma once
#include "engine/ui/canvas_group.h"
#include "ui/windows/window_root.h"

namespace ui {

// Lets a pop-up appear: the ground fades in, the content grows a little beyond its size and back.
//
//   <PauseWindow/><PopupShowAnimation/><PopupHideAnimation/>
//   <node id="_background" fill=""><CanvasGroup/>...</node>
//   <node id="_content"><CanvasGroup/>...</node>
class PopupShowAnimation : public engine::Component, public IShowAnimation {
 public:
  engine::Tween PlayShow(Action showLogic, Action onComplete) override;

 private:
  engine::OptionalRef<engine::CanvasGroup> _background, _content;
  float _durationShowingBack = 0.3f;
  float _durationShowingContent = 0.3f;
  float _contentAnimationStart = 0.1f;
  float _contentScale = 0.7f;  // where it starts from

 public:
  using Described = engine::Fields<
      &PopupShowAnimation::_background, &PopupShowAnimation::_content,
      &PopupShowAnimation::_durationShowingBack, &PopupShowAnimation::_durationShowingContent,
      &PopupShowAnimation::_contentAnimationStart, &PopupShowAnimation::_contentScale>;
};
inline const bool PopupShowAnimationKnown = engine::Know<PopupShowAnimation>();

// Lets it go: both fade, the content shrinks.
class PopupHideAnimation : public engine::Component, public IHideAnimation {
 public:
  engine::Tween PlayHide(Action hideLogic, Action onComplete) override;

 private:
  void Restore();

  engine::OptionalRef<engine::CanvasGroup> _background, _content;
  float _duration = 0.2f;
  float _contentScale = 0.7f;

 public:
  using Described =
      engine::Fields<&PopupHideAnimation::_background, &PopupHideAnimation::_content,
                     &PopupHideAnimation::_duration, &PopupHideAnimation::_contentScale>;
};
inline const bool PopupHideAnimationKnown = engine::Know<PopupHideAnimation>();

}  // namespace ui
