#include "engine/draw/canvas/stroke.h"

#include <algorithm>
#include <array>
#include <optional>

namespace engine {
namespace {

constexpr float Hair = 0.02f;

float Dot(Vec2 a, Vec2 b) { return a.X * b.X + a.Y * b.Y; }
float Cross(Vec2 a, Vec2 b) { return a.X * b.Y - a.Y * b.X; }
Vec2 Across(Vec2 along) { return {-along.Y, along.X}; }

}  // namespace

// Snapping --------------------------------------------------------------------------------------

namespace {

// How far points are moved along one axis; those without a reason of their own go with the others.
class Shifts {
 public:
  explicit Shifts(std::size_t count) : _wanted(count) {}
  void Want(std::size_t point, float shift) { _wanted[point] = shift; }
  float At(std::size_t point) const {
    std::size_t before = point, after = point;
    while (before > 0 && !_wanted[before]) --before;
    while (after + 1 < _wanted.size() && !_wanted[after]) ++after;
    const auto &left = _wanted[before], &right = _wanted[after];
    if (!left || !right) return left ? *left : right.value_or(0);
    const float part = after == before ? 0 : float(point - before) / float(after - before);
    return Lerp(*left, *right, part);
  }

 private:
  std::vector<std::optional<float>> _wanted;
};

// In a flattened curve some piece may happen to lie upright: it goes on smoothly on both sides.
bool IsPartOfCurve(Vec2 before, Vec2 side, Vec2 after) {
  const auto isSmooth = [&](Vec2 other) {
    const float length = other.Length();
    return length > side.Length() / 3 && Dot(side, other) > 0.9f * side.Length() * length;
  };
  return isSmooth(before) && isSmooth(after);
}

}  // namespace

void Stroke::Snap(Motion motion) {
  const std::size_t count = Points.size();
  if (count < 2) return;
  const std::size_t sides = IsClosed ? count : count - 1;
  const float whole = std::max(1.0f, std::round(Width));
  const bool isOdd = std::fmod(whole, 2.0f) == 1;
  const auto shift = [](float value, bool toMiddle) {
    constexpr float Bias = 1.0f / 64;  // halves that were computed in different ways end up alike
    return (toMiddle ? std::floor(value + Bias) + 0.5f : std::floor(value + 0.5f + Bias)) - value;
  };

  // Step 1: where upright sides want to be.
  Shifts x(count), y(count);
  bool isAnyUpright = false;
  for (std::size_t i = 0; i < sides; ++i) {
    const auto point = [&](std::size_t index) { return Points[index % count]; };
    const Vec2 from = point(i), to = point(i + 1), side = to - from;
    const bool isVertical = std::abs(side.X) < Hair, isHorizontal = std::abs(side.Y) < Hair;
    if (isVertical == isHorizontal) continue;
    const bool hasBefore = IsClosed || i > 0, hasAfter = IsClosed || i + 2 < count;
    if (hasBefore && hasAfter &&
        IsPartOfCurve(from - point(i + count - 1), side, point(i + 2) - to))
      continue;
    Shifts& across = isVertical ? x : y;
    const float wanted = shift(isVertical ? from.X : from.Y, isOdd);
    across.Want(i, wanted);
    across.Want((i + 1) % count, wanted);
    isAnyUpright = true;
    // Blunt ends are sharp too.
    Shifts& along = isVertical ? y : x;
    if (IsClosed || HasRoundEnds) continue;
    if (i == 0) along.Want(0, shift(isVertical ? from.Y : from.X, false));
    if (i + 1 == sides) along.Want(count - 1, shift(isVertical ? to.Y : to.X, false));
  }
  if (!isAnyUpright) return;

  // Step 2: all points.
  std::vector<Vec2> snapped;
  for (std::size_t i = 0; i < count; ++i)
    snapped.push_back(Points[i] + Vec2{motion.X ? 0 : x.At(i), motion.Y ? 0 : y.At(i)});
  Points = std::move(snapped);
  Width = whole;
}

// Cutting ---------------------------------------------------------------------------------------

namespace {

// The rows and columns of the picture that strokes are filled from.
struct Texture {
  float Left, Right, Middle;  // across, seen along the stroke
  float Body;                 // the column that goes on as the stroke
  float Radius;               // of a round end
  float Reach;                // from the middle line to the clear row on either side

