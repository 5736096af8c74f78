#pragma once
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/math.h"

namespace engine {

template <class T>
concept TextNumber = (std::integral<T> || std::floating_point<T>)&&!std::same_as<T, bool>;

// What fills a placeholder of a text: words, or a number, which every language writes in its own
// way.
class TextValue {
 public:
  TextValue() = default;
  TextValue(std::string_view words) : _text(words) {}
  TextValue(const std::string& words) : _text(words) {}
  TextValue(const char* words) : _text(words) {}
  template <TextNumber T>
  TextValue(T number) : _isNumber(true) {
    if constexpr (std::integral<T>)
      _text = std::to_string(number);
    else
      _text = NumberText(number);
  }

  bool IsNumber() const { return _isNumber; }
  // The words, or the shortest decimal text of the number: "-1234.5".
  std::string ToText() const { return _text; }
  // As templates write it: what looks like a number is one.
  static std::optional<TextValue> Parse(std::string_view text) {
    TextValue value(text);
    float number = 0;
    value._isNumber = ParseNumbers(text, &number, 1) == 1;
    return value;
  }
  bool operator==(const TextValue&) const = default;

 private:
  std::string _text;
  bool _isNumber = false;
};

}  // namespace engine
