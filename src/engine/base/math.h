#pragma once
#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A point, a size or a direction; y points up.
struct Vec2 {
  float X = 0;
  float Y = 0;

  Vec2 operator+(Vec2 other) const { return {X + other.X, Y + other.Y}; }
  Vec2 operator-(Vec2 other) const { return {X - other.X, Y - other.Y}; }
  Vec2 operator-() const { return {-X, -Y}; }
  Vec2 operator*(float factor) const { return {X * factor, Y * factor}; }
  Vec2 operator*(Vec2 other) const { return {X * other.X, Y * other.Y}; }
  Vec2 operator/(float divisor) const { return {X / divisor, Y / divisor}; }
  Vec2& operator+=(Vec2 other) { return *this = *this + other; }
  Vec2& operator-=(Vec2 other) { return *this = *this - other; }
  bool operator==(const Vec2&) const = default;
  float Length() const { return std::hypot(X, Y); }

  // "300 56", or one number for both.
  static std::optional<Vec2> Parse(std::string_view text);
  std::string ToText() const;
};

// Distances from four edges: paddings, margins, slices.
struct Edges {
  float Left = 0, Top = 0, Right = 0, Bottom = 0;

  float Width() const { return Left + Right; }
  float Height() const { return Top + Bottom; }
  bool operator==(const Edges&) const = default;

  // "8" for all, "8 4" for the sides and top and bottom, "1 2 3 4" for left, top, right, bottom.
  static std::optional<Edges> Parse(std::string_view text);
  std::string ToText() const;
};

// A rectangle from its lower left corner.
struct Rect {
  float X = 0, Y = 0, Width = 0, Height = 0;

  float Right() const { return X + Width; }
  float Top() const { return Y + Height; }
  Vec2 Min() const { return {X, Y}; }
  Vec2 Max() const { return {Right(), Top()}; }
  Vec2 Size() const { return {Width, Height}; }
  Vec2 Center() const { return {X + Width / 2, Y + Height / 2}; }
  bool Contains(Vec2 point) const {
    return point.X >= X && point.X < Right() && point.Y >= Y && point.Y < Top();
  }
  bool operator==(const Rect&) const = default;

  static Rect Between(Vec2 min, Vec2 max) {
    return {min.X, min.Y, max.X - min.X, max.Y - min.Y};
  }
  // What both have in common; width and height are 0 where they do not meet.
  Rect Common(const Rect& other) const {
    const Vec2 min{std::max(X, other.X), std::max(Y, other.Y)};
    const Vec2 max{std::min(Right(), other.Right()), std::min(Top(), other.Top())};
    return {min.X, min.Y, std::max(0.0f, max.X - min.X), std::max(0.0f, max.Y - min.Y)};
  }
  Rect Shrunk(const Edges& edges) const {
    return {X + edges.Left, Y + edges.Bottom, Width - edges.Width(), Height - edges.Height()};
  }
};

// A move, turn, scale or mirror of the plane: (x, y) -> (A x + C y + E, B x + D y + F).
struct Matrix {
  float A = 1, B = 0, C = 0, D = 1, E = 0, F = 0;

  static Matrix Move(Vec2 by) { return {1, 0, 0, 1, by.X, by.Y}; }
  static Matrix Scale(Vec2 by) { return {by.X, 0, 0, by.Y, 0, 0}; }
  // Counter-clockwise, in degrees.
  static Matrix Turn(float degrees);

  Vec2 operator*(Vec2 point) const {
    return {A * point.X + C * point.Y + E, B * point.X + D * point.Y + F};
  }
  // First the right one, then the left one.
  Matrix operator*(const Matrix& first) const {
    return {A * first.A + C * first.B,     B * first.A + D * first.B,
            A * first.C + C * first.D,     B * first.C + D * first.D,
            A * first.E + C * first.F + E, B * first.E + D * first.F + F};
  }
  bool operator==(const Matrix&) const = default;
  float Determinant() const { return A * D - B * C; }
  // The way back; a flattened plane (scale 0) has none and gives zeros.
  Matrix Inverse() const;
};

// Rounds halves to the even neighbour: 2.5 -> 2, 3.5 -> 4.
double RoundHalfEven(double value);

inline float Lerp(float from, float to, float part) { return from + (to - from) * part; }
inline Vec2 Lerp(Vec2 from, Vec2 to, float part) { return from + (to - from) * part; }

// The numbers in a text, separated by blanks or commas; nothing when it holds anything else.
// Writes at most `limit` of them and returns how many there were.
std::optional<int> ParseNumbers(std::string_view text, float* numbers, int limit);

// A number as short as it reads back the same, always with a point.
std::string NumberText(double value);
std::string NumberText(float value);

}  // namespace engine
