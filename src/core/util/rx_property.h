#pragma once
#include <string>
#include <type_traits>

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/type_info.h"

namespace core {

// A value that tells when it is set, also to what it was already.
//
//   RxProperty<int> Mistakes;
//   Mistakes.Subscribe<&StatusBar::ShowMistakes>(this);  // shows the present value at once
//   Mistakes = 2;
template <class T>
class RxProperty {
 public:
  RxProperty() = default;
  RxProperty(const RxProperty&) = delete;
  RxProperty& operator=(const RxProperty&) = delete;

  const T& Value() const { return _value; }
  operator const T&() const { return _value; }
  void SetValue(T value) {
    _value = std::move(value);
    Changed.Raise(_value);
  }
  RxProperty& operator=(T value) {
    SetValue(std::move(value));
    return *this;
  }

  engine::Event<T> Changed;

  // Hears every change, and the present value right now unless `isSilent`.
  template <auto Method, class Listener>
  void Subscribe(Listener* listener, bool isSilent = false) {
    if (!listener) return;
    Changed.template Add<Method>(listener);
    if (!isSilent) (listener->*Method)(_value);
  }
  template <auto Method, class Listener>
  void Unsubscribe(Listener* listener) {
    Changed.template Remove<Method>(listener);
  }
  // Everybody's, whoever subscribed them.
  void UnsubscribeAll() { Changed.Clear(); }

  // The value as a text: "True", "12", the name of an enumeration's member.
  std::string ToString() const {
    if constexpr (std::is_same_v<T, bool>) return _value ? "True" : "False";
    else if constexpr (std::is_enum_v<T>) return engine::EnumName(_value);
    else if constexpr (std::is_integral_v<T>) return std::to_string(_value);
    else if constexpr (std::is_floating_point_v<T>) return engine::NumberText(_value);
    else return _value.ToText();
  }

 private:
  T _value{};
};

}  // namespace core
