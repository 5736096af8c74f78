/*
 * Declares the manager that shows a privacy notice and the two forms of that notice, a toast put
 * into a given node and a window with a screen id of its own. In both forms Leave takes the
 * player's answer as a pointer to a method of the manager. The three clicks of the manager turn it
 * into a pointer to a method of the privacy service and pass it through Answer.
 */
#pragma once
#include "engine/scene/template.h"
#include "menus/support/i_privacy_notification_manager.h"
#include "services/session/e_privacy.h"
#include "ui/kit/toast_controller.h"
#include "ui/windows/windows.h"

namespace menus {

// Declared ahead because the two types name each other: the manager keeps a Ref to the toast, and
// the toast's Show takes the manager.
class PrivacyNotificationToastContent;

// Shows the notice on privacy when it is due, and tells what the player did with it: once, and only
// after he has seen it.
class PrivacyNotificationManager : public IPrivacyNotificationManager {
 public:
  explicit PrivacyNotificationManager(services::IEPrivacy& ePrivacy);

  bool IsOpeningPrivacyNotification() const override { return _isOpen; }
  PrivacyNotice TryToShowPrivacyNotification(ui::IWindowsManager& windows,
                                             engine::Node& toastParent,
                                             std::function<void()> onClose) override;
  void StartScreenLeft() override;

  void Impression();
  // The three clicks differ only in the service method they name, so whatever else belongs to an
  // answer has its one place in Answer.
  void AcceptClick() { Answer(&services::IEPrivacy::AcceptClick); }
  void SkipClick() { Answer(&services::IEPrivacy::SkipClick); }
  void SeeMoreClick() { Answer(&services::IEPrivacy::SeeMoreClick); }

 private:
  // The new state is dropped here: listeners learn that something has changed, not what it has
  // become.
  void OnPendingChange(services::EPrivacyState) { PrivacyPendingChange.Raise(); }
  void Answer(void (services::IEPrivacy::*answer)());
  void RemoveToast();

  // Held as a reference, so the service has to outlive the manager.
  services::IEPrivacy& _ePrivacy;
  engine::Ref<PrivacyNotificationToastContent> _toast;
  bool _isOpen = false;
};

// The text of the notice, with a link in it where there is more to read.
class PrivacyNotificationText : public engine::Component, public engine::PointerClickListener {
 public:
  engine::Event<> LinkClicked;
  static std::string Key();

  void OnCreate() override;
  void OnPointerClick(engine::Pointer& pointer) override;

  using Described = engine::Fields<>;
};
// Initializing the constant is what calls engine::Know. Since it is inline, it is one variable
// however many files include this header.
inline const bool PrivacyNotificationTextKnown = engine::Know<PrivacyNotificationText>();

// The notice as a toast, which can be pushed away upwards.
class PrivacyNotificationToastContent : public engine::Component, public engine::DragListener {
 public:
  void Show(PrivacyNotificationManager& manager, std::function<void()> onClose);

  void OnBeginDrag(engine::Pointer& pointer) override;
  // Does nothing, as OnEndDrag does: of a drag only the beginning counts, and the toast does not
  // follow the finger from here.
  void OnDrag(engine::Pointer&) override {}
  void OnEndDrag(engine::Pointer&) override {}

 private:
  // The node must carry a ToastController beside this component, since the result of Get is
  // dereferenced at once.
  ui::ToastController& Toast() const { return *Owner().Get<ui::ToastController>(); }
  void ShowTexts();
  void Leave(bool isAtOnce, void (PrivacyNotificationManager::*answer)());

  engine::Ref<PrivacyNotificationText> _description;
  engine::Ref<engine::Button> _acceptButton;

  engine::Ref<PrivacyNotificationManager> _manager;
  std::function<void()> _onClose;
  bool _isLeaving = false;

 public:
  using Described = engine::Fields<&PrivacyNotificationToastContent::_description,
                                   &PrivacyNotificationToastContent::_acceptButton>;
};
inline const bool PrivacyNotificationToastContentKnown =
    engine::Know<PrivacyNotificationToastContent>();

// The same as a window.
class PrivacyNotificationPopupVc : public ui::AbstractWindowViewController {
 public:
  std::string ScreenId() const override { return IPrivacyNotificationManager::PopupId; }

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void Leave(void (PrivacyNotificationManager::*answer)());

  engine::Ref<PrivacyNotificationText> _description;
  engine::Ref<engine::Button> _acceptButton, _closeButton;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &PrivacyNotificationPopupVc::_description,
                      &PrivacyNotificationPopupVc::_acceptButton,
                      &PrivacyNotificationPopupVc::_closeButton>;
};
inline const bool PrivacyNotificationPopupVcKnown = engine::Know<PrivacyNotificationPopupVc>();

}  // namespace menus
