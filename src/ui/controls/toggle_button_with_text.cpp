/*
 * Lets the base class show its state first, then gives icon and caption the paint, style and text
 * for on or off; `seconds` goes to the base class only.
 */
#include "ui/controls/toggle_button_with_text.h"

namespace ui {

void ToggleButtonWithText::Show(float seconds) {
  Toggle::Show(seconds);
  const auto paint = [this](std::string_view on, std::string_view off) {
    return engine::Paint::Named(IsOn() ? on : off);
  };
  _image->SetPaint(paint("Popups_HintPopoverColor", "Board_ControlColors_PopOverOffBgColor"));
  _text->SetPaint(paint("Popups_HintPopoverColor", "inkSoft"));
  _text->SetStyle(IsOn() ? "SubheadlineBold" : "SubheadlineDefault");
  _text->SetKey(IsOn() ? _onLocalizationTextKey : _offLocalizationTextKey);
}

}  // namespace ui
