#include "ui/windows/window_history_manager.h"

namespace ui {

void WindowHistoryManager::Init(IWindowsManager& windowsManager) {
  if (_windowsManager)
    _windowsManager->OpenWindow.Remove<&WindowHistoryManager::OnOpenWindow>(this);
  _current = _previous = {};
  _windowsManager = &windowsManager;
  windowsManager.OpenWindow.Add<&WindowHistoryManager::OnOpenWindow>(this);
}

void WindowHistoryManager::OnOpenWindow(IWindowController* controller) {
  _previous = std::exchange(_current, {controller, controller->ScreenId()});
}

std::string WindowHistoryManager::GetPrevWindowPlacement() const {
  const std::string id = _previous.Window ? _previous.Window->ScreenId() : _previous.ScreenId;
  return id.empty() ? "null" : id;
}

}  // namespace ui
