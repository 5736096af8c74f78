/*
 * Keeps a set of lockers and lets the screen turn only while that set is empty. The kind of device
 * and its own switch enter the set like outside requesters, under the addresses of two members.
 * Only the first lock and the last release go on to the rotation parameters and the event.
 */
#include "ui/windows/device_orientations_manager.h"

#include "core/util/screen_utils.h"
#include "engine/device/auto_rotation.h"

namespace ui {

DeviceOrientationsManager::DeviceOrientationsManager()
    : DeviceOrientationsManager(std::make_unique<DeviceOrientationNativeUtilityMock>()) {}

DeviceOrientationsManager::DeviceOrientationsManager(
    std::unique_ptr<IDeviceOrientationNativeUtility> nativeUtility)
    : _nativeUtility(std::move(nativeUtility)) {
  if (core::ScreenUtils::IsTablet()) FollowDeviceSettings();
  else LockOrientation(&_orientationLockedByDeviceType);
}

void DeviceOrientationsManager::LockOrientation(const void* requester) {
  const bool isFirst = _orientationLockers.empty();
  _orientationLockers.insert(requester);
  if (!isFirst) return;
  // Before the event, so that listeners already read the new AllowedOrientation.
  ApplyRotationParameters();
  OnOrientationLockedChanged.Raise(true);
}

void DeviceOrientationsManager::RemoveLockOrientation(const void* requester) {
  if (_orientationLockers.erase(requester) == 0 || IsOrientationLocked()) return;
  ApplyRotationParameters();
  OnOrientationLockedChanged.Raise(false);
}

void DeviceOrientationsManager::OnFocusChanged(bool isFocused) {
  if (isFocused && core::ScreenUtils::IsTablet()) FollowDeviceSettings();
}

void DeviceOrientationsManager::FollowDeviceSettings() {
  if (_nativeUtility->DeviceAutoRotationIsOn())
    RemoveLockOrientation(&_orientationLockedByDeviceSettings);
  else
    LockOrientation(&_orientationLockedByDeviceSettings);
}

void DeviceOrientationsManager::ApplyRotationParameters() {
  // The screen is looked at when the first lock comes: a tablet in landscape then is held to
  // Landscape, and a second locker does not change that.
  if (!IsOrientationLocked())
    _allowed = LumoScreenOrientation::Everything;
  else if (core::ScreenUtils::IsTablet() && core::ScreenUtils::IsLandscape())
    _allowed = LumoScreenOrientation::Landscape;
  else
    _allowed = LumoScreenOrientation::Portrait;
  engine::AutoRotation::SetOn(!IsOrientationLocked());
}

}  // namespace ui
