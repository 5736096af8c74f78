#pragma once
#include <map>
#include <set>
#include <typeindex>
#include <vector>

#include "engine/scene/template_component.h"
#include "ui/windows/abstract_window_view.h"
#include "ui/windows/canvas_scaler.h"
#include "ui/windows/i_windows_manager.h"
#include "ui/windows/navigation_stack.h"
#include "ui/windows/ui_scene_settings.h"

namespace ui {

// Makes windows from the templates of its catalogues and keeps them, so that a window that opens
// again or a screen that is turned back costs nothing. Stands on a canvas; windows become its
// children.
//
//   <node fill=""><WindowsManager settings="menus, stats"/><BackButtonHandler/></node>
//
// There is one controller for each class of windows, and one view for each class of views; or two,
// where portrait and landscape have templates of their own.
class WindowsManager : public IWindowsManager, public IControllersFactory {
 public:
  // Makes it usable, with the catalogues that its template names or with those given. Whatever it
  // had open ends.
  void Initialize(ILocalizationListener* localization);
  using Catalogues = std::vector<std::shared_ptr<UiSceneSettingsBase>>;
  void Initialize(Catalogues settings, ILocalizationListener* localization);
  void Initialize(Catalogues settings, std::unique_ptr<core::IDeviceTypeProvider> deviceType,
                  ILocalizationListener* localization);
  bool IsInitialized() const { return _isInitialized; }

  IWindowController* GetTop() const override { return _stack ? _stack->GetTop() : nullptr; }
  bool IsTopPopup() const { return _stack && _stack->IsTopPopup(); }
  IWindowController* Back(WindowTransition transition = {}) override;
  IWindowController* Back(int count, WindowTransition transition = {}) override;
  using IWindowsManager::Close;
  bool Close(const WindowType& type, bool withOpenPrevious) override;
  bool CloseTopmost(bool withOpenPrevious = true) override;
  void CloseAll() override;
  void Unload() override;

  bool IsTablet() override { return _deviceTypeProvider && _deviceTypeProvider->IsTablet(); }
  LumoScreenOrientation Orientation() const override { return _orientation; }
  // As the device is held now.
  static LumoScreenOrientation GetOrientation();
  // Takes that over, and tells the windows.
  void UpdateOrientation();

  void AddUiSceneSettings(std::shared_ptr<UiSceneSettingsBase> settings) override;
  void RemoveSceneSettings(const UiSceneSettingsBase& settings) override;
  // Asks all catalogues to put another template in the place of theirs. True when one did.
  template <class T>
  bool ReplaceView(const ViewData& view, bool isTablet) {
    return Replace(UiSceneSettingsBase::Kind::View, typeid(T), view, isTablet);
  }
  template <class T>
  bool ReplaceViewController(const ViewData& controller, bool isTablet) {
    return Replace(UiSceneSettingsBase::Kind::ViewController, typeid(T), controller, isTablet);
  }
  template <class T>
  bool ReplaceTemplate(const ViewData& object, bool isTablet) {
    return Replace(UiSceneSettingsBase::Kind::Template, typeid(T), object, isTablet);
  }

  IWindowController* GetController(const WindowType& type) override;
  void UnloadController(IWindowController* controller) override;
  using IWindowsManager::GetView;
  AbstractWindowView& GetView(const std::type_info& viewType) override;

  void OnCreate() override;

 protected:
  // The screen has another size, or was turned.
  virtual void OnScreenChanged() { UpdateOrientation(); }

  bool HasOpened(const WindowType& type) const override { return _stack && _stack->IsOpened(type); }
  IWindowController* Push(const WindowType& type, const NavigationStack::HandOver& handOver,
                          bool isPopup, WindowTransition transition) override;
  IWindowController* GoBackTo(const WindowType& type, WindowTransition transition) override;

 private:
  class BackActionGuard;
  struct CachedController {
    std::type_index Type;
    engine::Ref<IWindowController> Window;
    std::shared_ptr<IWindowController> Owned;  // null for windows in one piece: nodes own them
  };
  struct WindowViewInstance {
    std::type_index Type;
    engine::Ref<AbstractWindowView> Instance;
    LumoScreenOrientation Orientation;  // how the screen was held when it was made
  };

  // Windows end with the scene that their manager stands in.
  void OnSceneUnload(engine::Scene* scene);

  NavigationStack& Stack();
  IWindowController* TellOpened(IWindowController* window);
  void OnBackClick();

  const ViewData& GetWindow(const std::type_info& viewType);
  AbstractWindowView* FindView(const std::type_info& viewType, LumoScreenOrientation orientation);
  AbstractWindowView& MakeView(const std::type_info& viewType, const ViewData& data);
  IWindowController& MakeViewController(const std::type_info& type);
  engine::Node& Instantiate(const ViewData& data, const std::type_info& type);
  std::shared_ptr<IWindowController> Forget(IWindowController& controller);
  bool Replace(UiSceneSettingsBase::Kind kind, const std::type_info& type, const ViewData& data,
               bool isTablet);

  std::vector<std::string> settings;  // names of catalogues, from the template

  Catalogues _catalogues;
  std::map<const UiSceneSettingsBase*, std::set<std::type_index>> _viewTypesPerSettings;
  std::vector<CachedController> _windowControllers;
  std::vector<WindowViewInstance> _windowViews;
  std::unique_ptr<NavigationStack> _stack;
  std::unique_ptr<core::IDeviceTypeProvider> _deviceTypeProvider;
  ILocalizationListener* _localizationProvider = nullptr;
  LumoScreenOrientation _orientation = LumoScreenOrientation::Nothing;
  bool _isInitialized = false;

 public:
  using Described = engine::Fields<&WindowsManager::settings>;
};
inline const bool WindowsManagerKnown = engine::Know<WindowsManager>();

}  // namespace ui
