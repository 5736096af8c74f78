#pragma once
#include <limits>

#include "engine/scene/node.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace menus {

// A button with a badge that counts what the player has not seen yet.
class CounterButton : public engine::Button {
 public:
  // Above the highest number the badge is empty; for nothing there is none.
  void SetCount(int count, int highest = std::numeric_limits<int>::max()) {
    _counter->SetActive(count > 0);
    _counterText->SetText(count <= highest ? std::to_string(count) : "");
  }

 private:
  engine::Ref<engine::Node> _counter;
  engine::Ref<engine::Text> _counterText;

 public:
  using Described = engine::Extends<Button, &CounterButton::_counter, &CounterButton::_counterText>;
};
inline const bool CounterButtonKnown = engine::Know<CounterButton>();

}  // namespace menus
