#include "board/baseline_text.h"

#include "engine/draw/painter.h"

namespace board {

// Letters go to whole pixels when they are drawn; before that they keep their exact places.
BaselineText::BaselineText(std::string_view text, const engine::TextStyle& style)
    : _layout(text, style,
              {.Wraps = false,
               .Anchor = engine::TextAnchor::Baseline,
               .HasTags = false,
               .PixelsPerUnit = 256}) {}

void BaselineText::Draw(engine::Painter& painter, engine::Vec2 start,
                        const engine::Color& color) const {
  painter.Text(_layout, start, color);
}

}  // namespace board
