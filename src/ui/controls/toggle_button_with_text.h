#pragma once
#include "engine/ui/graphics/text.h"
#include "engine/ui/controls/toggle.h"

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

 public:
  using Described =
      engine::Extends<Toggle, &ToggleButtonWithText::_image, &ToggleButtonWithText::_text,
                      &ToggleButtonWithText::_onLocalizationTextKey,
                      &ToggleButtonWithText::_offLocalizationTextKey>;
};
inline const bool ToggleButtonWithTextKnown = engine::Know<ToggleButtonWithText>();

}  // namespace ui
