/*
 * Shows a title and the seconds left, with a coroutine that counts down, destroys the owner and
 * then calls back.
 */
#pragma once
#include <functional>

#include "engine/ui/graphics/text.h"

namespace services {

// Covers the screen for some seconds.
class AdvertPanel : public engine::Component {
 public:
  void Show(const std::string& title, int seconds, std::function<void()> onClosed);

 private:
  engine::Routine CountDown(int seconds, std::function<void()> onClosed);

  // Both are used without asking whether they are set, so the template has to provide them.
  engine::Ref<engine::Text> _title, _seconds;

 public:
  using Described = engine::Fields<&AdvertPanel::_title, &AdvertPanel::_seconds>;
};
inline const bool AdvertPanelKnown = engine::Know<AdvertPanel>();

}  // namespace services
