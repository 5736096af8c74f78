#include "board/edits_view.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "board/baseline_text.h"
#include "board/board_number_formatter.h"
#include "engine/draw/painter.h"
#include "engine/draw/palette.h"
#include "engine/ui/graphics/text_style.h"

namespace board {

using engine::Clear;
using engine::Paint;
using engine::Rect;
using engine::Vec2;

namespace {

Rect Around(Vec2 middle, float size) {
  return {middle.X - size / 2, middle.Y - size / 2, size, size};
}

// All cells write the same few digits.
const BaselineText& NoteText(int number, bool isHighlighted, float size) {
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
  const int changed = std::exchange(_highlighted, mask) ^ mask;
  return changed & _visible;
}

constexpr float DigitHeight = 0.77f;  // of the font size; made crisp

void EditsView::Draw(engine::Painter& painter, const engine::Rect& cell) const {
  const float density = painter.Density();
  if (density <= 0) return;
  // Letters go to whole pixels. So do the distances: small notes would run into each other if each
  // were rounded by itself. The lowest row stays where it is, and leaves the rest to the others.
  const float rowStep = std::max(std::round(_config.LineSpacing * density),
                                 std::ceil(_config.FontSize * DigitHeight * density) + 1) /
                        density;
  const float columnStep = std::round(_config.CharSpacing * density) / density;
  const int lastRow = _rows - 1;
  const float lowest = cell.Top() - _config.TopPadding - float(lastRow) * _config.LineSpacing;

  for (int i = 0; i < _maxValue; ++i) {
    const int number = i + 1, bit = 1 << number;
    const float column = float(i % _columns) - float(_columns - 1) / 2;
    const Vec2 place{cell.Center().X + column * columnStep,
                     lowest + float(lastRow - i / _columns) * rowStep};
    const bool isComing = Marks.Coming & bit && ComingAlpha < 1;
    if (_visible & bit && (isComing || !(Marks.All() & bit))) DrawNote(painter, number, place);
    if (Marks.All() & bit) DrawMarked(painter, number, place);
  }
}

void EditsView::DrawNote(engine::Painter& painter, int number, Vec2 place) const {
  constexpr float DiscSize = 1.1f;  // of the font size
  const bool isHighlighted = _highlighted & 1 << number;
  if (isHighlighted && BackgroundColor.A > 0)
    painter.Ellipse(Around(MiddleOf(place), DiscSize * _config.FontSize), BackgroundColor);
  Write(painter, number, isHighlighted, place, isHighlighted ? HighlightColor : DefaultColor);
}

void EditsView::DrawMarked(engine::Painter& painter, int number, Vec2 place) const {
  constexpr float PatchSize = 0.976f;  // of the way to the next one
  constexpr float PatchRadius = 3, StitchWidth = 1.15f, StitchInset = 1.4f;
  static const struct {
    int EditMarks::*Notes;
    Paint Patch, Digit, Stitch;
  } Looks[] = {
      {&EditMarks::Bold, Clear, Paint::Named("given"), Clear},
      {&EditMarks::Reasons, Paint::Named("accent"), Paint::Named("onAccent"), Clear},
      {&EditMarks::Added, Paint::Named("same"), Paint::Named("noteHot"), Clear},
      {&EditMarks::Removed, Paint::Named("errorCell"), Paint::Named("note"), Paint::Named("wrong")},
  };
  const int bit = 1 << number;
  const auto& look =
      *std::ranges::find_if(Looks, [&](const auto& each) { return Marks.*each.Notes & bit; });
  painter.PushOpacity(Marks.Removed & bit ? RemovedAlpha : Marks.Coming & bit ? ComingAlpha : 1);
  const Rect patch = Around(MiddleOf(place), PatchSize * _config.CharSpacing);
  if (look.Patch != Clear) painter.RoundedRect(patch, PatchRadius, look.Patch.Get());
  Write(painter, number, true, place, look.Digit.Get());
  if (look.Stitch != Clear) {
    const Rect inner = patch.Shrunk({StitchInset, StitchInset, StitchInset, StitchInset});
    const engine::Color stitch = look.Stitch.Get();
    painter.Line(inner.Min(), inner.Max(), StitchWidth, stitch, stitch, true);
  }
  painter.PopOpacity();
}

void EditsView::Write(engine::Painter& painter, int number, bool isBold, Vec2 place,
                      const engine::Color& color) const {
  const BaselineText& text = NoteText(number, isBold, _config.FontSize);
  text.Draw(painter, place - Vec2{text.Width() / 2, 0}, color);
}

Vec2 EditsView::MiddleOf(Vec2 place) const {
  return place + Vec2{0, DigitHeight * _config.FontSize / 2};
}

}  // namespace board
