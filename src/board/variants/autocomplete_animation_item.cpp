/*
 * Fades and grows a cell in, then fades and shrinks it out and destroys it.
 */
#include "board/variants/autocomplete_animation_item.h"

#include "engine/scene/node.h"

namespace board {

void AutocompleteAnimationItem::Rise(float seconds) {
  engine::CanvasGroup& group = *Owner().Get<engine::CanvasGroup>();
  // Read before the reset to 1, as the scale it came with is the goal.
  const engine::Vec2 risen = Owner().Scale();
  Owner().SetScale(1);
  group.SetAlpha(0);
  FadeTo(group, 1, seconds);
  ScaleTo(Owner(), risen, seconds);
}

void AutocompleteAnimationItem::Sink(float seconds) {
  FadeTo(*Owner().Get<engine::CanvasGroup>(), 0, seconds);
  ScaleTo(Owner(), 1, seconds).Then([this] { Owner().Destroy(); });
}

}  // namespace board
