/*
 * Draws a column chart and answers touches on it. BuildGraph takes new data and starts a tween
 * whose steps ask for redraws, and OnDraw blends the starting heights into the final ones by its
 * progress. When animated, the same days only change their heights, while other days fade in over
 * the old chart. Frame gives drawing and touches one common layout, so a finger finds the column
 * that is seen there. A second tween fades the touched value in and out, and a drag across the
 * chart is passed to a listener above it.
 */
#include "stats/screens/detail/stats_graphic_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"
#include "engine/ui/graphics/text_style.h"
#include "ui/localization/localized.h"

namespace stats {

using engine::Color;
using engine::Matrix;
using engine::Paint;
using engine::Rect;
using engine::TextLayout;
using engine::TextStyle;
using engine::Vec2;

namespace {

constexpr float GrowthDuration = 0.6f, TouchDuration = 0.08f;
constexpr float Above = 17, Below = 34;  // of the chart's lines, for texts
constexpr float ScaleGap = 10;           // between the columns and the numbers of the scale
constexpr float ColumnPart = 0.68f;      // of its place
constexpr float WidestPlace = 1 / 7.0f;  // of all: fewer columns are as wide as those of a week
// Twelve columns still get their numbers, thirteen do not.
constexpr std::size_t MostWithValues = 12;

// Changes a copy, so the named style keeps its own size.
TextStyle Style(const char* name, float size) {
  TextStyle style = engine::text_styles::Get(name);
  style.Size = size;
  return style;
}

// Compares the days alone, in number and order, and not the values. This decides whether heights
// can move from old to new.
bool HasSameColumns(const StatsChartData& a, const StatsChartData& b) {
  return std::ranges::equal(a.Rows, b.Rows, {}, &StatsChartRowData::Days, &StatsChartRowData::Days);
}

// Where things are, the same for drawing and for touches.
struct Frame {
  // The widest label of the scale takes its room from the columns. With 300 units, a label of 20
  // and the gap of 10, the columns get 270, and nine rows have a pitch of 30. The lower bounds of
  // 1 keep the pitch above zero, as Touch divides by it.
  Frame(const Rect& room, const StatsChartData& data) {
    float scale = 0;
    for (const auto& label : data.Labels)
      scale = std::max(scale, TextLayout::Measure(label, Style("Value", 13)).X);
    Right = room.Right();
    Columns = {room.X, room.Y + Below, std::max(room.Width - scale - ScaleGap, 1.0f),
               std::max(room.Height - Above - Below, 1.0f)};
    Pitch = Columns.Width / static_cast<float>(std::max<std::size_t>(data.Rows.size(), 1));
  }
  // With a pitch of 30, column 2 has its middle 75 to the right of the columns' left edge.
  float Middle(std::size_t column) const {
    return Columns.X + (static_cast<float>(column) + 0.5f) * Pitch;
  }
  Rect Columns;
  float Right, Pitch;
};

}  // namespace

// One chart, while it is drawn.
class StatsGraphicController::Drawing {
 public:
  // Keeps references to the data and the heights, so it must not outlive them; OnDraw makes one
  // for the old chart and one for the new, each for a single pass.
  Drawing(const StatsGraphicController& chart, engine::Painter& painter, const StatsChartData& data,
          const Heights& heights)
      : _chart(chart),
        _painter(painter),
        _data(data),
        _heights(heights),
        _frame(chart.Owner().LocalRect(), data),
        _isMirrored(chart.Owner().IsMirrored()),
        _isStacked(HasStacks(data)) {}

  // Needs three labels, from the top down: at full height, at half of it and at the floor.
  void DrawScale() const {
    const Rect& room = _frame.Columns;
    for (int i = 0; i < 3; ++i) {
      const std::string& label = _data.Labels[static_cast<std::size_t>(i)];
      const float y = room.Top() - room.Height * static_cast<float>(i) / 2;
      // The text goes first, as its width tells where the line has to end, 5 units before it. The
      // lowest label gets no line.
      const float width = Write(label, Style("Value", 13), {_frame.Right, y}, 1, "inkSoft");
      if (i < 2) DrawLine(y, _frame.Right - width - 5, i == 0);
    }
  }

