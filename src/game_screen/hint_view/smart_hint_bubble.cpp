#include "game_screen/hint_view/smart_hint_bubble.h"

#include <algorithm>

namespace game_screen {

void SmartHintBubble::Show(const engine::Node& hintButton, Action onClosed, bool debugShow) {
  const float x = hintButton.WorldBounds().Center().X;
  PopupController::Show({x, Owner().WorldPosition().Y}, {}, std::move(onClosed), debugShow);
  FitText();
}

// One line, if there is room for it, or two of much the same length.
void SmartHintBubble::FitText() {
  constexpr float Side = 10, LongWidth = 216, LinePart = 0.6f;
  const float width = _text->PreferredSize().X;
  const bool isShort = width + 2 * Side <= Owner().Size().X;
  _contentTransform->SetSize(isShort ? engine::Vec2{width + 2 * Side, 40}
                                     : engine::Vec2{LongWidth, 60});
  const float side = isShort ? Side : std::max(Side, (LongWidth - LinePart * width) / 2);
  _text->Owner().Fill({side, 0, side, 0});
}

}  // namespace game_screen
