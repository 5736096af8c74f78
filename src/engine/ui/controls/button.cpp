#include "engine/ui/controls/button.h"

namespace engine {

void Button::Click() {
  if (!IsActive() || !IsInteractable()) return;
  PlaySound(sound);
  Clicked.Raise();
}

void Button::OnKey(const std::string& key) {
  if (key == "Return") Click();
}

}  // namespace engine
