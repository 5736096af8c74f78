/*
 * Finds the toggle that is on below the group's node and switches the others off, passing over
 * those that belong to another group.
 */
#include "engine/ui/controls/toggle_group.h"

#include "engine/ui/controls/toggle.h"

namespace engine {

Toggle* ToggleGroup::Chosen() const {
  for (Toggle* toggle : Owner().GetAllInChildren<Toggle>())
    if (toggle->IsOn() && toggle->Group() == this) return toggle;
  return nullptr;
}

void ToggleGroup::SwitchOffOthers(const Toggle& chosen, bool isTold) {
  // Held as references, since a listener to Changed may destroy toggles during the loop below.
  std::vector<Ref<Toggle>> others;
  for (Toggle* toggle : Owner().GetAllInChildren<Toggle>())
    if (toggle != &chosen && toggle->Group() == this) others.emplace_back(toggle);
  for (const Ref<Toggle>& toggle : others)
    if (toggle) toggle->Take(false, isTold);
}

}  // namespace engine
