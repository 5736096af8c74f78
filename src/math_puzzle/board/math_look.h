#pragma once
#include "engine/draw/palette.h"

namespace math_puzzle {

// What a cell or a clue looks like. What it does not have is clear.
struct MathLook {
  // A length that grows with the cell, or does not.
  struct Length {
    float Share = 0;  // of the cell's height
    float Units = 0;
    float In(float height) const { return Share * height + Units; }
    bool operator==(const Length&) const = default;
  };

  engine::Paint Ground = engine::Clear, Edge = engine::Clear, Seam = engine::Clear;
  engine::Paint Text = engine::Clear, Shadow = engine::Clear;
  Length Inset;  // from the node's rectangle
  Length Radius;
  Length TextSize;
  bool IsBold = false;
  float SeamInset = 0, SeamWidth = 0;  // shares of the height

  // On the board.
  static MathLook Given();
  static MathLook Hole();
  static MathLook Entered();
  // The same where an equation is right, or wrong.
  MathLook Right() const;
  MathLook Wrong() const;

  static MathLook InTray(float textSize, bool isLit);
  static MathLook Held();
  static constexpr float HeldScale = 1.5f;  // of a cell
  // The frame of the chosen hole. A number in it stays in sight.
  static MathLook Selected(bool isEmpty);

  // Colours are those of the present theme from then on.
  static MathLook Between(const MathLook& from, const MathLook& to, float part);
  bool operator==(const MathLook&) const = default;
};

}  // namespace math_puzzle
