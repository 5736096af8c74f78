/*
 * Turns a text and its style into an arranged layout and draws it, in one colour or in bands. A
 * change only marks the layout stale; Arranged makes it anew when somebody asks. Drawing, link
 * lookup and the measured results share that one layout, while preferred sizes are measured apart
 * from it and kept in their own small cache. Arranged also settles whether the node is mirrored,
 * which SeenAlign, TopLeft and Upright read, so it has to run before them.
 */
#include "engine/ui/graphics/text.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"
#include "engine/ui/graphics/text_style.h"
#include "engine/ui/graphics/text_table.h"

namespace engine {

void Text::SetText(std::string_view value) {
  // Dropped even when the text stays the same: ShowKey ends at once on an empty key, so a later
  // change of the table cannot replace what was set here.
  key.clear();
  if (text != value) Change(text, std::string(value));
}

// Looks up a key that was filled in without SetKey.
void Text::OnCreate() { ShowKey(); }

void Text::ShowKey() {
  if (key.empty()) return;
  auto& changed = text_table::Changed();
  // Listens from the first key on. The event calls this same method, so without the check each
  // round would add another entry.
  if (!changed.Has<&Text::ShowKey>(this)) changed.Add<&Text::ShowKey>(this);
  // Without a finder the old text stays; SetFinder raises the event later and brings this line its
  // text.
  if (auto found = text_table::Find(key, values)) Change(text, *found);
}

void Text::SetStyle(std::string_view name) {
  // The same name still counts as a change when the table has moved on since the last arrangement.
  // That is how a text takes a style that was replaced under its name.
  if (style == name && _styleVersion == text_styles::Version()) return;
  style = name;
  Changed(Touches::Layout);
}

// Fills the text's own fields, which go over the named style, so they also stay over a style that
// is named later.
void Text::SetStyle(const TextStyle& value) {
  SetFont(value.Font);
  SetSize(value.Size);
  SetWeight(value.Weight);
  SetCharacterSpacing(value.CharacterSpacing);
  SetLineSpacing(value.LineSpacing);
  Change(italic, value.IsItalic);
}

void Text::SetAutoSize(float smallest, float largest) {
  Change(minSize, smallest);
  Change(maxSize, largest);
}

void Text::Changed(Touches touches) {
  _isStale = true;
  Redraw();
  // Known sizes survive a change of drawing alone: going from Left to Center asks for a redraw but
  // no new layout.
  if (touches == Touches::Drawing) return;
  // Fresh entries have the width -1, which is neither 0 nor a positive width, so the next such
  // question measures again.
  _preferred = {};
  Relayout();
}

TextStyle Text::GetStyle() const {
  TextStyle result = text_styles::Get(style);
  if (!font.empty()) result.Font = font;
  result.Size = size.value_or(result.Size);
  result.Weight = weight.value_or(result.Weight);
  result.CharacterSpacing = characterSpacing.value_or(result.CharacterSpacing);
  result.LineSpacing = lineSpacing.value_or(result.LineSpacing);
  // Italic can only be added: an italic named style stays so while the own flag is off.
  result.IsItalic |= italic;
  return result;
}

Rect Text::Room() const { return Owner().LocalRect().Shrunk(margins); }

// The letters' places are made for whole pixels, so another density needs them anew; all else that
// is known of a text does not depend on it.
const TextLayout& Text::Arranged(float density) const {
  const Vec2 room = Room().Size();
  // Density 0 comes from callers that only measure, and takes whatever the layout was made for.
  // Otherwise a thousandth is let pass: 2.001 against 2 is off by 0.0005 and keeps the layout, 3
  // does not.
  const bool isSharp = density <= 0 || std::abs(density / _density - 1) < 0.001f;
  const bool isMirrored = Owner().IsMirrored();
  // A newer style table alone does not renew the layout; SetStyle looks for that.
  if (!_isStale && room == _room && isMirrored == _isMirrored && isSharp) return _layout;
  _isStale = false;
  _room = room;
  // Has to be set before the layout is made, because SeenAlign reads it below.
  _isMirrored = isMirrored;
  if (density > 0) _density = density;
  _styleVersion = text_styles::Version();
  _layout = TextLayout(text, GetStyle(),
                       {.Room = {std::max(room.X, 0.0f), std::max(room.Y, 0.0f)},
                        .Wraps = wrap,
                        .HasEvenLines = evenLines,
                        .Align = SeenAlign(),
                        .Anchor = anchor,
                        .Overflow = overflow,
                        .MinSize = minSize,
                        .MaxSize = maxSize,
                        .IsRightToLeft = rightToLeft,
                        .IsInVisualOrder = visualOrder,
                        .HasTags = tags,
                        .PixelsPerUnit = _density});
  return _layout;
}

// Languages that are written from right to left have whole windows mirrored, but no letters.
TextAlign Text::SeenAlign() const {
  if (_isMirrored && align == TextAlign::Left) return TextAlign::Right;
  if (_isMirrored && align == TextAlign::Right) return TextAlign::Left;
  return align;
}

// Turns the room around once more where it is mirrored.
Matrix Text::Upright() const {
  if (!_isMirrored) return {};
  // Maps x to 2c - x around the room's centre c. In a room from -90 to 100, c is 5, and the two
  // edges change places.
  return Matrix::Move({2 * Room().Center().X, 0}) * Matrix::Scale({-1, 1});
}

// Where the layout's corner is; along an axis without room it is aligned to a point.
Vec2 Text::TopLeft(const TextLayout& layout) const {
  const Rect room = Room();
  const TextAlign seen = SeenAlign();
  Vec2 corner{room.X, room.Top()};
  if (room.Width <= 0 && seen == TextAlign::Center) corner.X -= layout.Size().X / 2;
  if (room.Width <= 0 && seen == TextAlign::Right) corner.X -= layout.Size().X;
  // Y runs upwards: a text 20 high in the middle has its top 10 above the point.
  if (room.Height <= 0 && anchor == TextAnchor::Middle) corner.Y += layout.Size().Y / 2;
  if (room.Height <= 0 && anchor == TextAnchor::Bottom) corner.Y += layout.Size().Y;
  return corner;
}

std::optional<std::string> Text::LinkAt(Vec2 worldPoint) const {
  const TextLayout& layout = Arranged();
  // Upright is its own inverse, so the matrix that turns the letters for drawing also brings a
  // point back to them.
  return layout.LinkAt(Upright() * Owner().ToLocal(worldPoint) - TopLeft(layout));
}

Vec2 Text::PreferredSize(float width) const {
  // One place for the single line and one for a given width, so WidthWish and HeightWish do not
  // push out each other's result.
  Preferred& known = _preferred[width > 0];
  if (known.Width != width) known = {width, PreferredSizeOf(text, width)};
  return known.Size;
}

Vec2 Text::PreferredSizeOf(std::string_view other, float width) const {
  TextStyle wanted = GetStyle();
  // With automatic size the wish is for the largest; shrinking is left to the arrangement, which
  // knows the room.
  if (maxSize > 0) wanted.Size = maxSize;
  // A width of 60 with margins of 4 and 6 leaves 50. It stays at 1 or more, since 0 stands for no
  // wrapping.
  const float room = wrap && width > 0 ? std::max(width - margins.Width(), 1.0f) : 0;
  return TextLayout::Measure(other, wanted, room, tags) + Vec2{margins.Width(), margins.Height()};
}

Component::Wish Text::WidthWish() { return {.Preferred = PreferredSize().X}; }

// Reads the node's present width, so the width has to be settled before the height.
Component::Wish Text::HeightWish() { return {.Preferred = PreferredSize(Owner().Size().X).Y}; }

void Text::OnDraw(Painter& painter) {
  const Color tint = CurrentColor();
  if (tint.A <= 0 || text.empty()) return;
  const TextLayout& layout = Arranged(painter.Density());
  painter.PushTransform(Upright());
  if (gradient) DrawGradient(painter, layout, tint);
  else painter.Text(layout, TopLeft(layout), tint);
  painter.PopTransform();
}

// Letters come in one colour, so each narrow band of the text is drawn in its own.
void Text::DrawGradient(Painter& painter, const TextLayout& layout, const Color& tint) const {
  constexpr float PixelsPerBand = 2, FewestBands = 2, MostBands = 48;
  const Gradient colors = gradient.Get(tint);
  const Vec2 corner = TopLeft(layout);
  const float height = layout.Size().Y;
  const float bottom = corner.Y - layout.Top() - height;
  // A text 20 high at density 2 has 40 pixels and gets 20 bands; one 200 high would get 200 and is
  // held at 48.
  const float count =
      std::floor(std::clamp(height * _density / PixelsPerBand, FewestBands, MostBands));
  for (float band = 0; band < count; ++band) {
    // The outer ones also take accents and tails that reach beyond their line.
    const float from = band == 0 ? -height : height * band / count;
    // With height 20 and 20 bands, the first reaches from -20 to 1 and the last from 19 to 40.
    const float to = band == count - 1 ? height * 2 : height * (band + 1) / count;
    constexpr float Wide = 100000;
    painter.PushClip({-Wide, bottom + from, 2 * Wide, to - from});
    painter.Text(layout, corner, ColorWithin(colors, (band + 0.5f) / count));
    painter.PopClip();
  }
}

}  // namespace engine
