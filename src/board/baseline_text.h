#pragma once
#include <string_view>

#include "engine/draw/text/text_layout.h"

namespace engine {
class Painter;
}

namespace board {

// A short text that stands with its first letter on a point of the baseline.
class BaselineText {
 public:
  BaselineText() = default;
  BaselineText(std::string_view text, const engine::TextStyle& style);

  float Width() const { return _layout.Size().X; }
  void Draw(engine::Painter& painter, engine::Vec2 start, const engine::Color& color) const;

 private:
  engine::TextLayout _layout;
};

}  // namespace board
