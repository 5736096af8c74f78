#pragma once
#include "ui/windows/device_orientations_manager.h"
#include "ui/windows/windows_manager.h"

namespace ui {

// The windows manager of the game's own scenes. While the orientation is locked its windows stay as
// they are; what was missed is made up for when the lock goes.
class LockableWindowsManager : public WindowsManager {
 public:
  // A pause of its own; resuming waits for the next turn of the screen.
  void PauseUpdateOrientations() { _orientationUpdatePaused = true; }
  void ResumeUpdateOrientation() { _orientationUpdatePaused = false; }

  void OnCreate() override;
  using Described = engine::Extends<WindowsManager>;

 protected:
  void OnScreenChanged() override;

 private:
  void LockOrientationChange(bool isLocked);

  bool _orientationUpdatePaused = false;
};
inline const bool LockableWindowsManagerKnown = engine::Know<LockableWindowsManager>();

}  // namespace ui
