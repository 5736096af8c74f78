#pragma once
#include "board/baseline_text.h"

namespace math_puzzle {

// A number or a sign in the middle of a cell.
class MathSymbol {
 public:
  MathSymbol() = default;
  static MathSymbol Number(int number);
  static MathSymbol Sign(char16_t sign);

  struct Style {
    float Cell, Text;  // the height of a cell, and the size of its letters
    bool IsBold = false;
  };
  void Draw(engine::Painter& painter, engine::Vec2 middle, const Style& style,
            const engine::Color& color) const;

 private:
  void DrawSign(engine::Painter& painter, engine::Vec2 middle, float cell,
                const engine::Color& color) const;

  board::BaselineText _number, _boldNumber;
  float _scale = 1;  // of a long number
  char16_t _sign = 0;
};

}  // namespace math_puzzle
