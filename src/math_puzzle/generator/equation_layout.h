#pragma once
#include <vector>

#include "math_puzzle/generator/math_field.h"
#include "math_puzzle/generator/mp_gen_params.h"
#include "math_puzzle/generator/subtractive_random.h"

namespace math_puzzle {

// Says where a level has its equations: places for numbers on every other cell, some of them joined
// by signs. What is joined is another matter, and so are the numbers.
class EquationLayout {
 public:
  EquationLayout(const MpGenParams& params, SubtractiveRandom& random)
      : _params(params), _random(random), _field(params.size) {}

  MathField Make();

 private:
  using Places = std::vector<GridPoint>;
  Places ChooseNumbers();
  void ThinOut(Places& places);
  void Mirror(Places& places) const;

  bool ChekExpression(GridPoint cell, GridPoint direction);
  void PutSigns(GridPoint cell, GridPoint direction);
  void PutMirroredSigns(GridPoint cell, GridPoint direction);
  void FixEquationDirections();

  bool Has(MpGenParams::SymOptions option) const { return _params.If(option); }

  const MpGenParams& _params;
  SubtractiveRandom& _random;
  MathField _field;
};

}  // namespace math_puzzle
