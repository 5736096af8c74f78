/*
 * Keeps a cell's notes as two bit masks, one for what is seen and one for what is highlighted, and
 * draws them in a grid. Initialize sets the grid and clears both masks, so masks have to be set
 * after it. Draw then goes through the numbers and takes the text of each from a store that all
 * cells share.
 */
#include "board/edits_view.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "board/baseline_text.h"
#include "board/board_number_formatter.h"
#include "engine/draw/painter.h"
#include "engine/ui/graphics/text_style.h"

namespace board {
namespace {

// All cells write the same few digits.
const BaselineText& NoteText(int number, bool isHighlighted, float size) {
  // The key has all that shapes a text; colour is left to Draw. References stay valid while the
  // map grows.
  static std::map<std::tuple<int, bool, float>, BaselineText> texts;
  const auto [found, isNew] = texts.try_emplace({number, isHighlighted, size});
  if (isNew) {
    engine::TextStyle style = engine::text_styles::Get(isHighlighted ? "HighlightedNote" : "Note");
    style.Size = size;
    found->second = BaselineText(BoardNumberFormatter::ToString(number), style);
  }
  return found->second;
}

}  // namespace

int EditsView::ColumnsFor(int maxValue) {
  return static_cast<int>(std::ceil(std::sqrt(static_cast<float>(maxValue))));
}
int EditsView::RowsFor(int maxValue) {
  const int columns = ColumnsFor(maxValue);
  // Rounds up: 6 numbers in 3 columns give (6 + 2) / 3 = 2 rows. With maxValue 0 this would divide
  // by zero.
  return (maxValue + columns - 1) / columns;
}

void EditsView::Initialize(int maxValue, const CellEditConfig& config) {
  _maxValue = maxValue;
  _columns = ColumnsFor(maxValue);
  _rows = RowsFor(maxValue);
  _config = config;
  _visible = _highlighted = 0;
}

bool EditsView::SetVisible(int mask) { return std::exchange(_visible, mask) != mask; }

bool EditsView::SetHighlighted(int mask) {
  // The XOR leaves the bits that differ. Going from note 1 to note 2 gives 2 ^ 4 = 6, which
  // changes nothing seen if only note 3 is visible.
  const int changed = std::exchange(_highlighted, mask) ^ mask;
  return changed & _visible;
}

void EditsView::Draw(engine::Painter& painter, const engine::Rect& cell) const {
  const float density = painter.Density();
  // The steps below are divided by it.
  if (density <= 0) return;
  // Letters go to whole pixels. So do the distances: small notes would run into each other if each
  // were rounded by itself. The lowest row stays where it is, and leaves the rest to the others.
  constexpr float DigitHeight = 0.77f, DiscSize = 1.1f;  // of the font size; the height made crisp
  // The second term keeps rows at least a digit's height and a pixel apart. With the default sizes
  // and density 1 both terms are 8.
  const float rowStep = std::max(std::round(_config.LineSpacing * density),
                                 std::ceil(_config.FontSize * DigitHeight * density) + 1) /
                        density;
  const float columnStep = std::round(_config.CharSpacing * density) / density;
  const int lastRow = _rows - 1;
  const float lowest = cell.Top() - _config.TopPadding - float(lastRow) * _config.LineSpacing;

  for (int i = 0; i < _maxValue; ++i) {
    const int number = i + 1, bit = 1 << number;
    if (!(_visible & bit)) continue;
    const bool isHighlighted = _highlighted & bit;
    const BaselineText& text = NoteText(number, isHighlighted, _config.FontSize);
    // Counted from the cell's middle: 3 columns give -1, 0 and 1, while 4 run from -1.5 to 1.5.
    const float column = float(i % _columns) - float(_columns - 1) / 2;
    const engine::Vec2 place{cell.Center().X + column * columnStep - text.Width() / 2,
                             lowest + float(lastRow - i / _columns) * rowStep};
    if (isHighlighted && BackgroundColor.A > 0) {
      const float size = DiscSize * _config.FontSize;
      const engine::Vec2 middle =
          place + engine::Vec2{text.Width(), DigitHeight * _config.FontSize} / 2;
      // Drawn before the text, which would be covered otherwise.
      painter.Ellipse({middle.X - size / 2, middle.Y - size / 2, size, size}, BackgroundColor);
    }
    text.Draw(painter, place, isHighlighted ? HighlightColor : DefaultColor);
  }
}

}  // namespace board
