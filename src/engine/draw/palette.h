#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/color.h"

namespace engine {

// The named colours of the present theme. A theme is changed by setting them anew: whatever is
// drawn in one of them follows by itself, in the next picture.
namespace palette {

void Set(std::string_view name, const Color& color);
const Color* Find(std::string_view name);  // the pointer stays good; null for an unknown name

}  // namespace palette

// What something is coloured with: a colour of its own, or one of the palette's.
//   <Image color="#FFC247"/>   <Image color="accent"/>   <Image color="accent 48%"/>
class Paint {
 public:
  Paint() = default;
  Paint(const Color& color) : _own(color) {}

  // The named colour, also before it is set; then it is seen as magenta.
  static Paint Named(std::string_view name, float alpha = 1);
  static std::optional<Paint> Parse(std::string_view text);
  std::string ToText() const;

  Color Get() const { return _slot ? _slot->WithAlpha(_slot->A * _own.A) : _own; }
  bool operator==(const Paint&) const = default;

 private:
  Color _own;
  const Color* _slot = nullptr;
};

}  // namespace engine
