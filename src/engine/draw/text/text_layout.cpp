/*
 * Turns a text into placed glyphs, link areas and grounds. TextLetters reads the text, TextLines
 * breaks it into lines, and then each line is put in visual order and walked from left to right
 * with a running x. Measuring stops after the lines. Lines count downwards from the top of the
 * text, while finished places have y growing upwards, hence the minus signs before baselines and
 * bottoms. One builder per thread keeps its buffers from text to text.
 */
#include "engine/draw/text/text_layout.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/draw/text/text_letters.h"
#include "engine/draw/text/text_lines.h"

namespace engine {

// Gives every letter its place. Kept between texts, so that most need no new memory but their own.
class TextBuilder {
 public:
  void Build(TextLayout& layout, std::string_view text, const TextStyle& style,
             const TextOptions& options) {
    // Both pointers serve the placing below and are good only during this call. The letters must
    // be read before the lines are made, as the lines are measured from them.
    _options = &options;
    _layout = &layout;
    _letters.Read(text, style, options);
    _lines.Make(_letters, style, options);

    layout._size = {_lines.Width(), _lines.Height()};
    layout._fontSize = _lines.FontSize();
    layout._lines.reserve(_lines.All().size());
    layout._glyphs.reserve(_letters.All.size());
    const float top = layout._top = TopOfText();
    for (const TextLines::Line& line : _lines.All()) {
      // These measures stay relative to the text's own top; glyphs, links and grounds have the
      // anchor's offset added already.
      layout._lines.push_back({line.First, line.End - line.First, line.Width,
                               line.Bottom - line.Top, line.Top, line.Baseline});
      PlaceLine(line, top);
    }
  }

  // As wide as it is on one line, or wrapped at a width, without placing anything.
  Vec2 Measure(std::string_view text, const TextStyle& style, const TextOptions& options) {
    _letters.Read(text, style, options);
    _lines.Make(_letters, style, options);
    return {_lines.Width(), _lines.Height()};
  }

 private:
  // From the top of the room, downwards.
  float TopOfText() const {
    // A room of 0 or less means none, and the text starts at 0. In a room of 100 a text 40 high
    // starts at 20 for the middle and 60 for the bottom; one higher than its room gets a negative
    // top and sticks out.
    const float room = _options->Room.Y;
    const float rest = room > 0 ? room - _lines.Height() : 0;
    switch (_options->Anchor) {
      case TextAnchor::Middle:
        return rest / 2;
      case TextAnchor::Bottom:
        return rest;
      case TextAnchor::Baseline:
        // Puts the first baseline on the room's lower edge: room 100 and baseline 16 give 84.
        // Without a room the baseline itself lies at 0.
        return std::max(room, 0.0f) - (_lines.All().empty() ? 0 : _lines.All().front().Baseline);
      default:
        return 0;
    }
  }

  // The letters of a line as they are seen, from left to right.
  void Order(const TextLines::Line& line) {
    // Starts in the order of the text, the ellipsis last. With no levels that is already the order
    // seen.
    _order.resize(line.End - line.First);
    std::iota(_order.begin(), _order.end(), line.First);
    if (line.Ellipsis >= 0) _order.push_back(line.Ellipsis);
    if (_letters.Levels.empty() || _order.empty()) return;

    const auto levels = std::span(_letters.Levels).subspan(line.First, line.End - line.First);
    _lineLevels.assign(levels.begin(), levels.end());
    // The lowest level makes the ellipsis part of the outermost direction: behind levels 1 1 2 2
    // it gets 1 and so stands at the far left, where that line ends.
    if (line.Ellipsis >= 0)
      _lineLevels.push_back(levels.empty() ? 0 : *std::ranges::min_element(levels));
    // A copy, because _order is overwritten while it is looked up. Letters 5 6 7, all of level 1,
    // come back as 2 1 0 and become 7 6 5.
    const std::vector<int> logical = _order;
    std::ranges::transform(FromLeftToRight(_lineLevels), _order.begin(),
                           [&](int index) { return logical[index]; });
  }

  void PlaceLine(const TextLines::Line& line, float top) {
    Order(line);
    const float rest = _options->Room.X > 0 ? _options->Room.X - line.Width : 0;
    // The first letter in the text's order decides, not the leftmost one.
    const bool isReversed =
        line.End > line.First && !_letters.Levels.empty() && _letters.Levels[line.First] % 2 != 0;
    float x = 0, stretch = 0;
    switch (_options->Align) {
      case TextAlign::Center:
        x = rest / 2;
        break;
      case TextAlign::Right:
        x = rest;
        break;
      case TextAlign::Justified:
        // A line that is not wrapped keeps its natural width; if it runs from right to left, it is
        // moved to the right edge instead.
        if (line.IsWrapped) stretch = StretchOf(line, rest);
        if (stretch == 0 && isReversed) x = rest;
        break;
      default:
        break;
    }
    const TextLetter* before = nullptr;
    for (const int index : _order) {
      const TextLetter& letter = _letters.All[index];
      // Neighbours are taken as they are seen, which in reversed text is not the order they were
      // typed in.
      x += _letters.SidesBetween(before, &letter) + _lines.GapBefore(letter);
      const float width = _lines.WidthOf(letter);
      // The ellipsis stands for no letter of the line, so it is filed under the index just behind
      // the last one.
      PlaceLetter(letter, index == line.Ellipsis ? line.End : index, x, width, top + line.Baseline);
      if (!_letters.Formats[letter.Format].Link.empty()) AddToLink(letter, x, width, line, top);
      if (_letters.Formats[letter.Format].Ground)
        AddToGround(letter, _letters.ShareGround(before, &letter), x, width, top + line.Baseline);
      before = &letter;
      // Skips the line's last letter just as StretchOf does; if the two differed, the line would
      // miss the edge.
      x += width + (letter.CanBreakAfter && index != line.End - 1 ? stretch : 0);
    }
  }

