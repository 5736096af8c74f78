#pragma once
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

namespace ui {

// A tool that stays on until it is tapped again. Its mark, the colour of its icon and its caption
// say so.
//
//   <ToggleButtonWithText mark="_checkMark" onLocalizationTextKey="game_screen_notes_on"
//                         offLocalizationTextKey="game_screen_notes"/>
class ToggleButtonWithText : public engine::Toggle {
 protected:
  void Show(float seconds) override;

 private:
  engine::Ref<engine::Graphic> _image;
  engine::Ref<engine::Text> _text;
  std::string _onLocalizationTextKey, _offLocalizationTextKey;
  std::string _onTextStyle = "SubheadlineBold", _offTextStyle = "SubheadlineDefault";
  engine::Paint _onImageColor = engine::Paint::Named("Popups_HintPopoverColor");
  engine::Paint _offImageColor = engine::Paint::Named("Board_ControlColors_PopOverOffBgColor");
  engine::Paint _onTextColor = engine::Paint::Named("Popups_HintPopoverColor");
  engine::Paint _offTextColor = engine::Paint::Named("inkSoft");

 public:
  using Described =
      engine::Extends<Toggle, &ToggleButtonWithText::_image, &ToggleButtonWithText::_text,
                      &ToggleButtonWithText::_onLocalizationTextKey,
                      &ToggleButtonWithText::_offLocalizationTextKey,
                      &ToggleButtonWithText::_onTextStyle, &ToggleButtonWithText::_offTextStyle,
                      &ToggleButtonWithText::_onImageColor, &ToggleButtonWithText::_offImageColor,
                      &ToggleButtonWithText::_onTextColor, &ToggleButtonWithText::_offTextColor>;
};
inline const bool ToggleButtonWithTextKnown = engine::RegisterComponent<ToggleButtonWithText>();

}  // namespace ui
