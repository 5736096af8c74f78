#pragma once
#include "ui/windows/i_windows_manager.h"
#include "ui/windows/layout_settings.h"

namespace ui {

// Base of components that set something anew whenever the screen was turned.
class DeviceSpecificComponent : public engine::Component {
 public:
  void OnCreate() override;
  virtual void OnOrientationChanged(LumoScreenOrientation /*orientation*/) {}

 protected:
  // Once, when the manager is known.
  virtual void OnAwake() {}
  // The nearest manager around the node, since a module's windows outlive scenes; else the scene's.
  virtual void SetupWindowManager();

  engine::Ref<IWindowsManager> _manager;
};

// Gives something on its own node the settings that are for the device as it is held.
//
//   <DeviceSpecificRectTransformComponent>
//     <value><phone sizeDelta="300 56"/><tabletPortrait sizeDelta="400 64"/>...</value>
//   </DeviceSpecificRectTransformComponent>
template <class Settings, class Target>
class DeviceSpecificSettingsComponent : public DeviceSpecificComponent {
 public:
  DeviceSpecificValue<Settings> Value;

  void OnOrientationChanged(LumoScreenOrientation) override {
    if constexpr (std::same_as<Target, engine::Node>) Value.Apply(Owner());
    else if (auto* target = Owner().template Get<Target>()) Value.Apply(*target);
  }

 protected:
  void OnAwake() override { OnOrientationChanged(LumoScreenOrientation::Nothing); }

 public:
  using Described = engine::Fields<engine::Named<&DeviceSpecificSettingsComponent::Value, "value">>;
};

class DeviceSpecificLayoutElementComponent
    : public DeviceSpecificSettingsComponent<LayoutElementSettings, engine::LayoutElement> {};
class DeviceSpecificLayoutGroupComponent
    : public DeviceSpecificSettingsComponent<LayoutGroupSettings, engine::LineGroup> {};
class DeviceSpecificRectTransformComponent
    : public DeviceSpecificSettingsComponent<RectTransformSettings, engine::Node> {};
class DeviceSpecificGridLayoutGroup
    : public DeviceSpecificSettingsComponent<GridSettings, engine::GridGroup> {};

inline const bool DeviceSpecificComponentsKnown =
    engine::Know<DeviceSpecificLayoutElementComponent>() &&
    engine::Know<DeviceSpecificLayoutGroupComponent>() &&
    engine::Know<DeviceSpecificRectTransformComponent>() &&
    engine::Know<DeviceSpecificGridLayoutGroup>();

}  // namespace ui
