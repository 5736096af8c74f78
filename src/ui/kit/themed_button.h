#pragma once
#include "engine/ui/controls/selectable.h"
#include "ui/themes/library/themed_component.h"

namespace ui {

using ButtonState = engine::Selectable::State;

// The tint of a button in one state, by the key of a theme.
struct ThemeButtonProperty {
  ButtonState State = ButtonState::Normal;
  std::string Key;
  bool UseAlpha = true;  // false leaves the tint as opaque as it is
  using Described = engine::Fields<&ThemeButtonProperty::State, &ThemeButtonProperty::Key,
                                   &ThemeButtonProperty::UseAlpha>;
};

// Tints a button with colours that an event brings along. Those of the game's themes can be named
// in the button itself: <Button><colors normal="button_color"/></Button>.
class ThemedButton : public themes::ThemedComponent {
 protected:
  void OnApply() override;

 private:
  engine::Ref<engine::Selectable> _button;
  std::vector<ThemeButtonProperty> _properties;

 public:
  using Described = engine::Fields<&ThemedButton::_button, &ThemedButton::_properties>;
};
inline const bool ThemedButtonKnown = engine::Know<ThemedButton>();

}  // namespace ui
