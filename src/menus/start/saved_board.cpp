/*
 * Turns a saved level into a small picture of its board. Show takes the digits, the lines and the
 * selected cell out of the level, all measured in cells, and asks for a redraw. OnDraw then only
 * scales them to the present size of the node, so a change of size needs no second Show.
 */
#include "menus/start/saved_board.h"

#include "board/board_number_formatter.h"
#include "engine/draw/painter.h"
#include "engine/draw/palette.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/text_style.h"
#include "puzzle/save/level_progress.h"

namespace menus {

using engine::Paint;
using engine::Rect;
using engine::Vec2;
using puzzle::GridPoint;

void SavedBoard::Show(const puzzle::LevelProgress& level) {
  const puzzle::LevelConfig& config = *level.Level;
  const puzzle::LevelData& data = *level.Data;
  const board::BoardLayout layout({config.Width, config.Height}, {1, 1});
  _size = {float(config.Width), float(config.Height)};
  _numbers.clear();
  // Cells are stored row by row: with a width of 9, cell 11 is at x 2, y 1.
  for (int i = 0; i < config.CellCount(); ++i) {
    const bool isGiven = config.CellsVisibilityData[i] != 0;
    // Those that a hint has placed are larger by MaxNumber.
    int number = isGiven ? config.CellsData[i] : data.Cells[i];
    // With a MaxNumber of 9, a stored 14 is a 5. What is 0 is an empty cell and gets no entry.
    if (number > config.MaxNumber) number -= config.MaxNumber;
    if (number == 0) continue;
    _numbers.push_back({layout.PlaceOf({i % config.Width, i / config.Width}),
                        {board::BoardNumberFormatter::ToString(number),
                         engine::text_styles::Get(isGiven ? "GivenDigit" : "EnteredDigit")},
                        isGiven});
  }

  // Null for a level without such boxes; isBold is then false for each pair, and all lines are
  // thin.
  const auto* boxes = dynamic_cast<const puzzle::ClassicLikeLevelConfig*>(&config);
  // Whole division gives the box of a cell: with boxes 3 wide, x 2 is in box 0 and x 3 in box 1,
  // so the line between them is bold.
  const auto isBold = [boxes](GridPoint cell, GridPoint neighbour) {
    return boxes && (cell.x / boxes->NonetWidth != neighbour.x / boxes->NonetWidth ||
                     cell.y / boxes->NonetHeight != neighbour.y / boxes->NonetHeight);
  };
  _thin = layout.Lines([&](GridPoint cell, GridPoint next) { return !isBold(cell, next); });
  _bold = layout.Lines(isBold);
  const GridPoint selected = data.SelectedCellPosition;
  // Cleared first, so that the selection of a level shown earlier does not stay when this one has
  // none (a negative x).
  _selected.reset();
  if (selected.x >= 0) _selected = layout.PlaceOf(selected);
  Redraw();
}

void SavedBoard::OnDraw(engine::Painter& painter) {
  constexpr float Radius = 5, DigitSize = 0.65f, CapHeight = 0.73f;
  const Rect area = Owner().LocalRect();
  const Vec2 cell{area.Width / _size.X, area.Height / _size.Y};
  // Places are counted in cells from the middle of the board: at 20 units a cell, 4 cells to the
  // side are 80 units from the centre.
  const auto place = [&](Vec2 onBoard) { return area.Center() + onBoard * cell; };
  painter.PushRoundedClip(area, Radius);
  painter.Fill(area, Paint::Named("cell").Get());
  if (_selected) {
    // The stored place is the middle of the cell, and the rectangle starts half a cell before it.
    const Vec2 corner = place(*_selected - Vec2{0.5f, 0.5f});
    painter.Fill({corner.X, corner.Y, cell.X, cell.Y}, Paint::Named("select").Get());
  }
  const auto draw = [&](const std::vector<board::BoardLine>& lines, const char* color) {
    const float width = 1 / painter.Density();
    for (const board::BoardLine& line : lines)
      painter.Line(place(line.From), place(line.To), width, Paint::Named(color).Get(),
                   Paint::Named(color).Get());
  };
  draw(_thin, "line");
  // After the thin ones, so that the bold lines lie on top where they cross.
  draw(_bold, "bold");
  painter.PopClip();

  const float digit = engine::text_styles::Get("GivenDigit").Size;
  // One factor for given and entered digits: a cell 20 high and a style size of 26 give 20 * 0.65
  // / 26 = 0.5.
  const float scale = cell.Y * DigitSize / digit;
  for (const Number& number : _numbers) {
    // The text is measured before scaling, so half its width and half the height of its capitals
    // are scaled too, which puts its middle on that of the cell.
    const Vec2 start =
        place(number.Place) - Vec2{number.Text.Width(), digit * CapHeight} * (scale / 2);
    painter.PushTransform(engine::Matrix::Move(start) * engine::Matrix::Scale({scale, scale}));
    number.Text.Draw(painter, {}, Paint::Named(number.IsGiven ? "given" : "entered").Get());
    painter.PopTransform();
  }
}

}  // namespace menus
