#pragma once
#include "ui/controls/popup_controller.h"

namespace game_screen {

// Invites the player to a hint that explains. Its arrow points at the button for it.
class SmartHintBubble : public ui::PopupController<ui::BasePopupView> {
 public:
  void Show(const engine::Node& hintButton, Action onClosed, bool debugShow);

 private:
  void FitText();

  engine::Ref<engine::Node> _contentTransform;
  engine::Ref<engine::Text> _text;

 public:
  using Described = engine::Extends<PopupController, &SmartHintBubble::_contentTransform,
                                    &SmartHintBubble::_text>;
};
inline const bool SmartHintBubbleKnown = engine::Know<SmartHintBubble>();

}  // namespace game_screen
