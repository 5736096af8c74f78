#pragma once
#include "engine/scene/template_component.h"

namespace engine {

class Toggle;

// Lets at most one of the toggles below its node be on: tabs, pages, a choice.
class ToggleGroup : public Component {
 public:
  // Whether the one that is on can be switched off by tapping it.
  bool AllowsNone() const { return allowsNone; }
  void SetAllowsNone(bool allows) { allowsNone = allows; }

  // The toggle that is on, or null.
  Toggle* Chosen() const;

 private:
  friend class Toggle;
  void SwitchOffOthers(const Toggle& chosen, bool isTold);

  bool allowsNone = false;

 public:
  using Described = Fields<&ToggleGroup::allowsNone>;
};
inline const bool ToggleGroupKnown = Know<ToggleGroup>();

}  // namespace engine
