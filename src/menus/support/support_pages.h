/*
 * Declares the ISupportPages implementation, which keeps no state of its own: a call opens or
 * makes its page and hands its arguments on.
 */
#pragma once
#include "menus/contract/i_support_pages.h"

namespace menus {

class SupportPages : public ISupportPages {
 public:
  void ShowHelpCenter() override;
  void ShowUserTickets(const std::vector<std::string>& messages) override;
  void ShowPrivacyRights(PrivacyRights rights) override;
  void AskForConsent(std::function<void()> onGiven) override;
  void TellDataIsDeleted(std::function<void()> onRead) override;
};

}  // namespace menus
