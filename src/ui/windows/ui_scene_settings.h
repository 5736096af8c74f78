#pragma once
#include <memory>
#include <string>
#include <vector>

#include "ui/windows/view_data.h"

namespace ui {

// A catalogue: which template a window has on this device. Windows managers look for the first that
// has one.
class UiSceneSettingsBase {
 public:
  virtual ~UiSceneSettingsBase() = default;

  // The entry that fits a type best, or null: views of windows, windows in one piece, and whatever
  // else a module makes from templates.
  const ViewData* GetView(const std::type_info& type, bool isTablet,
                          LumoScreenOrientation orientation) const {
    return Find(Kind::View, type, isTablet, orientation);
  }
  const ViewData* GetViewController(const std::type_info& type, bool isTablet) const {
    return Find(Kind::ViewController, type, isTablet, LumoScreenOrientation::Everything);
  }
  template <class T>
  const engine::Template* GetTemplate(bool isTablet) const {
    const ViewData* data =
        Find(Kind::Template, typeid(T), isTablet, LumoScreenOrientation::Everything);
    return data ? data->View() : nullptr;
  }

  // Puts another template in the place of the first that fits, for the rest of the run. False when
  // there is none.
  template <class T>
  bool ReplaceView(const ViewData& view, bool isTablet) {
    return Replace(Kind::View, typeid(T), view, isTablet);
  }
  template <class T>
  bool ReplaceViewController(const ViewData& controller, bool isTablet) {
    return Replace(Kind::ViewController, typeid(T), controller, isTablet);
  }
  template <class T>
  bool ReplaceTemplate(const ViewData& object, bool isTablet) {
    return Replace(Kind::Template, typeid(T), object, isTablet);
  }

  // All that there is for one kind of device.
  std::vector<ViewData> GetAllView(bool isTablet) const { return GetAll(Kind::View, isTablet); }
  std::vector<ViewData> GetAllVc(bool isTablet) const {
    return GetAll(Kind::ViewController, isTablet);
  }
  std::vector<ViewData> GetAllTemplates(bool isTablet) const {
    return GetAll(Kind::Template, isTablet);
  }

  enum class Kind { View, ViewController, Template };
  virtual const ViewData* Find(Kind kind, const std::type_info& type, bool isTablet,
                               LumoScreenOrientation orientation) const = 0;
  virtual bool Replace(Kind kind, const std::type_info& type, const ViewData& data,
                       bool isTablet) = 0;
  virtual std::vector<ViewData> GetAll(Kind kind, bool isTablet) const = 0;
};

// What a catalogue has for one kind of device.
struct DeviceTemplates {
  std::vector<ViewData> Windows;
  std::vector<ViewData> ViewControllers;
  std::vector<ViewData> UiTemplates;
  using Described = engine::Fields<&DeviceTemplates::Windows, &DeviceTemplates::ViewControllers,
                                   &DeviceTemplates::UiTemplates>;
};

// The usual catalogue, a file of the assets:
//
//   {
//     "phone": {
//       "Windows": ["PauseWindowView menus/pause", "WinWindowView results/win Portrait"],
//       "ViewControllers": ["StatsWindow stats/overall"]
//     },
//     "tablet": {"Windows": ["WinWindowView results/win_wide Landscape"]}
//   }
//
// An entry for the device itself goes before one for the other, whatever orientation it is made
// for, and then one for the present orientation: so a tablet uses the phone's template until it has
// its own.
class UiSceneSettings : public UiSceneSettingsBase {
 public:
  UiSceneSettings() = default;
  UiSceneSettings(DeviceTemplates phone, DeviceTemplates tablet)
      : _phone(std::move(phone)), _tablet(std::move(tablet)) {}
  // The file "windows/NAME.json". Null, and a line in the log, when it does not load.
  static std::shared_ptr<UiSceneSettings> Named(const std::string& name);

  const ViewData* Find(Kind kind, const std::type_info& type, bool isTablet,
                       LumoScreenOrientation orientation) const override;
  bool Replace(Kind kind, const std::type_info& type, const ViewData& data, bool isTablet) override;
  std::vector<ViewData> GetAll(Kind kind, bool isTablet) const override;

 protected:
  using Entries = std::vector<ViewData>;
  virtual const ViewData* FindIn(const Entries& entries, const std::type_info& type,
                                 LumoScreenOrientation orientation) const;
  static Entries DeviceTemplates::*ListOf(Kind kind);
  DeviceTemplates _phone, _tablet;

 public:
  using Described = engine::Fields<engine::Named<&UiSceneSettings::_phone, "phone">,
                                   engine::Named<&UiSceneSettings::_tablet, "tablet">>;
};

// A catalogue whose entries also serve classes derived from their own, and no others. It takes the
// first that does, whatever its orientation.
class UiSceneSettingsLazy : public UiSceneSettings {
 public:
  using UiSceneSettings::UiSceneSettings;
  bool Replace(Kind kind, const std::type_info& type, const ViewData& data, bool isTablet) override;
  using Described = engine::Extends<UiSceneSettings>;

 protected:
  const ViewData* FindIn(const Entries& entries, const std::type_info& type,
                         LumoScreenOrientation orientation) const override;
};

// Several catalogues as one. The first answer counts; views are always looked for in portrait.
class UiSceneSettingsAggregate : public UiSceneSettingsBase {
 public:
  explicit UiSceneSettingsAggregate(std::vector<std::shared_ptr<UiSceneSettingsBase>> settings)
      : _uiSettingsList(std::move(settings)) {}

  const ViewData* Find(Kind kind, const std::type_info& type, bool isTablet,
                       LumoScreenOrientation orientation) const override;
  bool Replace(Kind kind, const std::type_info& type, const ViewData& data, bool isTablet) override;
  std::vector<ViewData> GetAll(Kind kind, bool isTablet) const override;

 private:
  std::vector<std::shared_ptr<UiSceneSettingsBase>> _uiSettingsList;
};

}  // namespace ui