  void DrawColumns() const {
    for (std::size_t i = 0; i < _data.Rows.size(); ++i) {
      DrawColumn(i);
      DrawStitch(i);
    }
    if (_data.Rows.size() <= MostWithValues) DrawValues();
  }

  void DrawVerticals() const {
    const float y = _frame.Columns.Y - 22;
    float x = _frame.Columns.X;
    const float size = SizeThatFits(_data.Verticals, &StatsVerticalParams::Text, "Caption", 13);
    for (const auto& block : _data.Verticals) {
      // A block spans Length columns, and x moves on even where it has no text, so the later
      // blocks stay above their columns' places. With a pitch of 10, a block after one of length
      // 12 starts at 120.
      const float width = _frame.Pitch * static_cast<float>(block.Length);
      if (block.IsCentered) {
        Write(block.Text, Style("Caption", size), {x + width / 2, y}, 0.5f, "inkSoft");
      } else if (!block.Text.empty()) {
        _painter.Fill({x + 1, y - 5.5f, 1, 11}, Named("line"));
        Write(block.Text, Style("Value", 13), {x + 6, y}, 0, "inkSoft");
      }
      x += width;
    }
  }

  void DrawTouch() const {
    // Must come before the cast, as _touched is -1 where there is no touch.
    if (!IsTouched()) return;
    const auto column = static_cast<std::size_t>(_chart._touched);
    const float end = _frame.Columns.Y + Height(column) * _frame.Columns.Height + 3;
    const float top = _frame.Columns.Top() - 18;
    _painter.PushOpacity(_chart._touch);
    // A column that nearly reaches the caption leaves no room for the line, so it is left out.
    if (top - end > 2)
      _painter.Line({_frame.Middle(column), end}, {_frame.Middle(column), top}, 1.5f, Named("hero"),
                    Named("hero"));
    const float x = CaptionMiddle();
    Write(Caption(), Style("BodyBold", 15.5f), {x, _frame.Columns.Top() + 8}, 0.5f, "ink");
    Write(Name(), Style("Caption", 12), {x, _frame.Columns.Top() - 9}, 0.5f, "inkSoft");
    _painter.PopOpacity();
  }

  void DrawEmpty() const {
    Write(ui::Localized("stats_stub_desc_period"), Style("Body", 14),
          {_frame.Columns.Center().X, _frame.Columns.Y + _frame.Columns.Height / 4}, 0.5f,
          "inkSoft", _frame.Columns.Width);
  }

 private:
  static Color Named(const std::string& name) { return Paint::Named(name).Get(); }

  bool IsTouched() const { return _chart.TouchedColumn() >= 0; }
  // Without a touch the last column is the marked one. Adding 1 to the column, rather than taking
  // 1 from the size, avoids an unsigned wrap with no rows.
  bool IsMarked(std::size_t column) const {
    return IsTouched() ? static_cast<int>(column) == _chart._touched
                       : column + 1 == _data.Rows.size();
  }
  // One row with two present values is enough. A value of zero counts as present, an empty one
  // does not.
  static bool HasStacks(const StatsChartData& data) {
    return std::ranges::any_of(data.Rows, [](const auto& row) {
      return std::ranges::count_if(row.Data, [](const auto& part) { return part.has_value(); }) > 1;
    });
  }
  // The heights are the ends of the parts, measured from the floor, so the largest is the whole
  // column and not their sum: 0.2 and 0.5 give 0.5. A column without parts has no largest one and
  // counts as 0.
  float Height(std::size_t column) const {
    return _heights[column].empty() ? 0 : std::ranges::max(_heights[column]);
  }

  std::string Caption() const {
    const auto& row = _data.Rows[static_cast<std::size_t>(_chart._touched)];
    return row.Unit.empty() ? row.Value : row.Value + " " + row.Unit;
  }
  std::string Name() const {
    return StatsChartAdapter::GetName(_data.Rows[static_cast<std::size_t>(_chart._touched)].Days);
  }
  float CaptionWidth() const {
    return std::max(TextLayout::Measure(Caption(), Style("BodyBold", 15.5f)).X,
                    TextLayout::Measure(Name(), Style("Caption", 12)).X);
  }
  // Keeps the caption within the columns' room: between 0 and 300, a caption 80 wide over a middle
  // of 285 moves to 260. The left bound is applied last, so it wins where the caption is wider
  // than the room.
  float CaptionMiddle() const {
    const float half = CaptionWidth() / 2;
    const Rect& room = _frame.Columns;
    return std::max(
        std::min(_frame.Middle(static_cast<std::size_t>(_chart._touched)), room.Right() - half),
        room.X + half);
  }

