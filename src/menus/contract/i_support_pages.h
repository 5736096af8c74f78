#pragma once
#include <functional>
#include <string>
#include <vector>

namespace menus {

// Shows what a phone's plug-ins for support and privacy would show.
class ISupportPages {
 public:
  virtual ~ISupportPages() = default;

  // From the options, or a window behind them.
  virtual void ShowHelpCenter() = 0;
  virtual void ShowUserTickets(const std::vector<std::string>& messages) = 0;
  struct PrivacyRights {
    std::function<void()> DeleteData, ContactSupport;
  };
  virtual void ShowPrivacyRights(PrivacyRights rights) = 0;

  // Alone on the screen, before the game begins.
  virtual void AskForConsent(std::function<void()> onGiven) = 0;
  virtual void TellDataIsDeleted(std::function<void()> onRead) = 0;
};

}  // namespace menus
