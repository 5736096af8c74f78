/*
 * Gives a node and all below it a common opacity and a common switch for their controls. Opacity
 * is pushed and popped around the drawing. The switch is not copied to the controls: AllowsInput
 * looks for it up through the parents, so TellControls has them refresh when it may have changed.
 */
#include "engine/ui/canvas_group.h"

#include "engine/draw/painter.h"
#include "engine/ui/controls/selectable.h"

namespace engine {

void CanvasGroup::SetAlpha(float value) {
  if (alpha == value) return;
  alpha = value;
  Redraw();
}

void CanvasGroup::SetInteractable(bool interactable) {
  if (isInteractable == interactable) return;
  isInteractable = interactable;
  TellControls();
}

bool CanvasGroup::AllowsInput(const Node& node) {
  for (const Node* each = &node; each; each = each->Parent())
    if (const auto* group = each->Get<CanvasGroup>(); group && group->IsActive())
      if (!group->isInteractable) return false;
  return true;
}

// A group that allows use makes no difference by coming or going, so only a forbidding one
// refreshes controls.
void CanvasGroup::OnEnable() {
  if (!isInteractable) TellControls();
}
void CanvasGroup::OnDisable() {
  if (!isInteractable) TellControls();
}

void CanvasGroup::TellControls() {
  for (Selectable* control : Owner().GetAllInChildren<Selectable>())
    if (control->IsActive()) control->RefreshState();
}

bool CanvasGroup::OnDrawBegin(Painter& painter) {
  if (alpha <= 0) return false;
  painter.PushOpacity(std::min(alpha, 1.0f));
  return true;
}

void CanvasGroup::OnDrawEnd(Painter& painter) { painter.PopOpacity(); }

Tween FadeTo(CanvasGroup& group, float alpha, float seconds) {
  return Tween::Value(&group, [&group] { return group.Alpha(); }, alpha, seconds,
                      [&group](float value) { group.SetAlpha(value); });
}

}  // namespace engine