  // The upper one makes room for the value of the touched column.
  void DrawLine(float y, float end, bool isTop) const {
    const auto draw = [&](float from, float to) {
      if (to > from) _painter.Fill({from, y - 0.5f, to - from, 1}, Named("line"));
    };
    const float start = _frame.Columns.X;
    if (!isTop || !IsTouched()) return draw(start, end);
    // Leaves 5 units free on each side of the caption. For one 80 wide at 260 the gap runs from
    // 215 to 305, and a piece that would end before it starts is not drawn.
    const float half = CaptionWidth() / 2 + 5;
    draw(start, CaptionMiddle() - half);
    draw(CaptionMiddle() + half, end);
  }

  void DrawColumn(std::size_t column) const {
    // With 700 units for five columns the pitch is 140, but the place is held to 100, so a column
    // is 68 wide.
    const float width = std::min(_frame.Pitch, _frame.Columns.Width * WidestPlace) * ColumnPart;
    // Stacked parts keep their colours, as these tell the difficulties apart. There a touch dims
    // the other columns instead, down to an opacity of 0.62.
    const bool isMarked = IsMarked(column) && !_isStacked;
    const float opacity =
        _isStacked && IsTouched() && !IsMarked(column) ? 1 - 0.38f * _chart._touch : 1;
    float bottom = 0;
    for (std::size_t part = 0; part < _heights[column].size(); ++part) {
      const float end = _heights[column][part];
      // A part that adds no height is skipped and leaves no gap. With ends of 0.2, 0.2 and 0.5 in
      // a height of 200, the third part starts at 41.5, which is 40 and the gap, and ends at 100.
      if (end <= bottom) continue;
      const float gap = bottom == 0 ? 2 : 1.5f;
      const Rect rect{_frame.Middle(column) - width / 2,
                      _frame.Columns.Y + bottom * _frame.Columns.Height + gap, width,
                      std::max((end - bottom) * _frame.Columns.Height - gap, 1.0f)};
      bottom = end;
      const std::string& name = _chart._colors.at(part);
      const Color color = Named(isMarked ? "hero" : name);
      // The radius is never more than half of either side, so thin or low parts stay well formed.
      _painter.RoundedRect(rect, std::min({5.0f, width / 2, rect.Height / 2}),
                           color.WithAlpha(color.A * opacity));
      if (_isStacked && IsTouched() && IsMarked(column)) DrawPart(column, part, rect);
    }
  }

  void DrawPart(std::size_t column, std::size_t part, const Rect& rect) const {
    const auto& value = _data.Rows[column].Data[part];
    // Parts without a value, or too small to hold the digits, get no number.
    if (!value || rect.Height < 12 || rect.Width < 10) return;
    Write(ui::Localized(static_cast<int>(*value)), Style("Value", 11), rect.Center(), 0.5f,
          "onPatch");
  }

  void DrawStitch(std::size_t column) const {
    const StatsChartRowData& row = _data.Rows[column];
    // Depends on games and not on the value, so a column of zero height still shows that there
    // were games. The marked colour goes before the one for wins.
    if (!row.HasGames) return;
    const Color color = Named(IsMarked(column) ? "hero" : row.HasWins ? "accent" : "inkFaint");
    const float half = std::min(_frame.Pitch * ColumnPart * 0.86f, 13.0f) / 2 - 1;
    const float x = _frame.Middle(column), y = _frame.Columns.Y - 5.5f;
    _painter.Line({x - half, y}, {x + half, y}, 2, color, color, true);
  }

