#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <string_view>
#include <typeinfo>

#include "ui/windows/window_controller.h"

namespace ui {

// What is known of a class of windows that is named in a call, as in Open<PauseWindowController>().
struct WindowType {
  const std::type_info& Id;
  // Whether a window is of that class or derived from it.
  std::function<bool(const IWindowController& window)> IsKind;
  bool IsViewController = false;
  // Null for view controllers, which come from templates, and for classes that can't be made this
  // way.
  std::shared_ptr<IWindowController> (*Make)() = nullptr;
  const std::type_info* View = nullptr;  // the class of its view, or null

  // Gives the window the value that its class has as an example, so that it can be looked at by
  // itself; null without one:
  //
  //   static RulesSettings Example() { return {.Page = 2}; }
  void (*GiveExample)(IWindowController& window) = nullptr;
};

// A window's type by the name of its class or of its view's, for tools. Null when there is none.
const WindowType* FindWindowType(std::string_view name);
bool AddWindowType(const WindowType& type);

// The value that a window is opened with: the T of its IOpen<T>. Windows without one have none.
template <class T>
T ValueOfOpen(const IOpen<T>&);
template <class Window>
using ValueOf = decltype(ValueOfOpen(std::declval<const Window&>()));

template <class Window>
const WindowType& WindowTypeOf();
// Whatever window the program opens somewhere can be found from the start.
template <class Window>
inline bool IsNamedWindow = AddWindowType(WindowTypeOf<Window>());

template <class Window>
const WindowType& WindowTypeOf() {
  static_assert(std::derived_from<Window, IWindowController>, "only windows can be opened");
  constexpr bool isViewController = std::derived_from<Window, IWindowViewController>;
  static const WindowType type = [] {
    WindowType made{typeid(Window),
                    [](const IWindowController& window) {
                      return dynamic_cast<const Window*>(&window) != nullptr;
                    },
                    isViewController};
    if constexpr (!isViewController && std::is_default_constructible_v<Window>)
      made.Make = []() -> std::shared_ptr<IWindowController> { return std::make_shared<Window>(); };
    if constexpr (requires { typename Window::ViewClass; })
      made.View = &typeid(typename Window::ViewClass);
    if constexpr (requires { Window::Example(); })
      made.GiveExample = [](IWindowController& window) {
        dynamic_cast<IOpen<ValueOf<Window>>&>(window).Open(Window::Example());
      };
    return made;
  }();
  static_cast<void>(IsNamedWindow<Window>);
  return type;
}

}  // namespace ui
