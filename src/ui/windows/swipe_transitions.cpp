/*
 * Slides one window across the other, by the full width or height of the old one, and calls
 * onComplete when the change may be finished. Going forward moves the new window in; going back
 * moves the old one out and then resets it.
 */
#include "ui/windows/swipe_transitions.h"

#include "engine/scene/node.h"
#include "engine/scene/tween.h"

namespace ui {
namespace {

using engine::Vec2;

// How a window moves as the others go this way: by its whole width or height.
Vec2 Way(ESwipeAnimationType type, Vec2 size) {
  switch (type) {
    case ESwipeAnimationType::FromLeftToRight: return {size.X, 0};
    case ESwipeAnimationType::FromRightToLeft: return {-size.X, 0};
    case ESwipeAnimationType::Down: return {0, size.Y};
    case ESwipeAnimationType::DownUp: return {0, -size.Y};
  }
  // A value that matches no case moves nothing.
  return {};
}

engine::Tween Slide(engine::Node& window, Vec2 to, float seconds) {
  return engine::MoveTo(window, to, seconds).Ease(engine::Ease::OutQuart);
}

}  // namespace

void WindowSwipeTransitionForward::Transition(engine::Node* oldWindow, engine::Node* newWindow,
                                              Action onComplete) {
  // Starts one whole step against the direction: at width 1080, FromRightToLeft gives -1080, so
  // the window starts at 1080.
  newWindow->SetPosition(-Way(_animationType, oldWindow->Size()));
  Slide(*newWindow, {}, _duration).Then(std::move(onComplete));
}

void WindowSwipeTransitionBack::Transition(engine::Node* oldWindow, engine::Node*,
                                           Action onComplete) {
  oldWindow->MoveLast();
  // It is hidden by then, and rests at its place for the next time.
  const auto restore = [window = engine::Ref(oldWindow)] {
    // The completion before this may have ended the window.
    if (window) window->SetPosition({});
  };
  Slide(*oldWindow, Way(_animationType, oldWindow->Size()), _duration)
      .Then(std::move(onComplete))
      .Then(restore);
}

void WindowSwipeTransitionForwardSkipFrame::Transition(engine::Node* oldWindow,
                                                       engine::Node* newWindow,
                                                       Action onComplete) {
  constexpr float moment = 0.03f;
  newWindow->SetPosition(-Way(_animationType, oldWindow->Size()));
  Slide(*newWindow, {}, _duration).Delay(moment);
  // Timed separately by the duration alone, without the delay of the slide.
  engine::Tween::Call(newWindow, _duration, std::move(onComplete)).Unscaled();
}

}  // namespace ui
