#pragma once
#include <string>
#include <typeinfo>

#include "engine/scene/node.h"
#include "ui/contract/status_bar_style.h"
#include "ui/localization/localization_listener.h"
#include "ui/windows/multi_touch_policy.h"
#include "ui/windows/safe_area.h"
#include "ui/windows/window_transition.h"

namespace ui {

class AbstractWindowView;
class IWindowsManager;

// A window, as the windows manager and those who follow it see it. Screens derive from
// AbstractWindowController or AbstractWindowViewController, which do most of this.
class IWindowController {
 public:
  virtual ~IWindowController() = default;

  virtual LumoUiMultiTouch MultiTouch() const = 0;
  virtual bool IsStatusBar() const = 0;  // the device's bar at the top is seen over this window
  virtual ui::StatusBarStyle StatusBar() const = 0;
  virtual SafeAreaBase* SafeArea() const = 0;

  virtual bool IsSubscribed() const = 0;  // takes input
  virtual bool IsShown() const = 0;
  virtual bool IsOneOff() const = 0;  // ends when it leaves the screen; made anew next time

  // What the window offers to those who open and close it; nobody else looks at them.
  WindowTransition DefaultOpenTransaction, DefaultCloseTransaction;

  // The name that reports and statistics know the screen by.
  virtual std::string ScreenId() const = 0;

  // The root of what is seen, or null.
  virtual engine::Node* GetView() const = 0;
  virtual const std::type_info& ViewType() const = 0;

  // For the manager and its stack --------------------------------------------------------------
  virtual void Init(IWindowsManager& manager, AbstractWindowView* view,
                    ILocalizationListener* localization) = 0;

  // Doing either twice changes nothing.
  virtual void Subscribe() = 0;
  virtual void Unsubscribe() = 0;

  // Both call onComplete once: at once when there is nothing to do or to animate. Before a pop-up a
  // window is told to hide too, but stays.
  virtual void Show(bool playAnimation, Action onComplete) = 0;
  virtual void Hide(bool beforePopup, bool playAnimation, Action onComplete) = 0;
  // Brings a show or hide that is still running to its end, with all that follows it.
  virtual void FinishAnimation() = 0;

  // Ends the window and what is seen of it.
  virtual void Unload() = 0;
};

// Marks windows that are one component, controller and view at once.
class IWindowViewController : public IWindowController {};

// A window that is opened with a value. It gets the value before it is shown.
template <class T>
class IOpen {
 public:
  virtual ~IOpen() = default;
  virtual void Open(T value) = 0;
};

}  // namespace ui

// Some windows are components and some are not, so a reference to any of them looks for the part
// that knows whether it is still there.
template <>
class engine::Ref<ui::IWindowController> : public engine::AnyRef {
 public:
  Ref() = default;
  Ref(ui::IWindowController* window) : AnyRef(dynamic_cast<Trackable*>(window)) {}
  ui::IWindowController* Get() const { return dynamic_cast<ui::IWindowController*>(Object()); }
  ui::IWindowController* operator->() const {
    if (auto* window = Get()) return window;
    ThrowEmpty(typeid(ui::IWindowController));
  }
  explicit operator bool() const { return Object() != nullptr; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.Object() == b.Object(); }
};
