/*
 * Keeps the pop-ups sorted, lets the first that is due show itself, and holds it as active until
 * that same one reports its closing. A call that finds the way blocked is remembered as a flag,
 * and a later closing or AskAgain tries the whole list again. After Disable, requests are dropped
 * until a direct ShowPopup gets through.
 */
#include "menus/start/main_screen_popups_resolver.h"

#include <algorithm>

#include "ui/windows/windows_manager.h"

namespace menus {

void MainScreenPopupsResolver::Add(std::unique_ptr<IMainScreenPopup> popup) {
  popup->ShowPopupRequest.Add<&MainScreenPopupsResolver::OnShowPopupRequest>(this);
  popup->PopupClosed.Add<&MainScreenPopupsResolver::OnPopupClosed>(this);
  // Behind its equals.
  const auto place = std::ranges::upper_bound(_list, popup->Priority(), std::greater(),
                                              [](const auto& other) { return other->Priority(); });
  // Into 100, 40 a second 100 goes at index 1.
  _list.insert(place, std::move(popup));
}

void MainScreenPopupsResolver::InitPopups() {
  for (const auto& popup : _list) popup->Init();
}

void MainScreenPopupsResolver::ShowPopup() {
  const auto* windows = dynamic_cast<const ui::WindowsManager*>(&_windowsManager);
  _wasTurnedAway = _activePopup || (windows && windows->IsTopPopup());
  if (_wasTurnedAway) return;
  _requestByEventIsEnabled = true;
  for (const auto& popup : _list) {
    // It may close again before TryShow answers.
    _activePopup = popup.get();
    if (popup->TryShow()) return;
    _activePopup = nullptr;
  }
}

void MainScreenPopupsResolver::OnShowPopupRequest() {
  if (_requestByEventIsEnabled) ShowPopup();
}

void MainScreenPopupsResolver::OnPopupClosed(IMainScreenPopup* popup) {
  PopupClosed.Raise();
  // The closing of a different one leaves the active pop-up in charge.
  if (_activePopup == popup) _activePopup = nullptr;
  AskAgain();
}

}  // namespace menus
