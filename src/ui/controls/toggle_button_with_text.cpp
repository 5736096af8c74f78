#include "ui/controls/toggle_button_with_text.h"

namespace ui {

void ToggleButtonWithText::Show(float seconds) {
  Toggle::Show(seconds);
  _image->SetPaint(IsOn() ? _onImageColor : _offImageColor);
  _text->SetPaint(IsOn() ? _onTextColor : _offTextColor);
  _text->SetStyle(IsOn() ? _onTextStyle : _offTextStyle);
  _text->SetKey(IsOn() ? _onLocalizationTextKey : _offLocalizationTextKey);
}

}  // namespace ui
