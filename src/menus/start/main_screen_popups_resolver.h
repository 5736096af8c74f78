#pragma once
#include <memory>
#include <vector>

#include "engine/base/event.h"

namespace ui {
class IWindowsManager;
}

namespace menus {

// Something that may greet the player on the start screen.
class IMainScreenPopup : public engine::Trackable {
 public:
  engine::Event<> ShowPopupRequest;  // it would like to be shown now
  engine::Event<IMainScreenPopup*> PopupClosed;

  virtual void Init() {}             // each time the screen has come
  virtual int Priority() const = 0;  // higher ones are asked first
  virtual bool TryShow() = 0;        // shows it if it is due
};

// Lets one of them show itself at a time, and none over another pop-up.
class MainScreenPopupsResolver : public engine::Trackable {
 public:
  explicit MainScreenPopupsResolver(ui::IWindowsManager& windowsManager)
      : _windowsManager(windowsManager) {}

  engine::Event<> PopupClosed;

  void Add(std::unique_ptr<IMainScreenPopup> popup);
  void InitPopups();
  void ShowPopup();
  // The way may be free for who was turned away.
  void AskAgain() {
    if (_wasTurnedAway) OnShowPopupRequest();
  }
  // The screen goes: requests wait until it is back.
  void Disable() { _requestByEventIsEnabled = false; }

 private:
  void OnShowPopupRequest();
  void OnPopupClosed(IMainScreenPopup* popup);

  ui::IWindowsManager& _windowsManager;
  std::vector<std::unique_ptr<IMainScreenPopup>> _list;  // the highest priority first
  IMainScreenPopup* _activePopup = nullptr;
  bool _requestByEventIsEnabled = true;
  bool _wasTurnedAway = false;  // somebody, as another one was open
};

}  // namespace menus
