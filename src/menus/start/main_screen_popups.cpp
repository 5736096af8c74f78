/*
 * Adapts the privacy notice, the events and the tournaments to the one interface that the resolver
 * asks. Their signals and callbacks are turned into ShowPopupRequest and PopupClosed, and TryShow
 * passes on whether something was put up. The privacy notice can also come without being asked by
 * the resolver, when a pending change calls Check.
 */
#include "menus/start/main_screen_popups.h"

#include "core/container/project_context.h"
#include "liveops/i_finish_popup.h"
#include "tournaments/league/tournaments_ui_controller.h"

namespace menus {

using core::Service;

// Privacy ----------------------------------------------------------------------------------------

PrivacyNotificationsMainScreenPopup::PrivacyNotificationsMainScreenPopup(
    ui::IWindowsManager& windowsManager, std::string windowId,
    std::function<engine::Node&()> toastParent)
    : _privacyNotificationManager(Service<IPrivacyNotificationManager>()),
      _manager(windowsManager),
      _windowId(std::move(windowId)),
      _toastParent(std::move(toastParent)) {
  Service<ui::GlobalSignals>()
      .MainTabChanged.Action.Add<&PrivacyNotificationsMainScreenPopup::OnMainTabChanged>(this);
  _manager.WindowClosed.Add<&PrivacyNotificationsMainScreenPopup::OnWindowClosed>(this);
}

void PrivacyNotificationsMainScreenPopup::Init() {
  auto& change = _privacyNotificationManager.PrivacyPendingChange;
  // Init runs each time the screen comes, and a second subscription would call Check twice for one
  // change.
  if (!change.Has<&PrivacyNotificationsMainScreenPopup::OnPendingChange>(this))
    change.Add<&PrivacyNotificationsMainScreenPopup::OnPendingChange>(this);
}

bool PrivacyNotificationsMainScreenPopup::Check() {
  // Nothing is shown unless this very screen is on top, as the toast stands in it.
  const ui::IWindowController* top = _manager.GetTop();
  if (!top || top->ScreenId() != _windowId) return false;
  if (_privacyNotificationManager.IsOpeningPrivacyNotification()) return false;
  const PrivacyNotice shown = _privacyNotificationManager.TryToShowPrivacyNotification(
      _manager, _toastParent(), [self = engine::Ref(this)] {
        // The callback may come after this object has gone; the reference then tests false.
        if (self) self->Closed();
      });
  // A pop-up knows by itself what the back key does.
  if (shown == PrivacyNotice::Toast)
    _manager.OnEscape = [self = engine::Ref(this)] {
      if (!self) return;
      self->CloseToast();
      self->Closed();
    };
  return shown != PrivacyNotice::None;
}

void PrivacyNotificationsMainScreenPopup::CloseToast() {
  if (_privacyNotificationManager.IsOpeningPrivacyNotification())
    _privacyNotificationManager.StartScreenLeft();
}

void PrivacyNotificationsMainScreenPopup::OnWindowClosed(ui::IWindowController* window) {
  if (window->ScreenId() == IPrivacyNotificationManager::PopupId) Closed();
}

void PrivacyNotificationsMainScreenPopup::Closed() {
  // The closing goes first: it lets the resolver drop this pop-up as the active one, so that the
  // request after it can bring up the next.
  PopupClosed.Raise(this);
  ShowPopupRequest.Raise();
}

// Events -----------------------------------------------------------------------------------------

LiveOpsMainScreenPopup::LiveOpsMainScreenPopup(liveops::IFinishPopup& popup) : _popup(popup) {
  _popup.RequestToShowPopup = [this] { ShowPopupRequest.Raise(); };
}

// The callback holds a bare this, so it must not stay behind in a popup that outlives this object.
LiveOpsMainScreenPopup::~LiveOpsMainScreenPopup() { _popup.RequestToShowPopup = {}; }

bool LiveOpsMainScreenPopup::TryShow() {
  // ShowPopup is reached only when there is a need, and its own answer decides whether the
  // resolver counts it as shown.
  return _popup.IsNeedToShowPopup() && _popup.ShowPopup([self = engine::Ref(this)] {
    if (self) self->PopupClosed.Raise(self.Get());
  });
}

// Tournaments -------------------------------------------------------------------------------------

TournamentsMainScreenPopup::TournamentsMainScreenPopup(
    tournaments::TournamentsUiController& tournaments)
    : _tournaments(tournaments) {
  tournaments.PopUpRequested.Add(this, [this] { ShowPopupRequest.Raise(); });
  tournaments.PopUpClosed.Add(this, [this] { PopupClosed.Raise(this); });
}

bool TournamentsMainScreenPopup::TryShow() { return _tournaments.TryShowPendingPopUp(); }

}  // namespace menus
