#include "ui/windows/ui_scene_settings.h"

#include <algorithm>

#include "engine/scene/settings.h"

namespace ui {
namespace {

// Whether a component class, by name, is of a type or derived from it.
bool IsKind(const std::string& name, const std::type_info& type) {
  const engine::ComponentType* known = engine::FindComponentType(name);
  return known && known->IsKindOf(type);
}

}  // namespace

// The usual catalogue ---------------------------------------------------------------------------

std::shared_ptr<UiSceneSettings> UiSceneSettings::Named(const std::string& name) {
  const auto settings = engine::LoadSettings<UiSceneSettings>("windows/" + name + ".json");
  return settings ? std::make_shared<UiSceneSettings>(*settings) : nullptr;
}

UiSceneSettings::Entries DeviceTemplates::*UiSceneSettings::ListOf(Kind kind) {
  if (kind == Kind::View) return &DeviceTemplates::Windows;
  return kind == Kind::ViewController ? &DeviceTemplates::ViewControllers
                                      : &DeviceTemplates::UiTemplates;
}

const ViewData* UiSceneSettings::Find(Kind kind, const std::type_info& type, bool isTablet,
                                      LumoScreenOrientation orientation) const {
  const Entries DeviceTemplates::*list = ListOf(kind);
  const DeviceTemplates& own = isTablet ? _tablet : _phone;
  const DeviceTemplates& other = isTablet ? _phone : _tablet;
  const ViewData* found = FindIn(own.*list, type, orientation);
  return found ? found : FindIn(other.*list, type, orientation);
}

const ViewData* UiSceneSettings::FindIn(const Entries& entries, const std::type_info& type,
                                        LumoScreenOrientation orientation) const {
  const ViewData* forAnother = nullptr;
  for (const ViewData& entry : entries) {
    if (!IsKind(entry.TypeStr, type)) continue;
    const bool fits = engine::HasFlag(entry.Orientation, orientation);
    if ((!fits && forAnother) || !entry.View()) continue;
    if (fits) return &entry;
    forAnother = &entry;
  }
  return forAnother;
}

bool UiSceneSettings::Replace(Kind kind, const std::type_info& type, const ViewData& data,
                              bool isTablet) {
  Entries& entries = (isTablet ? _tablet : _phone).*ListOf(kind);
  const std::string name = engine::ShortName(type);
  const auto found = std::ranges::find_if(entries, [&](const ViewData& entry) {
    return kind == Kind::Template ? entry.TypeStr == name : IsKind(entry.TypeStr, type);
  });
  if (found == entries.end()) return false;
  *found = data;
  return true;
}

std::vector<ViewData> UiSceneSettings::GetAll(Kind kind, bool isTablet) const {
  return (isTablet ? _tablet : _phone).*ListOf(kind);
}

// The other kinds -------------------------------------------------------------------------------

const ViewData* UiSceneSettingsLazy::FindIn(const Entries& entries, const std::type_info& type,
                                            LumoScreenOrientation) const {
  const std::string asked = engine::ShortName(type);
  for (const ViewData& entry : entries) {
    const engine::ComponentType* recorded = engine::FindComponentType(entry.TypeStr);
    if (recorded && IsKind(asked, *recorded->Id)) return &entry;
  }
  return nullptr;
}

bool UiSceneSettingsLazy::Replace(Kind kind, const std::type_info& type, const ViewData& data,
                                  bool isTablet) {
  Entries& entries = (isTablet ? _tablet : _phone).*ListOf(kind);
  const ViewData* found = FindIn(entries, type, LumoScreenOrientation::Everything);
  if (found) entries[found - entries.data()].SetView(data);
  return found != nullptr;
}

const ViewData* UiSceneSettingsAggregate::Find(Kind kind, const std::type_info& type, bool isTablet,
                                               LumoScreenOrientation) const {
  for (const auto& settings : _uiSettingsList)
    if (const ViewData* found =
            settings->Find(kind, type, isTablet, LumoScreenOrientation::Portrait))
      return found;
  return nullptr;
}

bool UiSceneSettingsAggregate::Replace(Kind kind, const std::type_info& type, const ViewData& data,
                                       bool isTablet) {
  return std::ranges::any_of(_uiSettingsList, [&](const auto& settings) {
    return settings->Replace(kind, type, data, isTablet);
  });
}

std::vector<ViewData> UiSceneSettingsAggregate::GetAll(Kind kind, bool isTablet) const {
  std::vector<ViewData> all;
  for (const auto& settings : _uiSettingsList) {
    const std::vector<ViewData> part = settings->GetAll(kind, isTablet);
    all.insert(all.end(), part.begin(), part.end());
  }
  return all;
}

}  // namespace ui
