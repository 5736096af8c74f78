#pragma once

namespace ui {
class IWindowsManager;
}

namespace liveops {

// The screen of the present event, which lies over the start screen. This class itself has none.
class ILiveOpsScreen {
 public:
  virtual ~ILiveOpsScreen() = default;
  virtual bool IsActive() const { return false; }
  // One of its levels is being left for the start screen.
  virtual void OpenFromGame() {}
  // The windows that it lies over, as long as the start screen's scene is there; then null.
  virtual void SetStartScreenWindows(ui::IWindowsManager*) {}
};

}  // namespace liveops
