/*
 * Lets turns of the screen through to the windows unless updates are paused, and catches up when
 * the orientation lock goes.
 */
#include "ui/windows/lockable_windows_manager.h"

#include "core/container/project_context.h"

namespace ui {

void LockableWindowsManager::OnCreate() {
  WindowsManager::OnCreate();
  auto* orientations = core::ProjectContext::GetInstance<DeviceOrientationsManager>();
  if (!orientations) return;
  // The event tells of changes only, so a lock taken earlier has to be read here.
  _orientationUpdatePaused = orientations->IsOrientationLocked();
  orientations->OnOrientationLockedChanged.Add<&LockableWindowsManager::LockOrientationChange>(
      this);
}

void LockableWindowsManager::LockOrientationChange(bool isLocked) {
  _orientationUpdatePaused = isLocked;
  if (!isLocked) UpdateOrientation();
}

void LockableWindowsManager::OnScreenChanged() {
  if (!_orientationUpdatePaused) UpdateOrientation();
}

}  // namespace ui
