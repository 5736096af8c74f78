/*
 * Completes equations of two operands: given numbers stay, open ones are drawn or worked out, and
 * the finished triple is checked. Subtraction and division are turned into addition and
 * multiplication, so the rules live in two methods. All draws come from the caller's random, so
 * their number and order decide what a seed gives.
 */
#include "math_puzzle/generator/number_operations.h"

#include <algorithm>

namespace math_puzzle {
namespace {

bool IsOpen(int number) { return number < 0; }

// Neither 1 nor the number itself. The small one of a pair comes before the large one.
std::vector<int> GetDivisors(int number) {
  // 12 gives 2, 6, 3, 4, and a prime gives nothing. The order matters, as a random index picks
  // from it.
  std::vector<int> divisors;
  for (int i = 2; i * i <= number; ++i) {
    if (number % i != 0) continue;
    divisors.push_back(i);
    if (number / i != i) divisors.push_back(number / i);
  }
  return divisors;
}

}  // namespace

NumberOperations::NumberOperations(int maxValue, SubtractiveRandom& random)
    : _maxValue(maxValue), _random(random) {
  for (int number = 4; number <= maxValue; ++number)
    if (!GetDivisors(number).empty()) _mulList.push_back(number);
}

bool NumberOperations::ResolvePlus(Triple& numbers) {
  auto& [first, second, result] = numbers;
  if (IsOpen(result)) {
    // An open operand counts as 1, its smallest value. With _maxValue 20, first 7 and second open,
    // least is 8, the result comes from 8 to 20, and second becomes 1 to 13.
    const int least = std::max(first, 1) + std::max(second, 1);
    if (IsOpen(first) || IsOpen(second)) {
      if (least > _maxValue) return false;
      result = _random.Next(least, _maxValue + 1);
    } else {
      result = least;
    }
  }
  if (IsOpen(first))
    first = IsOpen(second) ? _random.Next(1, std::max(result, 1)) : result - second;
  if (IsOpen(second)) second = result - first;
  // Refuses what the steps above let through, such as a given result no larger than a given
  // operand.
  return first >= 1 && second >= 1 && first + second == result && result <= _maxValue;
}

// a - b = c is the same as c + b = a, so First and Result change places and back.
bool NumberOperations::ResolveMinus(Triple& numbers) {
  Triple sum{numbers.Result, numbers.Second, numbers.First};
  const bool isResolved = ResolvePlus(sum);
  numbers = {sum.Result, sum.Second, sum.First};
  return isResolved;
}

bool NumberOperations::ResolveMul(Triple& numbers) {
  auto& [first, second, result] = numbers;
  const bool isFirstOpen = IsOpen(first), isSecondOpen = IsOpen(second);
  if (isFirstOpen && isSecondOpen) {
    if (IsOpen(result)) result = GetMultiplicationGoodOption();
    // A given prime yields 1 here, which the last check refuses.
    first = GetRandomDivisor(result);
    second = result / first;
  } else if (isFirstOpen) {
    first = GetSecondMultiplier(second, result);
  } else if (isSecondOpen) {
    second = GetSecondMultiplier(first, result);
  }
  if (IsOpen(result)) result = first * second;
  return first >= 2 && second >= 2 && first * second == result && result <= _maxValue;
}

bool NumberOperations::ResolveDivide(Triple& numbers) {
  Triple product{numbers.Result, numbers.Second, numbers.First};
  const bool isResolved = ResolveMul(product);
  numbers = {product.Result, product.Second, product.First};
  return isResolved;
}

int NumberOperations::GetMultiplicationGoodOption() {
  return _mulList.empty() ? _random.Next(1, _maxValue)
                          : _mulList[_random.Next(static_cast<int>(_mulList.size()))];
}

int NumberOperations::GetRandomDivisor(int number) {
  const std::vector<int> divisors = GetDivisors(number);
  return divisors.empty() ? 1 : divisors[_random.Next(static_cast<int>(divisors.size()))];
}

// Below 0: there is none.
int NumberOperations::GetSecondMultiplier(int factor, int result) {
  if (!IsOpen(result)) return result % factor == 0 ? result / factor : -1;
  // With _maxValue 20 and factor 6, most is 3. A drawn 1 is refused later by ResolveMul.
  const int most = _maxValue / factor;
  return most > 0 ? _random.Next(1, most + 1) : -1;
}

}  // namespace math_puzzle
