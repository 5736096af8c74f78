#pragma once
#include <utility>

#include "core/container/device_type_provider.h"
#include "engine/base/event.h"
#include "ui/windows/screen_orientation.h"
#include "ui/windows/window_type.h"

namespace ui {

class UiSceneSettingsBase;

// What screens open, close and go back with. There is one for each canvas; a window knows its own
// as _manager.
//
//   _manager->Open<SettingsWindow>();                         // in place of the present window
//   _manager->Open<ConfirmWindow>({.Text = "Reset?"}, true);  // with a value, as a pop-up over it
//   _manager->Back();
class IWindowsManager : public engine::Component, public core::IDeviceTypeProvider {
 public:
  // What the back key does. A window says so with BackBy when it begins to take input; every
  // change of windows takes it away again.
  Action OnEscape;

  // The window on top, or null.
  virtual IWindowController* GetTop() const = 0;
  template <class Window>
  bool IsOpened() const {
    return HasOpened(WindowTypeOf<Window>());
  }
  // The same by its name, for those who do not know its class.
  bool IsOpened(const std::string& screenId) const {
    const auto isNamed = [&](const IWindowController& window) {
      return window.ScreenId() == screenId;
    };
    return HasOpened({typeid(IWindowController), isNamed});
  }

  // Opening. All answer the new window. A pop-up leaves the present window drawn; a transition
  // takes the place of the windows' own animations.
  template <class Window>
  IWindowController* Open() {
    return Open(WindowTypeOf<Window>(), false);
  }
  template <class Window>
  IWindowController* Open(std::same_as<bool> auto isPopup) {
    return Open(WindowTypeOf<Window>(), isPopup);
  }
  template <class Window>
  IWindowController* Open(WindowTransition transition, bool isPopup = false) {
    return Push(WindowTypeOf<Window>(), {}, isPopup, std::move(transition));
  }
  // With the value that the window is an IOpen of. One that is on top already stays as it is and
  // gets no value. Whatever fails in its Open comes out here, and then nothing has changed.
  template <class Window>
  IWindowController* Open(ValueOf<Window> value, bool isPopup = false) {
    return Open<Window>(std::move(value), WindowTransition(), isPopup);
  }
  template <class Window>
  IWindowController* Open(ValueOf<Window> value, WindowTransition transition,
                          bool isPopup = false) {
    const auto handOver = [&value](IWindowController& window) {
      dynamic_cast<IOpen<ValueOf<Window>>&>(window).Open(std::move(value));
    };
    return Push(WindowTypeOf<Window>(), handOver, isPopup, std::move(transition));
  }
  // A window whose type is only known at run time, and was kept as WindowTypeOf<SettingsWindow>().
  IWindowController* Open(const WindowType& type, bool isPopup = false) {
    return Push(type, {}, isPopup, {});
  }

  // Going back: to the window before, over several, or to the nearest one of a type. Answer the
  // window that is on top then, or null.
  virtual IWindowController* Back(WindowTransition transition = {}) = 0;
  virtual IWindowController* Back(int count, WindowTransition transition = {}) = 0;
  template <class Window>
  IWindowController* BackToSelectWindow(WindowTransition transition = {}) {
    return GoBackTo(WindowTypeOf<Window>(), std::move(transition));
  }

  // Closing the nearest window of a type: false when there is none. Without opening the previous
  // one, nothing is on top until the next window opens.
  template <class Window>
  bool Close(bool withOpenPrevious = true) {
    return Close(WindowTypeOf<Window>(), withOpenPrevious);
  }
  virtual bool Close(const WindowType& type, bool withOpenPrevious) = 0;
  // True when there is another window on top then.
  virtual bool CloseTopmost(bool withOpenPrevious = true) = 0;
  virtual void CloseAll() = 0;

  // How the screen is held: portrait or landscape.
  virtual LumoScreenOrientation Orientation() const = 0;

  // What others may follow. OpenWindow tells of windows that come to the top by opening or going
  // back, not by closing; WindowClosed also of those that are only covered.
  engine::Event<IWindowController*> OpenWindow;
  engine::Event<IWindowController*> WindowClosed;
  engine::Event<LumoScreenOrientation> OrientationChanged;

  // The first two, of all managers.
  static inline engine::Event<IWindowController*, IWindowsManager*> OpenWindowStatic;
  static inline engine::Event<IWindowController*, IWindowsManager*> WindowClosedStatic;

  // The view of a type for the present orientation. Throws when no catalogue has one.
  template <class View>
  View& GetView() {
    return static_cast<View&>(GetView(typeid(View)));
  }
  virtual AbstractWindowView& GetView(const std::type_info& viewType) = 0;

  // Where templates of windows are looked for besides: modules add what they have downloaded.
  // Removing a catalogue ends the windows that came from it.
  virtual void AddUiSceneSettings(std::shared_ptr<UiSceneSettingsBase> settings) = 0;
  virtual void RemoveSceneSettings(const UiSceneSettingsBase& settings) = 0;

  // Ends all windows.
  virtual void Unload() = 0;

 protected:
  virtual bool HasOpened(const WindowType& type) const = 0;
  virtual IWindowController* Push(const WindowType& type,
                                  const std::function<void(IWindowController&)>& handOver,
                                  bool isPopup, WindowTransition transition) = 0;
  virtual IWindowController* GoBackTo(const WindowType& type, WindowTransition transition) = 0;
};

}  // namespace ui