  // What a justified line adds wherever it could break.
  float StretchOf(const TextLines::Line& line, float rest) const {
    // A rest of 12 over 3 places gives 4 each. An overfull line or one without places gives 0,
    // which PlaceLine treats as not stretched.
    int places = 0;
    for (int i = line.First; i < line.End - 1; ++i) places += _letters.All[i].CanBreakAfter;
    return places > 0 ? std::max(rest, 0.0f) / static_cast<float>(places) : 0;
  }

  void PlaceLetter(const TextLetter& letter, int character, float x, float width, float baseline) {
    // Blanks leave no glyph, yet PlaceLine still moves on by their width and carries links and
    // grounds across them.
    if (letter.IsBlank || letter.IsHidden) return;
    const TextLetters::Format& format = _letters.Formats[letter.Format];
    const float size = _lines.SizeOf(letter);
    const float advance = letter.Advance * size;
    // In letters of a fixed width each stands in the middle of its room.
    if (format.FixedWidth) x += (width - _lines.SpacingAfter(letter) - advance) / 2;
    // Only the glyph's own place is rounded. The running x in PlaceLine stays exact, so rounding
    // errors do not add up along the line.
    const Vec2 place{Whole(x), Whole(format.Rise.At(size) - baseline)};
    _layout->_glyphs.push_back(
        {letter.Font, letter.Glyph, size, place, advance, character, format.Own, format.Alpha});
  }

  float Whole(float length) const {
    // With 2 pixels per unit, 3.3 becomes 6.6, then 7, then 3.5.
    return std::round(length * _options->PixelsPerUnit) / _options->PixelsPerUnit;
  }

  void AddToLink(const TextLetter& letter, float x, float width, const TextLines::Line& line,
                 float top) {
    const std::string_view id = _letters.Formats[letter.Format].Link;
    // Y is the lower edge: a line from 10 to 30 below a top of 0 gives -30 and a height of 20.
    // Every letter of a line gets the same Y, so the exact comparison below holds.
    const Rect area{x, -(top + line.Bottom), width, line.Bottom - line.Top};
    auto& links = _layout->_links;
    // Neighbours in the same line make one area.
    if (!links.empty() && links.back().Id == id && links.back().Area.Y == area.Y &&
        std::abs(links.back().Area.Right() - area.X) < 1)
      links.back().Area.Width = area.Right() - links.back().Area.X;
    else
      links.push_back({std::string(id), area});
  }

  // As high as its letters are, whatever else stands in their line.
  void AddToGround(const TextLetter& letter, bool goesOn, float x, float width, float baseline) {
    const TextLetters::Format& format = _letters.Formats[letter.Format];
    const TextGround& ground = *format.Ground;
    const float size = _lines.SizeOf(letter), foot = format.Rise.At(size) - baseline;
    // At size 20 with ascent 1.0 and descent 0.3, a baseline at 16 gives an area from -22 to 4.
    const Rect area = Rect::Between({x - ground.Side, foot - format.Heights.Descent * size},
                                    {x + width + ground.Side, foot + format.Heights.Ascent * size});
    if (!goesOn) return void(_layout->_grounds.push_back({area, ground.Color, ground.Radius}));
    // Going on needs a ground begun by an earlier letter. It keeps its left edge, takes the new
    // right one and grows to the highest and lowest letter.
    Rect& begun = _layout->_grounds.back().Area;
    begun = Rect::Between({begun.X, std::min(begun.Y, area.Y)},
                          {area.Right(), std::max(begun.Top(), area.Top())});
  }

  TextLetters _letters;
  TextLines _lines;
  std::vector<int> _order;
  DirectionLevels _lineLevels;
  const TextOptions* _options = nullptr;
  TextLayout* _layout = nullptr;
};

static TextBuilder& Builder() {
  // No lock is needed, since threads never share a builder; its buffers live until the thread
  // ends.
  static thread_local TextBuilder builder;
  return builder;
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, const TextOptions& options) {
  Builder().Build(*this, text, style, options);
}

std::optional<std::string> TextLayout::LinkAt(Vec2 point) const {
  // The point is in the layout's own coordinates, y upwards. Where areas overlap, the one added
  // first wins.
  const auto link =
      std::ranges::find_if(_links, [&](const Link& each) { return each.Area.Contains(point); });
  return link == _links.end() ? std::nullopt : std::optional(link->Id);
}

Vec2 TextLayout::Measure(std::string_view text, const TextStyle& style, float width, bool hasTags) {
  TextOptions options;
  options.Room.X = width;
  options.HasTags = hasTags;
  return Builder().Measure(text, style, options);
}

}  // namespace engine
