/*
 * Slides one window over another, darkens the one below if asked, or just waits. Forward moves the
 * new window in, Back moves the old one out; the other stays in place.
 */
#include "ui/kit/lumo_transition.h"

namespace ui {
namespace {

// A window without the behaviour slides as a whole.
engine::Node& ContentOf(engine::Node& window) {
  const auto* behaviour = window.Get<TransitionWindowBehaviour>();
  return behaviour ? behaviour->Content() : window;
}

// The path travelled, with y pointing up. For a width of 1000, FromRightToLeft gives (-1000, 0):
// Forward starts at x = 1000 and ends at 0, Back runs from 0 to -1000.
engine::Vec2 Way(LumoTransitionDirection direction, engine::Vec2 size) {
  switch (direction) {
    case LumoTransitionDirection::FromLeftToRight:
      return {size.X, 0};
    case LumoTransitionDirection::FromRightToLeft:
      return {-size.X, 0};
    case LumoTransitionDirection::UpToDown:
      return {0, -size.Y};
    case LumoTransitionDirection::DownToUp:
      return {0, size.Y};
  }
  return {};
}

}  // namespace

void LumoTransition::Transition(engine::Node* oldWindow, engine::Node* newWindow,
                                Action onComplete) {
  engine::Node& old = ContentOf(*oldWindow);
  const engine::Vec2 way = Way(_direction, old.Size());
  if (_type == LumoTransitionType::Forward)
    return window_motion::Slide(ContentOf(*newWindow), -way, {}, std::move(onComplete), _seconds);
  // The leaving window must lie on top, or the other would cover it while it slides.
  oldWindow->MoveLast();
  window_motion::Slide(old, {}, way, std::move(onComplete), _seconds);
}

void LumoTransitionWithFading::Transition(engine::Node* oldWindow, engine::Node* newWindow,
                                          Action onComplete) {
  LumoTransition::Transition(oldWindow, newWindow, std::move(onComplete));
  const engine::Node* below = _type == LumoTransitionType::Forward ? oldWindow : newWindow;
  if (const auto* behaviour = below->Get<TransitionWindowBehaviour>())
    window_motion::Darken(behaviour->Blackout(), _type, _seconds);
}

void HideLaterTransition::Transition(engine::Node*, engine::Node* newWindow, Action onComplete) {
  // Unscaled, so it also ends while the game's time stands still.
  engine::Tween::Call(newWindow, _animationDuration, std::move(onComplete)).Unscaled();
}

}  // namespace ui
