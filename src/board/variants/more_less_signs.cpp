/*
 * Turns the '>' and '<' characters of a more-less level into chevrons between neighbouring cells.
 * Show rebuilds the list of signs, SetGrounds gives each sign in it a ground, and OnDraw paints
 * from that list. Rebuilt signs start with the ground None, so highlights have to be set again
 * after Show.
 */
#include "board/variants/more_less_signs.h"

#include <array>

#include "board/board_layout.h"
#include "board/cell_config.h"
#include "engine/draw/painter.h"
#include "engine/draw/palette.h"

namespace board {

using engine::Paint;
using engine::Vec2;
using puzzle::GridPoint;

namespace {

std::vector<MoreLessSign> SignsOf(const puzzle::MoreLessLevelConfig& level) {
  const BoardLayout layout({level.Width, level.Height},
                           {CellConfig::CellSize, CellConfig::CellSize});
  std::vector<MoreLessSign> signs;
  const auto add = [&](GridPoint cell, GridPoint next, std::size_t place) {
    const char text = place < level.SignsInfo.size() ? level.SignsInfo[place] : ' ';
    const bool isOnBoard = next.x < level.Width && next.y < level.Height;
    if ((text != '>' && text != '<') || !isOnBoard) return;
    // With '>' the next cell has the smaller digit, so the direction runs towards it; '<' divides
    // by the negative length and turns it round.
    const Vec2 from = layout.PlaceOf(cell), way = layout.PlaceOf(next) - from;
    signs.push_back({.Cell = cell.x + cell.y * level.Width,
                     .Next = next.x + next.y * level.Width,
                     .Place = from + way / 2,
                     .SmallerDigit = way / (text == '>' ? way.Length() : -way.Length())});
  };
  for (int i = 0; i < level.CellCount(); ++i) {
    const GridPoint cell{i % level.Width, i / level.Width};
    // Each cell has four characters, of which the third is for its right neighbour and the fourth
    // for the one below. On a board 9 wide, cell 10 reads place 42 for its sign towards cell 11
    // and place 43 for that towards cell 19.
    add(cell, {cell.x + 1, cell.y}, std::size_t(i) * 4 + 2);
    add(cell, {cell.x, cell.y + 1}, std::size_t(i) * 4 + 3);
  }
  return signs;
}

}  // namespace

void MoreLessSigns::Show(const puzzle::LevelConfig& level) {
  // Any other kind of level empties the list, which clears the signs of the level before.
  const auto* moreLess = dynamic_cast<const puzzle::MoreLessLevelConfig*>(&level);
  _signs = moreLess ? SignsOf(*moreLess) : std::vector<MoreLessSign>();
  Redraw();
}

void MoreLessSigns::SetGrounds(const std::function<CellModifier(const MoreLessSign&)>& groundOf) {
  for (MoreLessSign& sign : _signs) sign.Ground = groundOf(sign);
  Redraw();
}

void MoreLessSigns::OnDraw(engine::Painter& painter) {
  // Lengths are those of a cell of 39 units: along the way from cell to cell, and across it.
  constexpr Vec2 Ground{8.4f, 13.2f};
  constexpr float GroundRadius = 4, Tip = 2.5f, Tail = -2.3f, Spread = 4.4f, Width = 1.9f;
  // Indexed by the value of CellModifier, so the order here has to follow that enum.
  static const std::array grounds{
      Paint::Named("Board_CellsColors_Default"), Paint::Named("Board_CellsColors_Selected"),
      Paint::Named("Board_CellsColors_NearSelected"),
      Paint::Named("Board_CellsColors_NumberSelected"), Paint::Named("Board_CellsColors_Error")};
  const engine::Color color = Paint::Named("Board_MoreLessColors_SignColor").Get();

  for (const MoreLessSign& sign : _signs) {
    const Vec2 along = sign.SmallerDigit, across{-along.Y, along.X};
    const Vec2 size = along.Y == 0 ? Ground : Vec2{Ground.Y, Ground.X};
    const Vec2 corner = sign.Place - size / 2;
    painter.RoundedRect({corner.X, corner.Y, size.X, size.Y}, GroundRadius,
                        grounds[std::size_t(sign.Ground)].Get());
    // For the direction (1, 0) these lie at (-2.3, 4.4), (2.5, 0) and (-2.3, -4.4) from the
    // middle, which makes a '>'.
    const std::array points{sign.Place + along * Tail + across * Spread, sign.Place + along * Tip,
                            sign.Place + along * Tail - across * Spread};
    painter.Path(points, Width, color, false, true);
  }
}

}  // namespace board