  explicit Texture(const Stroke& stroke)
      : Left(0),
        Right(2 + std::ceil(stroke.Width)),
        Middle(Right / 2),
        Radius(stroke.HasRoundEnds && !stroke.IsClosed ? stroke.Width / 2 : 0),
        Reach(Right / 2) {
    Body = 2.5f + std::ceil(Radius);
  }
};

struct StrokeSide {
  Vec2 From, To, Along;
  float Length;
  float PartFrom, PartTo;
  // Its four corners, seen along it.
  Vec2 FromLeft, FromRight, ToLeft, ToRight;
};

std::vector<StrokeSide> SidesOf(const Stroke& stroke, float reach) {
  std::vector<StrokeSide> sides;
  const std::size_t count = stroke.Points.size();
  float total = 0;
  for (std::size_t i = 0; i + 1 < count + (stroke.IsClosed ? 1 : 0); ++i) {
    const Vec2 from = stroke.Points[i], to = stroke.Points[(i + 1) % count];
    const float length = (to - from).Length();
    if (length < Hair) continue;
    const Vec2 along = (to - from) / length, out = Across(along) * reach;
    sides.push_back({from, to, along, length, total, total + length, from - out, from + out,
                     to - out, to + out});
    total += length;
  }
  for (StrokeSide& side : sides) side.PartFrom /= total, side.PartTo /= total;
  return sides;
}

// Makes two sides meet, and fills the gap on the outer side of a sharp bend.
void Join(StrokeSide& side, StrokeSide& next, const Texture& texture, const Stroke::Taker& take) {
  const float turn = Cross(side.Along, next.Along), straight = Dot(side.Along, next.Along);
  constexpr float Soft = 0.87f;  // up to 30 degrees
  const float shift = texture.Reach * std::abs(turn) / std::max(1 + straight, 0.01f);
  const bool hasRoom = shift < std::min(side.Length, next.Length);
  const Vec2 miter = (Across(side.Along) + Across(next.Along)) * (texture.Reach / (1 + straight));
  if (straight > Soft && hasRoom) {
    side.ToLeft = next.FromLeft = side.To - miter;
    side.ToRight = next.FromRight = side.To + miter;
    return;
  }

  // Step 1: on the inner side they share a point, if both are long enough to have it.
  const bool isInnerLeft = turn < 0;
  Vec2 inner = side.To;
  if (hasRoom) {
    inner = isInnerLeft ? side.To - miter : side.To + miter;
    (isInnerLeft ? side.ToLeft : side.ToRight) = inner;
    (isInnerLeft ? next.FromLeft : next.FromRight) = inner;
  }

  // Step 2: a fan round the bend, from one outer corner to the other.
  const Vec2 first = (isInnerLeft ? side.ToRight : side.ToLeft) - side.To;
  const Vec2 last = (isInnerLeft ? next.FromRight : next.FromLeft) - side.To;
  const float angle = std::atan2(Cross(first, last), Dot(first, last));
  const int steps = std::clamp(int(std::abs(angle) * std::sqrt(texture.Reach) * 1.5f), 2, 24);
  const float outerRow = isInnerLeft ? texture.Right : texture.Left;
  const float innerRow = isInnerLeft ? texture.Left : texture.Right;
  const auto corner = [&](Vec2 place, float row) {
    return Stroke::Corner{place, {texture.Body, row}, side.PartTo};
  };
  const auto triangle = [&](Stroke::Corner a, Stroke::Corner b) {
    take(std::array{corner(side.To, texture.Middle), a, b});
  };
  Stroke::Corner from = corner(side.To + first, outerRow);
  if (hasRoom) triangle(corner(inner, innerRow), from);
  for (int i = 1; i <= steps; ++i) {
    const float part = angle * float(i) / float(steps);
    const Vec2 turned = first * std::cos(part) + Across(first) * std::sin(part);
    const Stroke::Corner to = corner(side.To + (i == steps ? last : turned), outerRow);
    triangle(from, to);
    from = to;
  }
  if (hasRoom) triangle(from, corner(inner, innerRow));
}

// The end of a stroke: from a little inside it to where it has faded.
void End(Vec2 point, Vec2 inwards, float inside, float part, const Texture& texture,
         const Stroke::Taker& take) {
  const Vec2 out = Across(inwards) * texture.Reach;
  const Vec2 begin = point - inwards * (1 + texture.Radius), end = point + inwards * inside;
  const float column = 1 + texture.Radius + inside;
  take(std::array<Stroke::Corner, 4>{{{begin - out, {0, texture.Left}, part},
                                      {begin + out, {0, texture.Right}, part},
                                      {end + out, {column, texture.Right}, part},
                                      {end - out, {column, texture.Left}, part}}});
}

}  // namespace

void Stroke::Cut(const Taker& take) const {
  const Texture texture(*this);
  std::vector<StrokeSide> sides = SidesOf(*this, texture.Reach);
  if (sides.empty()) return;

  // Step 1: the joins.
  for (std::size_t i = 0; i + 1 < sides.size(); ++i) Join(sides[i], sides[i + 1], texture, take);
  if (IsClosed && sides.size() > 2) Join(sides.back(), sides.front(), texture, take);

  // Step 2: the ends, which take one pixel of the strokes for themselves.
  if (!IsClosed) {
    StrokeSide &first = sides.front(), &last = sides.back();
    const float inside = std::min(1.0f, first.Length / 2);
    const float lastInside = std::min(1.0f, last.Length / 2);
    End(first.From, first.Along, inside, 0, texture, take);
    End(last.To, -last.Along, lastInside, 1, texture, take);
    first.FromLeft += first.Along * inside, first.FromRight += first.Along * inside;
    last.ToLeft -= last.Along * lastInside, last.ToRight -= last.Along * lastInside;
  }

  // Step 3: the strokes themselves.
  for (const StrokeSide& side : sides)
    take(std::array<Corner, 4>{{{side.FromLeft, {texture.Body, texture.Left}, side.PartFrom},
                                {side.FromRight, {texture.Body, texture.Right}, side.PartFrom},
                                {side.ToRight, {texture.Body, texture.Right}, side.PartTo},
                                {side.ToLeft, {texture.Body, texture.Left}, side.PartTo}}});
}

}  // namespace engine
