#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/painter.h"
#include "engine/draw/palette.h"

namespace engine {

// Two or three colours that run into each other, and the direction in degrees: 90, from the bottom
// to the top, where none is given.
//   <Box gradient="bgBottom, bgTop"/>   <Image gradient="#FFF 0%, surface, #FFF 0%, 0"/>
class GradientPaint {
 public:
  GradientPaint() = default;  // none
  GradientPaint(const Paint& from, const Paint& to, float angle = 90);
  GradientPaint(const Paint& from, const Paint& middle, const Paint& to, float angle = 90);

  static std::optional<GradientPaint> Parse(std::string_view text);
  std::string ToText() const;

  explicit operator bool() const { return _isSet; }
  bool operator==(const GradientPaint&) const = default;

  // As it is drawn now, under a tint.
  Gradient Get(const Color& tint = White) const;

 private:
  bool _isSet = false;
  Paint _from, _to;
  std::optional<Paint> _middle;
  float _angle = 90;
};

}  // namespace engine
