#pragma once
#include <functional>

#include "engine/base/event.h"

namespace engine {
class Node;
}
namespace ui {
class IWindowsManager;
}

namespace menus {

// How the notice on privacy was shown.
enum class PrivacyNotice { None, Toast, Popup };

// Shows the notice on privacy that the player still has to see. This class itself has none.
class IPrivacyNotificationManager : public engine::Trackable {
 public:
  static constexpr const char* PopupId = "notification";  // of the pop-up window

  engine::Event<> PrivacyPendingChange;  // there is one now, or none any more

  // One is seen, and not answered yet.
  virtual bool IsOpeningPrivacyNotification() const { return false; }
  // A toast stands in the parent, and says when it has gone; a pop-up is a window of the manager.
  virtual PrivacyNotice TryToShowPrivacyNotification(ui::IWindowsManager&,
                                                     engine::Node& /*toastParent*/,
                                                     std::function<void()> /*onClose*/) {
    return PrivacyNotice::None;
  }
  // The player goes elsewhere: that counts as skipping it.
  virtual void StartScreenLeft() {}
};

}  // namespace menus
