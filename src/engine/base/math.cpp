/*
 * Reads numbers, points and edges from text, writes them back, and holds the longer matrix and
 * rounding calculations. Vec2 and Edges both parse through ParseNumbers and choose their form by
 * the count it returns. Writing gives the shortest digits that read back as the same value,
 * whatever the locale.
 */
#include "engine/base/math.h"

#include <charconv>
#include <numbers>

namespace engine {

// The count goes on past the limit, so callers can tell too many numbers from enough: "1, 2 3"
// with limit 2 stores 1 and 2 and returns 3. An empty text gives 0. After a failure the array may
// be partly filled.
std::optional<int> ParseNumbers(std::string_view text, float* numbers, int limit) {
  constexpr float Largest = 1e6f;  // whoever draws with more never ends
  int count = 0;
  const char* at = text.data();
  const char* end = at + text.size();
  while (true) {
    while (at != end && (*at == ' ' || *at == ',')) ++at;
    if (at == end) return count;
    float number = 0;
    const auto [next, error] = std::from_chars(at, end, number);
    // Written as a negated comparison so that NaN, which from_chars reads from "nan", is refused
    // along with infinity.
    if (error != std::errc() || !(std::abs(number) <= Largest)) return std::nullopt;
    // A number must end at a separator or the end of the text, so "8px" is refused.
    if (next != end && *next != ' ' && *next != ',') return std::nullopt;
    if (count < limit) numbers[count] = number;
    ++count;
    at = next;
  }
}

namespace {
template <class Number>
std::string Shortest(Number value) {
  char buffer[32];
  const auto [end, error] = std::to_chars(buffer, buffer + sizeof buffer, value);
  return {buffer, end};
}
}  // namespace

std::string NumberText(double value) { return Shortest(value); }
std::string NumberText(float value) { return Shortest(value); }

std::optional<Vec2> Vec2::Parse(std::string_view text) {
  float numbers[2];
  // A broken text becomes 0 here and ends in the default case, like an empty one or one with three
  // numbers.
  switch (ParseNumbers(text, numbers, 2).value_or(0)) {
    case 1: return Vec2{numbers[0], numbers[0]};
    case 2: return Vec2{numbers[0], numbers[1]};
    default: return std::nullopt;
  }
}

std::string Vec2::ToText() const { return NumberText(X) + " " + NumberText(Y); }

std::optional<Edges> Edges::Parse(std::string_view text) {
  float n[4];
  switch (ParseNumbers(text, n, 4).value_or(0)) {
    case 1: return Edges{n[0], n[0], n[0], n[0]};
    case 2: return Edges{n[0], n[1], n[0], n[1]};
    case 4: return Edges{n[0], n[1], n[2], n[3]};
    default: return std::nullopt;
  }
}

std::string Edges::ToText() const {
  return NumberText(Left) + " " + NumberText(Top) + " " + NumberText(Right) + " " +
         NumberText(Bottom);
}

Matrix Matrix::Turn(float degrees) {
  const double angle = degrees * std::numbers::pi / 180;
  const float cosine = static_cast<float>(std::cos(angle));
  const float sine = static_cast<float>(std::sin(angle));
  return {cosine, sine, -sine, cosine, 0, 0};
}

Matrix Matrix::Inverse() const {
  const float determinant = Determinant();
  if (determinant == 0) return {0, 0, 0, 0, 0, 0};
  const float a = D / determinant, b = -B / determinant;
  const float c = -C / determinant, d = A / determinant;
  // The way back undoes the move after the scale: for x -> 2x + 6, a is 0.5 and the new E is -(0.5
  // * 6) = -3.
  return {a, b, c, d, -(a * E + c * F), -(b * E + d * F)};
}

// Works below zero too: -2.5 has whole -3 and rest 0.5, and as -3 is odd the result is -2.
double RoundHalfEven(double value) {
  const double whole = std::floor(value);
  const double rest = value - whole;
  if (rest != 0.5) return std::floor(value + 0.5);
  return std::fmod(whole, 2) == 0 ? whole : whole + 1;
}

}  // namespace engine
