#pragma once
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "math_puzzle/board/math_look.h"
#include "math_puzzle/board/math_symbol.h"

namespace math_puzzle {

// A cell of the board, or a clue: a number or a sign on its ground.
class CellMathPuzzle : public engine::Component {
 public:
  void SetSymbol(MathSymbol symbol);

  // Changes softly where there is time for it.
  void SetLook(const MathLook& look, float seconds = 0);
  // The number swells once when it is right, and shrinks when it is wrong.
  void Punch(int mark);

  void OnDraw(engine::Painter& painter) override;

 private:
  MathSymbol _symbol;
  MathLook _look, _lookBefore;
  float _change = 1;  // how far it has come from the look before
  engine::Tween _fade;
  float _punch = 0;

 public:
  using Described = engine::Fields<>;
};
inline const bool CellMathPuzzleKnown = engine::Know<CellMathPuzzle>();

}  // namespace math_puzzle
