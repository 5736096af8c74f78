/*
 * Wires the buttons of two pages: deleting leads from the first to a question in the second, whose
 * accept button runs the callback handed over.
 */
#include "menus/support/privacy_rights_window.h"

namespace menus {

void PrivacyRightsWindow::OnSubscribe() {
  SupportWindow::OnSubscribe();
  _deleteButton->Clicked.Add(
      WhileSubscribed(), [this] { _manager->Open<DeleteDataWindow>(_rights.DeleteData, true); });
  _supportButton->Clicked.Add(WhileSubscribed(), [this] { _rights.ContactSupport(); });
}

void DeleteDataWindow::OnSubscribe() {
  BackBy(_cancelButton);
  _acceptButton->Clicked.Add(WhileSubscribed(), [this] {
    // The question goes first, so that Back cannot hit a window that _delete opens.
    _manager->Back();
    _delete();
  });
}

}  // namespace menus
