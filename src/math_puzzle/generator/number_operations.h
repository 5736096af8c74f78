#pragma once
#include <vector>

#include "math_puzzle/generator/subtractive_random.h"

namespace math_puzzle {

// The numbers of an equation with two operands. One below 0 is still open.
struct Triple {
  int First, Second, Result;
};

// The four operations. Each finds numbers for what is open; false when there are none that fit.
class NumberOperations {
 public:
  NumberOperations(int maxValue, SubtractiveRandom& random);

  struct OperationData {
    bool (NumberOperations::*Func)(Triple&);
    char16_t Symbol;
  };
  // They are in another order each time.
  const std::vector<OperationData>& GetOperationQueue() {
    _random.Shuffle(_opList);
    return _opList;
  }

 private:
  bool ResolvePlus(Triple& numbers);
  bool ResolveMinus(Triple& numbers);
  bool ResolveMul(Triple& numbers);
  bool ResolveDivide(Triple& numbers);

  int GetMultiplicationGoodOption();
  int GetRandomDivisor(int number);
  int GetSecondMultiplier(int factor, int result);

  int _maxValue;
  SubtractiveRandom& _random;
  std::vector<OperationData> _opList{{&NumberOperations::ResolvePlus, u'+'},
                                     {&NumberOperations::ResolveMinus, u'-'},
                                     {&NumberOperations::ResolveMul, u'×'},
                                     {&NumberOperations::ResolveDivide, u'÷'}};
  std::vector<int> _mulList;  // results that have factors
};

}  // namespace math_puzzle
