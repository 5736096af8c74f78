/*
 * Declares two windows that are opened with callbacks. The first keeps two of them, one to delete
 * the player's data and one to reach support, and hands the deletion on to the second, which asks
 * before it runs it. Open only stores what it is given; the buttons wired in OnSubscribe use it
 * later.
 */
#pragma once
#include "menus/contract/i_support_pages.h"
#include "menus/support/support_window.h"
#include "puzzle/progress/game_constants.h"

namespace menus {

// What the player can do with what is kept of him.
class PrivacyRightsWindow : public SupportWindow, public ui::IOpen<ISupportPages::PrivacyRights> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::PrivacyRights; }
  // Both callbacks must be filled: they are called without a check, and an empty std::function
  // throws.
  void Open(ISupportPages::PrivacyRights rights) override { _rights = std::move(rights); }
  // The callbacks do nothing but are not empty, so that a tap on either button still finds
  // something to call.
  static ISupportPages::PrivacyRights Example() {
    return {[] {}, [] {}};
  }

 private:
  void OnSubscribe() override;

  ISupportPages::PrivacyRights _rights;
  engine::Ref<engine::Button> _deleteButton, _supportButton;

 public:
  using Described = engine::Extends<SupportWindow, &PrivacyRightsWindow::_deleteButton,
                                    &PrivacyRightsWindow::_supportButton>;
};
inline const bool PrivacyRightsWindowKnown = engine::Know<PrivacyRightsWindow>();

// Asks whether all of it shall really go.
class DeleteDataWindow : public ui::AbstractWindowViewController,
                         public ui::IOpen<std::function<void()>> {
 public:
  std::string ScreenId() const override { return "delete_data"; }
  void Open(std::function<void()> deleteData) override { _delete = std::move(deleteData); }
  static std::function<void()> Example() {
    return [] {};
  }

 private:
  void OnSubscribe() override;

  std::function<void()> _delete;
  engine::Ref<engine::Button> _acceptButton, _cancelButton;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &DeleteDataWindow::_acceptButton,
                                    &DeleteDataWindow::_cancelButton>;
};
inline const bool DeleteDataWindowKnown = engine::Know<DeleteDataWindow>();

}  // namespace menus
