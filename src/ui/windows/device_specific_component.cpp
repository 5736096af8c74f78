/*
 * Looks for the windows manager, follows its turns if there is one, and calls OnAwake last, with
 * or without a manager.
 */
#include "ui/windows/device_specific_component.h"

#include "core/container/project_context.h"

namespace ui {

void DeviceSpecificComponent::OnCreate() {
  SetupWindowManager();
  if (_manager)
    _manager->OrientationChanged.Add<&DeviceSpecificComponent::OnOrientationChanged>(this);
  OnAwake();
}

void DeviceSpecificComponent::SetupWindowManager() {
  _manager = Owner().GetInParents<IWindowsManager>();
  if (!_manager) _manager = core::FindService<IWindowsManager>();
}

}  // namespace ui