  void DrawValues() const {
    // One size for all the numbers, set by the widest, so that they look alike side by side.
    const float size = SizeThatFits(_data.Rows, &StatsChartRowData::Short, "Value", 13.5f);
    // The numbers fade out just as the touched column's caption fades in.
    _painter.PushOpacity(1 - _chart._touch);
    for (std::size_t i = 0; i < _data.Rows.size(); ++i)
      if (_data.Rows[i].HasData())
        Write(_data.Rows[i].Short, Style("Value", size),
              {_frame.Middle(i), _frame.Columns.Y + Height(i) * _frame.Columns.Height + 10}, 0.5f,
              IsMarked(i) ? "ink" : "inkSoft");
    _painter.PopOpacity();
  }

  // For texts that stand side by side, one for each column.
  template <class Item>
  float SizeThatFits(const std::vector<Item>& items, std::string Item::*text, const char* style,
                     float largest) const {
    // Starts at 1, so that empty texts do not lead to a division by zero. With a pitch of 33 and a
    // widest text of 40 at size 13, the size becomes 13 * 30 / 40 = 9.75.
    float widest = 1;
    for (const Item& item : items)
      widest = std::max(widest, TextLayout::Measure(item.*text, Style(style, largest)).X);
    return largest * std::min(1.0f, (_frame.Pitch - 3) / widest);
  }

  // So much of the text stands before the point: 0, a half, or all. Letters are never mirrored.
  float Write(const std::string& text, const TextStyle& style, Vec2 at, float before,
              const char* color, float room = 0) const {
    const TextLayout layout(
        text, style,
        {.Room = {room, 0},
         .Align = room > 0 ? engine::TextAlign::Center : engine::TextAlign::Left,
         .HasTags = false,
         .PixelsPerUnit = _painter.Density()});
    // A given room fixes the width and centres the text in it; otherwise the text is as wide as
    // its layout. The point lies at half the text's height.
    const float width = room > 0 ? room : layout.Size().X;
    const Vec2 corner{at.X - width * before, at.Y + layout.Size().Y / 2};
    // Flips a mirrored text about its own middle, which undoes the mirroring in place: with a
    // corner at 100 and a width of 40, 100 and 140 change places. An identity is pushed in the
    // other case, so that the pop always has its match.
    _painter.PushTransform(
        _isMirrored ? Matrix::Move({2 * corner.X + width, 0}) * Matrix::Scale({-1, 1}) : Matrix{});
    _painter.Text(layout, corner, Named(color));
    _painter.PopTransform();
    return width;
  }

