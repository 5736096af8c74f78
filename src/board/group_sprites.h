#pragma once
#include <string>

#include "board/killer_board_view_helper.h"
#include "engine/base/color.h"
#include "engine/draw/pictures/sprite.h"

namespace engine {
class Painter;
}

namespace board {

// The pictures of the cage pieces: white, to be tinted, and as large as a cell.
//
// All are sewn with one stitch. Its length and the gap after it are a sixth of a cell, and the
// thread runs half of that inside the cell's edge. So there is a stitch on every corner, bent in
// its middle, and a gap on every border between cells: whatever pieces meet, the seam goes on.
class GroupSprites {
 public:
  static constexpr float CellSize = 39;

  static const engine::Sprite& Get(CagePiece piece);
  // Draws a piece into a cell. Where that is no square, the seam is stretched with it.
  static void Sew(engine::Painter& painter, const PlacedPiece& piece, const engine::Rect& cell,
                  const engine::Color& color);
  // The same stitches along the inner edge of any rounded rectangle.
  static void SewAround(engine::Painter& painter, const engine::Rect& rect, float radius,
                        float width, const engine::Color& color);

  // A piece as the text of an SVG file.
  static std::string Draw(CagePiece piece);
};

}  // namespace board
