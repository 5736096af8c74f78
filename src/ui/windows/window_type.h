#pragma once
#include <concepts>
#include <memory>
#include <typeinfo>

#include "ui/windows/window_controller.h"

namespace ui {

// What is known of a class of windows that is named in a call, as in Open<PauseWindowController>().
struct WindowType {
  const std::type_info& Id;
  // Whether a window is of that class or derived from it.
  bool (*IsKind)(const IWindowController& window);
  bool IsViewController;
  // Null for view controllers, which come from templates, and for classes that can't be made this
  // way.
  std::shared_ptr<IWindowController> (*Make)();
};

template <class Window>
const WindowType& WindowTypeOf() {
  static_assert(std::derived_from<Window, IWindowController>, "only windows can be opened");
  constexpr bool isViewController = std::derived_from<Window, IWindowViewController>;
  static const WindowType type = [] {
    WindowType made{typeid(Window),
                    [](const IWindowController& window) {
                      return dynamic_cast<const Window*>(&window) != nullptr;
                    },
                    isViewController, nullptr};
    if constexpr (!isViewController && std::is_default_constructible_v<Window>)
      made.Make = []() -> std::shared_ptr<IWindowController> { return std::make_shared<Window>(); };
    return made;
  }();
  return type;
}

}  // namespace ui
