/*
 * Builds the tweens that changes between windows share: one shifts content, the other fades a
 * layer, both with the same easing on unscaled time. Each first completes what still runs on its
 * target, then sets the start value itself.
 */
#include "ui/kit/window_motion.h"

namespace ui::window_motion {

engine::Tween Eased(engine::Tween tween) {
  return tween.Curve({0.25f, 0.1f}, {0.25f, 1}).Unscaled();
}

void Slide(engine::Node& content, engine::Vec2 from, engine::Vec2 to, Action onComplete,
           float seconds) {
  engine::CompleteAll(&content);  // the player has not waited for the change before
  content.SetPosition(from);
  Eased(MoveTo(content, to, seconds))
      .Then(std::move(onComplete))
      .Then([content = engine::Ref(&content)] {
        if (content) content->SetPosition({});
      });
}

engine::Tween Darken(engine::Graphic& layer, LumoTransitionType type, float seconds, bool stays) {
  engine::CompleteAll(&layer);
  const bool isForward = type == LumoTransitionType::Forward;
  layer.Owner().SetActive(true);
  layer.SetAlpha(isForward ? 0 : 1);
  engine::Tween fade = Eased(FadeTo(layer, isForward ? 1 : 0, seconds));
  // Going back fades from 1 to 0, so the layer is switched off at the end even where `stays` is
  // set.
  if (!isForward || !stays) fade.Then([&layer] { layer.Owner().SetActive(false); });
  return fade;
}

}  // namespace ui::window_motion
