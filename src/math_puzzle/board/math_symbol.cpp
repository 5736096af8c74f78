/*
 * Draws what stands in a cell, centred on a point and scaled to the cell. Numbers are text
 * prepared in two weights when the symbol is made, and Draw picks one and scales it; signs are
 * built from lines and dots. A sign other than 0 decides that the symbol is a sign, so a symbol
 * holds one or the other.
 */
#include "math_puzzle/board/math_symbol.h"

#include "engine/draw/painter.h"
#include "engine/ui/graphics/text_style.h"

namespace math_puzzle {

using engine::Color;
using engine::Vec2;

MathSymbol MathSymbol::Number(int number) {
  constexpr int Long = 100;
  constexpr float LongScale = 0.86f;
  MathSymbol symbol;
  symbol._number = {std::to_string(number), engine::text_styles::Get("GivenDigit")};
  symbol._boldNumber = {std::to_string(number), engine::text_styles::Get("EnteredDigit")};
  // Numbers from 100 on are drawn at 86 percent, on top of whatever size the caller asks for.
  if (number >= Long) symbol._scale = LongScale;
  return symbol;
}

MathSymbol MathSymbol::Sign(char16_t sign) {
  MathSymbol symbol;
  symbol._sign = sign;
  return symbol;
}

// The letters are made once, and drawn as large as they have to be.
void MathSymbol::Draw(engine::Painter& painter, Vec2 middle, const Style& style,
                      const Color& color) const {
  if (_sign) return DrawSign(painter, middle, style.Cell, color);
  const board::BaselineText& number = style.IsBold ? _boldNumber : _number;
  if (number.Width() == 0) return;
  // The letters count as 24 high, with capitals of 0.73 * 24 = 17.52. Starting the baseline 8.76
  // below the middle centres the digits by their height.
  constexpr float StyleSize = 24, CapHeight = 0.73f * StyleSize;
  // For 120 at a text size of 36 this is 36 * 0.86 / 24 = 1.29.
  const float scale = style.Text * _scale / StyleSize;
  painter.PushTransform(engine::Matrix::Move(middle) * engine::Matrix::Scale({scale, scale}));
  number.Draw(painter, {-number.Width() / 2, -CapHeight / 2}, color);
  painter.PopTransform();
}

// Lines are in the middle whatever the font.
void MathSymbol::DrawSign(engine::Painter& painter, Vec2 middle, float cell,
                          const Color& color) const {
  // Ends are given as shares of the cell's height from its middle, so a sign keeps its proportions
  // at every size.
  const auto line = [&](Vec2 from, Vec2 to) {
    constexpr float Width = 0.043f;
    painter.Line(middle + from * cell, middle + to * cell, Width * cell, color, color, true);
  };
  constexpr float Half = 0.127f, Diagonal = 0.1f, Apart = 0.061f;
  if (_sign == u'×') {
    line({-Diagonal, -Diagonal}, {Diagonal, Diagonal});
    line({-Diagonal, Diagonal}, {Diagonal, -Diagonal});
  } else if (_sign == u'=') {
    line({-Half, Apart}, {Half, Apart});
    line({-Half, -Apart}, {Half, -Apart});
  } else {
    // This bar serves the minus, and also the plus and the division sign, which get their other
    // strokes below.
    line({-Half, 0}, {Half, 0});
  }
  if (_sign == u'+') line({0, -Half}, {0, Half});
  if (_sign != u'÷') return;
  constexpr float Dot = 0.068f, Away = 0.105f;
  for (const float y : {Away, -Away}) {
    // The ellipse is placed by the corner of its box, hence the step back by half a dot from its
    // centre.
    const Vec2 corner = middle + Vec2{-Dot / 2, y - Dot / 2} * cell;
    painter.Ellipse({corner.X, corner.Y, Dot * cell, Dot * cell}, color);
  }
}

}  // namespace math_puzzle
