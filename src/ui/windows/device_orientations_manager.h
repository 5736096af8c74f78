#pragma once
#include <memory>
#include <set>

#include "engine/base/event.h"
#include "ui/windows/screen_orientation.h"

namespace ui {

// The device's own switch for turning the picture with the screen.
class IDeviceOrientationNativeUtility {
 public:
  virtual ~IDeviceOrientationNativeUtility() = default;
  virtual bool DeviceAutoRotationIsOn() = 0;
};
// A desktop has no such switch.
class DeviceOrientationNativeUtilityMock : public IDeviceOrientationNativeUtility {
 public:
  bool DeviceAutoRotationIsOn() override { return true; }
};

// Decides whether the screen may be turned. A phone stays upright; on a tablet anybody may hold the
// orientation for a while:
//
//   orientations.LockOrientation(this);
//   ...
//   orientations.RemoveLockOrientation(this);
class DeviceOrientationsManager : public engine::Trackable {
 public:
  DeviceOrientationsManager();
  explicit DeviceOrientationsManager(
      std::unique_ptr<IDeviceOrientationNativeUtility> nativeUtility);

  // With the new state, when the first lock comes and when the last one goes.
  engine::Event<bool> OnOrientationLockedChanged;

  bool IsOrientationLocked() const { return !_orientationLockers.empty(); }
  // How the screen is held while it is locked; everything is allowed otherwise.
  LumoScreenOrientation AllowedOrientation() const { return _allowed; }

  // A requester counts once, however often it asks.
  void LockOrientation(const void* requester);
  void RemoveLockOrientation(const void* requester);

  // For the game's window: the player may have changed the device's switch meanwhile.
  void OnFocusChanged(bool isFocused);

 private:
  void FollowDeviceSettings();
  void ApplyRotationParameters();

  std::unique_ptr<IDeviceOrientationNativeUtility> _nativeUtility;
  std::set<const void*> _orientationLockers;
  LumoScreenOrientation _allowed = LumoScreenOrientation::Everything;
  // Lockers like any others
  const char _orientationLockedByDeviceSettings = 0;
  const char _orientationLockedByDeviceType = 0;
};

}  // namespace ui
