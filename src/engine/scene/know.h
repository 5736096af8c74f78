#pragma once
#include <type_traits>

#include "engine/scene/template_component.h"

// What `Know` does. Only the source that the build writes for each module includes this, so that a
// class is described by one compilation and not by all that include its header.

namespace engine {

template <class... Types>
bool Know() {
  const auto add = []<class T>(std::type_identity<T>) {
    if constexpr (std::is_base_of_v<Component, T>) return RegisterComponent<T>();
    else return Register<T>();
  };
  return (add(std::type_identity<Types>()) && ...);
}

}  // namespace engine
