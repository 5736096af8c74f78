/*
 * Opens the pages of help and privacy for callers that know only the ISupportPages contract. The
 * three that go through a windows manager are opened with ways::Next(), while the question for
 * consent and the news of the deletion are built by FirstPage::Make around a callback.
 */
#include "menus/support/support_pages.h"

#include "core/container/project_context.h"
#include "menus/settings/options_window_controller.h"
#include "menus/support/first_page.h"
#include "menus/support/help_window.h"
#include "menus/support/messages_window.h"
#include "menus/support/privacy_rights_window.h"
#include "ui/windows/client_windows.h"

namespace menus {
namespace {

ui::IWindowsManager& Windows() { return core::Service<ui::IWindowsManager>(); }

}  // namespace

// It follows on the options, or lies over whatever there is.
void SupportPages::ShowHelpCenter() {
  const bool areOptionsOpen = Windows().IsOpened<OptionsWindowController>();
  (areOptionsOpen ? Windows() : ui::ClientWindows::Get()).Open<HelpWindow>(ways::Next());
}

void SupportPages::ShowUserTickets(const std::vector<std::string>& messages) {
  Windows().Open<MessagesWindow>(messages, ways::Next());
}

void SupportPages::ShowPrivacyRights(PrivacyRights rights) {
  Windows().Open<PrivacyRightsWindow>(std::move(rights), ways::Next());
}

void SupportPages::AskForConsent(std::function<void()> onGiven) {
  FirstPage::Make(std::move(onGiven));
}

void SupportPages::TellDataIsDeleted(std::function<void()> onRead) {
  // The same page as for consent, with its two texts replaced after it is made.
  FirstPage::Make(std::move(onRead)).SetTexts("rights_deleted_title", "rights_deleted_text");
}

}  // namespace menus
