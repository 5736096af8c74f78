#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"

namespace ui {

// The kinds of button that the palette has colours for.
enum class ButtonType { DefaultButton, TextButton, SettingsButton, WinTextButton };

// Gives the button of its node the tints of its kind, and lets label and icon fade while it is
// pressed.
class ButtonThemeColor : public engine::Component,
                         public engine::PointerDownListener,
                         public engine::PointerUpListener {
 public:
  void OnCreate() override;
  void OnDisable() override { Release(); }
  void OnPointerDown(engine::Pointer&) override;
  void OnPointerUp(engine::Pointer&) override { Release(); }

 private:
  void Release();

  engine::OptionalRef<engine::Button> _button;
  engine::OptionalRef<engine::Text> _text;
  engine::OptionalRef<engine::Image> _icon;
  ButtonType _buttonType = ButtonType::DefaultButton;
  bool _updateThemeColor = true;  // false leaves the button the tints it has
  bool _isPressed = false;
  float _textCurrentA = 1;

 public:
  using Described =
      engine::Fields<&ButtonThemeColor::_button, &ButtonThemeColor::_text, &ButtonThemeColor::_icon,
                     &ButtonThemeColor::_buttonType, &ButtonThemeColor::_updateThemeColor>;
};
inline const bool ButtonThemeColorKnown = engine::Know<ButtonThemeColor>();

}  // namespace ui
