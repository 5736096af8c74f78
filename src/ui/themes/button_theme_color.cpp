/*
 * Sets a button's tints from palette names built out of its kind, and dims label and icon from
 * press to release or disabling.
 */
#include "ui/themes/button_theme_color.h"

#include "ui/themes/palette.h"

namespace ui {

void ButtonThemeColor::OnCreate() {
  if (!_button) _button = Owner().Get<engine::Button>();
  if (!_button || !_updateThemeColor) return;
  // TextButton gives "Buttons_TextButton_NormalColor" and "Buttons_TextButton_PressedColor".
  const std::string name = "Buttons_" + engine::EnumName(_buttonType);
  engine::ColorBlock colors = _button->Colors();
  colors.normal = engine::Paint::Named(name + "_NormalColor");
  colors.pressed = engine::Paint::Named(name + "_PressedColor");
  colors.highlighted = colors.selected = std::nullopt;
  _button->SetColors(colors, true);
}

void ButtonThemeColor::OnPointerDown(engine::Pointer&) {
  // A second pointer must not get past this, or the dimmed alpha would be stored as the one to
  // restore.
  if (!_button || !_button->IsInteractable() || _isPressed) return;
  _isPressed = true;
  if (_text) {
    _textCurrentA = _text->Alpha();
    _text->SetAlpha(ButtonColors::TextPressedA);
  }
  if (_icon) _icon->SetAlpha(ButtonColors::TextPressedA);
}

void ButtonThemeColor::Release() {
  // Pointer up and disabling both lead here; only the first after a press restores anything.
  if (!std::exchange(_isPressed, false)) return;
  if (_text) _text->SetAlpha(_textCurrentA);
  // Unlike the label, the icon returns to full alpha whatever it had before.
  if (_icon) _icon->SetAlpha(1);
}

}  // namespace ui
