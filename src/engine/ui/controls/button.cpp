/*
 * Brings taps, calls from code and the Return key together in Click(), which checks that the
 * button can be used, plays its sound and then raises Clicked.
 */
#include "engine/ui/controls/button.h"

#include "engine/ui/input/input.h"

namespace engine {

void Button::Click() {
  if (!IsActive() || !IsInteractable()) return;
  PlaySound(sound);
  Clicked.Raise();
}

bool Button::OnKey(const KeyPress& key) {
  if (key.Name != "Return" || key.IsRepeat) return false;
  Click();
  return true;
}

Button* Button::FindMain() {
  const World& world = World::Get();
  const auto findBelow = [](const Node& root) -> Button* {
    for (Button* button : root.GetAllInChildren<Button>())
      if (button->isMain && button->CanBeTapped()) return button;
    return nullptr;
  };
  for (const auto& scene : world.Scenes())
    if (Button* found = findBelow(scene->Root())) return found;
  return findBelow(world.Persistent().Root());
}

bool Button::CanBeTapped() const {
  if (!IsActive() || !IsInteractable()) return false;
  // A node lying over the centre becomes the click target instead, so a main button that is
  // covered there is passed over.
  return Input::Get().ClickTargetAt(Owner().WorldBounds().Center()) == &Owner();
}

}  // namespace engine
