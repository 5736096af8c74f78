#pragma once
#include <vector>

#include "math_puzzle/generator/math_field.h"
#include "math_puzzle/generator/mp_gen_params.h"
#include "math_puzzle/generator/number_operations.h"

namespace math_puzzle {

// Finds operations and numbers for the equations of a level. Those for which there are none are
// taken out.
class EquationFiller {
 public:
  EquationFiller(const MpGenParams& params, SubtractiveRandom& random, MathField& field)
      : _params(params), _random(random), _field(field), _operations(params.maxValue, random) {}

  // The equations of these cells, which count by their place in the field. Begins anew until all
  // can stay, but not for ever. Answers how often.
  int FillEquations(const std::vector<int>& cells);

 private:
  int FillOnce(const std::vector<int>& cells);
  bool GenOperation(GridPoint equal, GridPoint direction);
  bool GenLongSumOperation(GridPoint equal, GridPoint direction);
  void ChooseSummands(std::vector<int>& numbers);
  void RemoveCoord(GridPoint cell);
  void RemoveChain(GridPoint equal, GridPoint direction, int length);

  const MpGenParams& _params;
  SubtractiveRandom& _random;
  MathField& _field;
  NumberOperations _operations;
};

}  // namespace math_puzzle
