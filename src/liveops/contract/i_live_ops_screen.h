#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/base/color.h"

namespace ui {
class IWindowsManager;
}

namespace liveops {

// What an event looks like. Its own colours go over what comes of the main ones, by their names.
struct EventColors {
  engine::Color Top, Bottom;
  std::map<std::string, engine::Color> Custom = {};
};

// The screen of the present event, which lies over the start screen. This class itself has none.
class ILiveOpsScreen {
 public:
  virtual ~ILiveOpsScreen() = default;
  virtual bool IsActive() const { return false; }
  virtual bool HasLevelsToPlay() const { return false; }
  // One of its levels is being left for the start screen.
  virtual void OpenFromGame() {}
  // The same after a win.
  virtual void OpenFromWinScreen() {}
  virtual bool OpenFromStatistics() { return false; }  // false: there is nothing to play
  // Nothing when there is no event any more.
  virtual std::optional<EventColors> MainColors() const { return std::nullopt; }
  virtual std::string LocalPrefix() const { return {}; }  // ends the keys of the event's texts
  // The windows that it lies over, as long as the start screen's scene is there; then null.
  virtual void SetStartScreenWindows(ui::IWindowsManager*) {}
};

}  // namespace liveops