  const StatsGraphicController& _chart;
  engine::Painter& _painter;
  const StatsChartData& _data;
  const Heights& _heights;
  Frame _frame;
  bool _isMirrored;
  bool _isStacked;  // several difficulties, each in its own colour
};

// Data -------------------------------------------------------------------------------------------

void StatsGraphicController::BuildGraph(StatsChartData data, std::vector<std::string> colors,
                                        bool isAnimated) {
  // Has to be read before the heights and data are replaced, so that a change in the middle of a
  // growth goes on from what is seen.
  Heights shown = Shown();
  const bool isSame = HasSameColumns(data, _data);
  // The old chart is kept only if it is to fade out. Empty rows here tell OnDraw that there is
  // nothing to fade.
  _previous = isAnimated && !isSame ? std::move(_data) : StatsChartData{};
  _previousHeights = isAnimated && !isSame ? shown : Heights{};
  _data = std::move(data);
  _colors = std::move(colors);
  _to.clear();
  for (const auto& row : _data.Rows) _to.push_back(_data.GetNormalized(row));
  _from = isSame && isAnimated ? std::move(shown) : Heights(_to.size());
  // Gives the start the same shape as the goal, which Shown relies on. Parts that are new start at
  // zero, so one part of 0.4 becomes 0.4, 0, 0 where there are now three.
  for (std::size_t i = 0; i < _to.size(); ++i) _from[i].resize(_to[i].size());
  // The touched index belongs to the old columns, so it is dropped at once and without a fade.
  _touched = -1;
  _touch = 0;
  _touchFade.Kill();
  // A growth still under way would go on writing the same progress as the new one.
  _growth.Kill();
  _growth = engine::Tween::Value(this, 0, 1, GrowthDuration,
                                 [this](float progress) {
                                   _progress = progress;
                                   Redraw();
                                 })
                .Ease(engine::Ease::InOutCubic)
                .Unscaled();
  _progress = 0;
  Redraw();
}

// Starts as a copy of the goal to have its shape. From 0.2 to 0.6, a progress of a half gives 0.4.
StatsGraphicController::Heights StatsGraphicController::Shown() const {
  Heights shown = _to;
  for (std::size_t i = 0; i < _to.size(); ++i)
    for (std::size_t part = 0; part < _to[i].size(); ++part)
      shown[i][part] = std::lerp(_from[i][part], _to[i][part], _progress);
  return shown;
}

void StatsGraphicController::OnDraw(engine::Painter& painter) {
  if (_data.Rows.empty()) return;
  const Heights heights = Shown();
  // Both charts are drawn during the change, with opacities that add up to 1. The new scale is
  // drawn at full strength throughout.
  if (!_previous.Rows.empty() && _progress < 1) {
    painter.PushOpacity(1 - _progress);
    const Drawing previous(*this, painter, _previous, _previousHeights);
    previous.DrawColumns();
    previous.DrawVerticals();
    painter.PopOpacity();
  }
  const Drawing drawing(*this, painter, _data, heights);
  drawing.DrawScale();
  // With no old chart only the heights move, so the columns are fully opaque from the start.
  painter.PushOpacity(_previous.Rows.empty() ? 1 : _progress);
  drawing.DrawColumns();
  drawing.DrawVerticals();
  painter.PopOpacity();
  if (!_data.HasData()) drawing.DrawEmpty();
  // Last, so that the touched value lies over everything else.
  drawing.DrawTouch();
}

// Touches ----------------------------------------------------------------------------------------

void StatsGraphicController::Touch(const engine::Pointer& pointer) {
  if (!_data.HasData()) return;
  const Frame frame(Owner().LocalRect(), _data);
  // The distance in columns from the left edge: 75 units at a pitch of 30 give 2.5, so column 2. A
  // finger left of the columns gets the first one, and one on the scale gets the last.
  const float place = (Owner().ToLocal(pointer.Position).X - frame.Columns.X) / frame.Pitch;
  _touched =
      std::clamp(static_cast<int>(std::floor(place)), 0, static_cast<int>(_data.Rows.size()) - 1);
  FadeTouch(1);
  Redraw();
}

// Leaves _touched as it is, since the caption still needs its column while it fades. TouchedColumn
// gives -1 once the fade has reached zero.
void StatsGraphicController::Release() { FadeTouch(0); }

void StatsGraphicController::FadeTouch(float to) {
  // The new fade starts from the present opacity, so a quick second touch does not make the value
  // jump.
  _touchFade.Kill();
  _touchFade = engine::Tween::Value(this, _touch, to, TouchDuration,
                                    [this](float seen) {
                                      _touch = seen;
                                      Redraw();
                                    })
                   .Ease(engine::Ease::Linear)
                   .Unscaled();
}

// Along the chart the finger goes from column to column; across it, the page scrolls.
void StatsGraphicController::OnBeginDrag(engine::Pointer& pointer) {
  // Decided once, at the start of the drag. Equal ways count as along the chart, and so does a
  // drag for which no listener is found above.
  const Vec2 way = pointer.Position - pointer.PressPosition;
  _scroller = std::abs(way.Y) > std::abs(way.X)
                  ? engine::FindListener<engine::DragListener>(Owner().Parent())
                  : nullptr;
  if (!_scroller) return Touch(pointer);
  // The press has already brought up a value, which has to go when the page scrolls instead.
  Release();
  // The drag began on the chart, so the listener is given its preparation and its start, in that
  // order, before OnDrag passes on the moves.
  _scroller->OnPrepareDrag(pointer);
  _scroller->OnBeginDrag(pointer);
}
void StatsGraphicController::OnDrag(engine::Pointer& pointer) {
  if (_scroller)
    _scroller->OnDrag(pointer);
  else
    Touch(pointer);
}
void StatsGraphicController::OnEndDrag(engine::Pointer& pointer) {
  if (_scroller) _scroller->OnEndDrag(pointer);
  _scroller = nullptr;
  Release();
}
void StatsGraphicController::OnDisable() {
  // Clears the touch at once rather than by a fade, and forgets the listener of a drag that may
  // not have ended.
  _touched = -1;
  _touch = 0;
  _scroller = nullptr;
}

}  // namespace stats
