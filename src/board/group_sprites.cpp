#include "board/group_sprites.h"

#include "engine/draw/painter.h"
#include "engine/ui/graphics/dashed_outline.h"

#include <array>
#include <numbers>
#include <vector>

namespace board {
namespace {

using engine::Vec2;

// Lengths are those of a cell of 39 units. y points down, as in the file.
constexpr float CellSize = GroupSprites::CellSize, Period = CellSize / 6, Inset = Period / 2;
constexpr float HalfStitch = 1.95f, ThreadWidth = 1.15f, BendRadius = 1.1f;
constexpr int LastStitch = 5;

// Where the stitches beside a sum begin, from the corner that it stands in.
constexpr float BesideSum = 9.35f, BelowSum = 10.3f;

enum Side { Top = 1, Bottom = 2, Left = 4, Right = 8 };

struct Seam {
  int Sides;
  int SumDigits = 0;
  bool IsTurned = false;  // the sum will be upright when the piece is turned clockwise
};

Seam SeamOf(CagePiece piece) {
  using enum CagePiece;
  switch (piece) {
    case CellFull:
      return {Top | Bottom | Left | Right};
    case CellFullNum:
      return {Top | Bottom | Left | Right, 1};
    case CellLine:
      return {Bottom};
    case CellTunnel:
      return {Top | Bottom};
    case CellCorner:
      return {Top | Left};
    case CellCornerNum:
      return {Top | Left, 1};
    case CellCornerNum2:
      return {Top | Left, 2};
    case CellDoor:
      return {Top | Left | Bottom};
    case CellDoorRightNum:
      return {Top | Left | Bottom, 1};
    case CellDoorRightNum2:
      return {Top | Left | Bottom, 2};
    case CellDoorDownNum:
      return {Top | Left | Bottom, 1, true};
    case CellDoorDownNum2:
      return {Top | Left | Bottom, 2, true};
    case CellSmallCorner:
      break;
  }
  return {0};
}

class Drawing {
 public:
  // A straight stitch, or what is left of it from a point on.
  void Stitch(Vec2 middle, Vec2 along, float cutOff = 0) {
    Move(middle - along * (HalfStitch - cutOff));
    Draw('L', middle + along * HalfStitch);
  }

  // A stitch that is bent in its middle. Along the bend the way is shorter than round the corner.
  void Bend(Vec2 corner, Vec2 from, Vec2 to) {
    constexpr float Arm = BendRadius + HalfStitch - BendRadius * std::numbers::pi_v<float> / 4;
    Move(corner + from * Arm);
    Draw('L', corner + from * BendRadius);
    _path += " Q" + corner.ToText();
    Draw(' ', corner + to * BendRadius);
    Draw('L', corner + to * Arm);
  }

  std::string ToText() const {
    const std::string size = engine::NumberText(CellSize);
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + size + "\" height=\"" + size +
           "\" viewBox=\"0 0 " + size + ' ' + size + "\"><path d=\"" + _path +
           "\" fill=\"none\" stroke=\"#fff\" stroke-linecap=\"round\" stroke-width=\"" +
           engine::NumberText(ThreadWidth) + "\"/></svg>";
  }

 private:
  void Move(Vec2 to) { Draw('M', to); }
  void Draw(char command, Vec2 to) { _path += command + to.ToText(); }

  std::string _path;
};

// One side, seen from the corner where it begins.
struct SideLine {
  Side Which;
  Vec2 Start, Along;
  Side Before, After;  // the sides that it meets
};
constexpr float Near = Inset, Far = CellSize - Inset;
constexpr std::array<SideLine, 4> SideLines{{{Top, {Near, Near}, {1, 0}, Left, Right},
                                             {Left, {Near, Near}, {0, 1}, Top, Bottom},
                                             {Bottom, {Near, Far}, {1, 0}, Left, Right},
                                             {Right, {Far, Near}, {0, 1}, Top, Bottom}}};

// How much of a stitch has to go for the sum: 0 for none of it, all of it for a whole one.
float CutOff(const Seam& seam, const SideLine& side, int stitch) {
  constexpr float Whole = 2 * HalfStitch;
  // The sum stands at the upper end of the left side, or at its lower one when the piece is turned.
  const Side beside = seam.IsTurned ? Left : Top, below = seam.IsTurned ? Bottom : Left;
  const int fromSum = seam.IsTurned && side.Which == Left ? LastStitch - stitch : stitch;
  if (seam.SumDigits == 0 || fromSum != 1) return 0;
  const float begin = Inset + Period - HalfStitch;
  if (side.Which == below) return BelowSum - begin;
  if (side.Which == beside) return seam.SumDigits > 1 ? Whole : BesideSum - begin;
  return 0;
}

}  // namespace

void GroupSprites::SewAround(engine::Painter& painter, const engine::Rect& rect, float radius,
                             float width, const engine::Color& color) {
  constexpr float Stitch = 2 * HalfStitch;
  engine::DashedOutline{.Radius = radius, .Width = width, .Dash = Stitch, .Gap = Period - Stitch}
      .Draw(painter, rect, color);
}

std::string GroupSprites::Draw(CagePiece piece) {
  Drawing drawing;
  if (piece == CagePiece::CellSmallCorner) {
    drawing.Bend({Far, Far}, {1, 0}, {0, 1});
    return drawing.ToText();
  }
  const Seam seam = SeamOf(piece);
  for (const SideLine& side : SideLines) {
    if (!(seam.Sides & side.Which)) continue;
    const int first = seam.Sides & side.Before ? 1 : 0;
    const int last = seam.Sides & side.After ? LastStitch - 1 : LastStitch;
    for (int i = first; i <= last; ++i) {
      const float cutOff = CutOff(seam, side, i);
      if (cutOff >= 2 * HalfStitch) continue;
      // What is left of a stitch is its far end, seen from the sum.
      const bool isBackwards = seam.IsTurned && side.Which == Left;
      drawing.Stitch(side.Start + side.Along * (Period * float(i)),
                     isBackwards ? -side.Along : side.Along, cutOff);
    }
  }
  for (const SideLine& side : {SideLines[0], SideLines[2]}) {
    const Vec2 inwards{0, side.Which == Top ? 1.0f : -1.0f};
    const bool hasSum = seam.SumDigits > 0 && side.Which == (seam.IsTurned ? Bottom : Top);
    if (!(seam.Sides & side.Which)) continue;
    if (seam.Sides & Left && !hasSum) drawing.Bend(side.Start, {1, 0}, inwards);
    if (seam.Sides & Right) drawing.Bend({Far, side.Start.Y}, {-1, 0}, inwards);
  }
  return drawing.ToText();
}

const engine::Sprite& GroupSprites::Get(CagePiece piece) {
  static const std::vector<engine::Sprite> sprites = [] {
    std::vector<engine::Sprite> all;
    for (int i = 0; i <= int(CagePiece::CellDoorDownNum2); ++i)
      all.push_back(engine::Sprite::FromDrawing(Draw(CagePiece(i))));
    return all;
  }();
  return sprites[std::size_t(piece)];
}

void GroupSprites::Sew(engine::Painter& painter, const PlacedPiece& piece, const engine::Rect& cell,
                       const engine::Color& color) {
  if (color.A <= 0) return;
  using engine::Matrix;
  const float size = cell.Width;
  painter.PushTransform(Matrix::Move(cell.Center()) * Matrix::Scale({1, cell.Height / size}) *
                        piece.Around({}));
  painter.Picture(Get(piece.Piece), {-size / 2, -size / 2, size, size}, color);
  painter.PopTransform();
}

}  // namespace board
