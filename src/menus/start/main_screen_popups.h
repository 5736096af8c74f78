#pragma once
#include "core/util/signal.h"
#include "menus/start/main_screen_popups_resolver.h"
#include "menus/support/i_privacy_notification_manager.h"
#include "ui/contract/global_signals.h"
#include "ui/windows/i_windows_manager.h"

namespace liveops {
class IFinishPopup;
}

namespace tournaments {
class TournamentsUiController;
}

namespace menus {

// The notice on privacy: a toast on the start screen, or a pop-up over it.
class PrivacyNotificationsMainScreenPopup : public IMainScreenPopup {
 public:
  // The screen with this id, and where toasts stand in it.
  PrivacyNotificationsMainScreenPopup(ui::IWindowsManager& windowsManager, std::string windowId,
                                      std::function<engine::Node&()> toastParent);
  ~PrivacyNotificationsMainScreenPopup() override { CloseToast(); }

  void Init() override;
  int Priority() const override { return 100; }
  bool TryShow() override { return Check(); }

 private:
  bool Check();
  void OnPendingChange() { Check(); }
  void OnMainTabChanged(ui::TabBarButtonType) { CloseToast(); }
  void OnWindowClosed(ui::IWindowController* window);
  void CloseToast();
  void Closed();

  IPrivacyNotificationManager& _privacyNotificationManager;
  ui::IWindowsManager& _manager;
  std::string _windowId;
  std::function<engine::Node&()> _toastParent;
};

// How an event has ended.
class LiveOpsMainScreenPopup : public IMainScreenPopup {
 public:
  explicit LiveOpsMainScreenPopup(liveops::IFinishPopup& popup);
  ~LiveOpsMainScreenPopup() override;

  int Priority() const override { return 40; }
  bool TryShow() override;

 private:
  liveops::IFinishPopup& _popup;
};

// What there is to tell of a tournament.
class TournamentsMainScreenPopup : public IMainScreenPopup {
 public:
  explicit TournamentsMainScreenPopup(tournaments::TournamentsUiController& tournaments);

  int Priority() const override { return 30; }
  bool TryShow() override;

 private:
  tournaments::TournamentsUiController& _tournaments;
};

}  // namespace menus
