/*
 * Shows the privacy notice as a toast or a pop-up, whichever the privacy service asks for, and
 * carries the player's answer back to that service. The manager's _isOpen ties the parts together:
 * Impression sets it once a notice counts as seen, and Answer clears it. Toast and pop-up each
 * have a Leave that closes them and passes on one of the manager's click methods.
 */
#include "menus/support/privacy_notification_manager.h"

#include "core/container/project_context.h"
#include "menus/settings/outside_page.h"
#include "ui/localization/localized.h"

namespace menus {
namespace {

using core::Service;
using services::EPrivacyState;

// The one that the game has.
PrivacyNotificationManager& TheManager() {
  // The cast to a reference throws std::bad_cast if the registered service is of another class.
  return dynamic_cast<PrivacyNotificationManager&>(Service<IPrivacyNotificationManager>());
}

}  // namespace

PrivacyNotificationManager::PrivacyNotificationManager(services::IEPrivacy& ePrivacy)
    : _ePrivacy(ePrivacy) {
  ePrivacy.PrivacyPendingChange.Add<&PrivacyNotificationManager::OnPendingChange>(this);
}

PrivacyNotice PrivacyNotificationManager::TryToShowPrivacyNotification(
    ui::IWindowsManager& windows, engine::Node& toastParent, std::function<void()> onClose) {
  // A notice that is seen but not answered stays as it is, and the new onClose is not kept.
  if (_isOpen) return PrivacyNotice::None;
  RemoveToast();
  if (windows.IsOpened<PrivacyNotificationPopupVc>()) windows.Close<PrivacyNotificationPopupVc>();
  switch (_ePrivacy.IsEPrivacyNeedToShow()) {
    case EPrivacyState::None:
      return PrivacyNotice::None;
    case EPrivacyState::Popup:
      windows.Open<PrivacyNotificationPopupVc>(true);
      return PrivacyNotice::Popup;
    case EPrivacyState::Notification:
      _toast = engine::Template::Named("menus/support/privacy_toast")
                   ->Instantiate<PrivacyNotificationToastContent>(&toastParent);
      _toast->Show(*this, std::move(onClose));
      return PrivacyNotice::Toast;
  }
  return PrivacyNotice::None;
}

void PrivacyNotificationManager::StartScreenLeft() {
  // A notice that has not counted as seen is left alone here, its toast included.
  if (!_isOpen) return;
  SkipClick();
  RemoveToast();
}

void PrivacyNotificationManager::RemoveToast() {
  if (_toast) _toast->Owner().Destroy();
  _toast = nullptr;
}

void PrivacyNotificationManager::Impression() {
  // From here on an answer is accepted; see Answer.
  _isOpen = true;
  _ePrivacy.Impression();
}

void PrivacyNotificationManager::Answer(void (services::IEPrivacy::*answer)()) {
  // Only the first answer after an impression reaches the service. If a skip is followed by an
  // accept, the accept finds false and is dropped, as is an answer that comes before any
  // impression.
  if (std::exchange(_isOpen, false)) (_ePrivacy.*answer)();
}

// The text ----------------------------------------------------------------------------------------

std::string PrivacyNotificationText::Key() {
  // The text component and the toast both take their key from here, so they agree on the wording.
  return OutsidePage::Exists("privacy_policy") ? "privacy_notification_description"
                                               : "privacy_notification_description_plain";
}

void PrivacyNotificationText::OnCreate() { Owner().Get<engine::Text>()->SetKey(Key()); }

void PrivacyNotificationText::OnPointerClick(engine::Pointer& pointer) {
  // A touch on the text beside the link raises nothing.
  if (Owner().Get<engine::Text>()->LinkAt(pointer.Position)) LinkClicked.Raise();
}

// The toast ---------------------------------------------------------------------------------------

void PrivacyNotificationToastContent::Show(PrivacyNotificationManager& manager,
                                           std::function<void()> onClose) {
  _manager = &manager;
  _onClose = std::move(onClose);
  ShowTexts();
  // The toast is given finished strings rather than keys, so they have to be set again when the
  // text table changes.
  engine::text_table::Changed().Add<&PrivacyNotificationToastContent::ShowTexts>(this);
  _acceptButton->Clicked.Add(this,
                             [this] { Leave(true, &PrivacyNotificationManager::AcceptClick); });
  _description->LinkClicked.Add(this,
                                [this] { Leave(true, &PrivacyNotificationManager::SeeMoreClick); });
  Toast().PlayShow(
      [self = engine::Ref(this)] {
        // The toast may be gone or on its way out when this runs. Counting it then would set
        // _isOpen with no notice left to answer it.
        if (self && !self->_isLeaving) self->_manager->Impression();
      },
      true);
}

void PrivacyNotificationToastContent::ShowTexts() {
  Toast().OnInit(
      {.TitleText = ui::Localized("privacy_notification_title"),
       .DescriptionText = ui::Localized(PrivacyNotificationText::Key()),
       .OnClickEvent = [this] { Leave(false, &PrivacyNotificationManager::SkipClick); }});
}

// Upwards, rather than to a side.
void PrivacyNotificationToastContent::OnBeginDrag(engine::Pointer& pointer) {
  const engine::Vec2 way = pointer.Position - pointer.PressPosition;
  // A drag of 20 across and 50 up skips the notice; 60 across and 50 up does not, as it is more
  // sideways than upward.
  if (way.Y > 0 && std::abs(way.X) < way.Y) Leave(false, &PrivacyNotificationManager::SkipClick);
}

// The answer of one that is skipped does not wait until it is out of sight.
void PrivacyNotificationToastContent::Leave(bool isAtOnce,
                                            void (PrivacyNotificationManager::*answer)()) {
  // The first way out wins: a drag during the hiding cannot give a second answer or run onClose
  // twice.
  if (std::exchange(_isLeaving, true)) return;
  if (!isAtOnce) (_manager.Get()->*answer)();
  const auto closed = [this, isAtOnce, answer] {
    // Both are brought into locals because the members must not be used once the owner is
    // destroyed.
    const engine::Ref<PrivacyNotificationManager> manager = _manager;
    const std::function<void()> onClose = std::move(_onClose);
    Owner().Destroy();
    if (isAtOnce && manager) (manager.Get()->*answer)();
    if (onClose) onClose();
  };
  Toast().PlayHide(closed, !isAtOnce);
}

// The pop-up --------------------------------------------------------------------------------------

void PrivacyNotificationPopupVc::ShowLogic(ui::Action onComplete) {
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
  // Counted right after the showing is started, without waiting for onComplete.
  TheManager().Impression();
}

void PrivacyNotificationPopupVc::OnSubscribe() {
  BackBy([this] { Leave(&PrivacyNotificationManager::SkipClick); }, _closeButton);
  _acceptButton->Clicked.Add(WhileSubscribed(),
                             [this] { Leave(&PrivacyNotificationManager::AcceptClick); });
  _description->LinkClicked.Add(WhileSubscribed(),
                                [this] { Leave(&PrivacyNotificationManager::SeeMoreClick); });
}

void PrivacyNotificationPopupVc::Leave(void (PrivacyNotificationManager::*answer)()) {
  // The answer goes through TheManager and not through a member, so nothing of this window is
  // needed after Back.
  _manager->Back();
  (TheManager().*answer)();
}

}  // namespace menus
