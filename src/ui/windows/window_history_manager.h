#pragma once
#include "ui/windows/i_windows_manager.h"

namespace ui {

// Remembers the last two windows that came to the top, so that reports can tell from which screen
// one was opened. It lives for the whole run and follows one manager after the other.
class WindowHistoryManager : public engine::Trackable {
 public:
  // Forgets the past, and listens to this manager from now on.
  void Init(IWindowsManager& windowsManager);

  // The name of the window before the present one, or "null".
  std::string GetPrevWindowPlacement() const;

 private:
  struct Visit {
    engine::Ref<IWindowController> Window;
    std::string ScreenId;  // as it was then, for when the window has gone
  };
  void OnOpenWindow(IWindowController* controller);

  engine::Ref<IWindowsManager> _windowsManager;
  Visit _current, _previous;
};

}  // namespace ui
