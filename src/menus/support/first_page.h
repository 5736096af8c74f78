#pragma once
#include <functional>

#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "menus/support/privacy_notification_manager.h"

namespace menus {

// Stands alone on the screen, before the game begins, until the player accepts what it says.
class FirstPage : public engine::Component {
 public:
  static FirstPage& Make(std::function<void()> onAccepted);
  void SetTexts(const char* titleKey, const char* textKey);

 private:
  engine::Ref<engine::Text> _title;
  engine::Ref<PrivacyNotificationText> _description;
  engine::Ref<engine::Button> _acceptButton;

 public:
  using Described =
      engine::Fields<&FirstPage::_title, &FirstPage::_description, &FirstPage::_acceptButton>;
};
inline const bool FirstPageKnown = engine::Know<FirstPage>();

}  // namespace menus
