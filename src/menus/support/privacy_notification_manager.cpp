#include "menus/support/privacy_notification_manager.h"

#include "core/container/project_context.h"
#include "services/local/local_plugins.h"
#include "ui/localization/localized.h"

namespace menus {
namespace {

using core::Service;
using services::EPrivacyState;
using Manager = PrivacyNotificationManager;
using Content = PrivacyNotificationToastContent;
using Popup = PrivacyNotificationPopupVc;

// The one that the game has.
Manager& TheManager() { return dynamic_cast<Manager&>(Service<IPrivacyNotificationManager>()); }

}  // namespace

Manager::PrivacyNotificationManager(services::IEPrivacy& ePrivacy) : _ePrivacy(ePrivacy) {
  ePrivacy.PrivacyPendingChange.Add<&Manager::OnPendingChange>(this);
}

PrivacyNotice Manager::TryToShowPrivacyNotification(ui::IWindowsManager& windows,
                                                    engine::Node& toastParent,
                                                    std::function<void()> onClose) {
  if (_isOpen) return PrivacyNotice::None;
  RemoveToast();
  if (windows.IsOpened<Popup>()) windows.Close<Popup>();
  switch (_ePrivacy.IsEPrivacyNeedToShow()) {
    case EPrivacyState::None:
      return PrivacyNotice::None;
    case EPrivacyState::Popup:
      windows.Open<Popup>(true);
      return PrivacyNotice::Popup;
    case EPrivacyState::Notification:
      _toast = engine::Template::Named("menus/support/privacy_toast")
                   ->Instantiate<Content>(&toastParent);
      _toast->Show(*this, std::move(onClose));
      return PrivacyNotice::Toast;
  }
  return PrivacyNotice::None;
}

void Manager::StartScreenLeft() {
  if (!_isOpen) return;
  SkipClick();
  RemoveToast();
}

void Manager::RemoveToast() {
  if (_toast) _toast->Owner().Destroy();
  _toast = nullptr;
}

void Manager::Impression() {
  _isOpen = true;
  _ePrivacy.Impression();
}

void Manager::Answer(void (services::IEPrivacy::*answer)()) {
  if (std::exchange(_isOpen, false)) (_ePrivacy.*answer)();
}

// The text ----------------------------------------------------------------------------------------

std::string PrivacyNotificationText::Key() {
  const std::string page = Service<services::LocalPlugins>().Settings().Address("privacy_policy");
  return page.empty() ? "privacy_notification_description_plain"
                      : "privacy_notification_description";
}

void PrivacyNotificationText::OnCreate() { Owner().Get<engine::Text>()->SetKey(Key()); }

void PrivacyNotificationText::OnPointerClick(engine::Pointer& pointer) {
  if (Owner().Get<engine::Text>()->LinkAt(pointer.Position)) LinkClicked.Raise();
}

// The toast ---------------------------------------------------------------------------------------

void Content::Show(PrivacyNotificationManager& manager, std::function<void()> onClose) {
  _manager = &manager;
  _onClose = std::move(onClose);
  ShowTexts();
  engine::text_table::Changed().Add<&Content::ShowTexts>(this);
  _acceptButton->Clicked.Add(this, [this] { Leave(true, &Manager::AcceptClick); });
  _description->LinkClicked.Add(this, [this] { Leave(true, &Manager::SeeMoreClick); });
  Toast().PlayShow(
      [self = engine::Ref(this)] {
        if (self && !self->_isLeaving) self->_manager->Impression();
      },
      true);
}

void Content::ShowTexts() {
  Toast().OnInit({.TitleText = ui::Localized("privacy_notification_title"),
                  .DescriptionText = ui::Localized(PrivacyNotificationText::Key()),
                  .OnClickEvent = [this] { Leave(false, &Manager::SkipClick); }});
}

// Upwards, rather than to a side.
void Content::OnBeginDrag(engine::Pointer& pointer) {
  const engine::Vec2 way = pointer.Position - pointer.PressPosition;
  if (way.Y > 0 && std::abs(way.X) < way.Y) Leave(false, &Manager::SkipClick);
}

// The answer of one that is skipped does not wait until it is out of sight.
void Content::Leave(bool isAtOnce, void (PrivacyNotificationManager::*answer)()) {
  if (std::exchange(_isLeaving, true)) return;
  if (!isAtOnce) (_manager.Get()->*answer)();
  const auto closed = [this, isAtOnce, answer] {
    const engine::Ref<PrivacyNotificationManager> manager = _manager;
    const std::function<void()> onClose = std::move(_onClose);
    Owner().Destroy();
    if (isAtOnce && manager) (manager.Get()->*answer)();
    if (onClose) onClose();
  };
  Toast().PlayHide(closed, !isAtOnce);
}

// The pop-up --------------------------------------------------------------------------------------

void Popup::ShowLogic(ui::Action onComplete) {
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
  TheManager().Impression();
}

void Popup::OnSubscribe() {
  BackBy([this] { Leave(&Manager::SkipClick); }, _closeButton);
  _acceptButton->Clicked.Add(WhileSubscribed(), [this] { Leave(&Manager::AcceptClick); });
  _description->LinkClicked.Add(WhileSubscribed(), [this] { Leave(&Manager::SeeMoreClick); });
}

void Popup::Leave(void (PrivacyNotificationManager::*answer)()) {
  _manager->Back();
  (TheManager().*answer)();
}

}  // namespace menus
