#include "engine/draw/text/text_lines.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

// Sums of many widths are never exact: a text fits into its own measure.
static constexpr float Tolerance = 0.01f;
static constexpr float SmallestSize = 0.1f, LargestSize = 2000;

void TextLines::Make(TextLetters& letters, const TextStyle& style, const TextOptions& options) {
  _letters = &letters;
  _style = &style;
  _options = &options;
  _longest = options.Room.X;
  if (options.MaxSize > 0)
    ChooseSize();
  else
    Arrange(style.Size);
  if (options.HasEvenLines) MakeEven();
  if (options.Overflow != TextOverflow::Overflow) CutOff();
  _width = 0;
  for (const Line& line : _lines) _width = std::max(_width, line.Width);
}

// The largest size that fits, in steps of half a unit: what fits large also fits small.
void TextLines::ChooseSize() {
  constexpr float Step = 0.5f;
  const float largest = std::min(_options->MaxSize, LargestSize);
  const float smallest = std::min(std::max(_options->MinSize, 1.0f), largest);
  const auto sizeAt = [&](int step) { return std::max(largest - step * Step, smallest); };
  _fontSize = 0;  // nothing is arranged yet
  int low = 0, high = static_cast<int>(std::ceil((largest - smallest) / Step));
  while (low < high) {
    const int middle = (low + high) / 2;
    if (Fits(sizeAt(middle)))
      high = middle;
    else
      low = middle + 1;
  }
  if (_fontSize != sizeAt(low)) Arrange(sizeAt(low));
}

bool TextLines::Fits(float fontSize) {
  Arrange(fontSize);
  if (_isWordBroken) return false;
  const Vec2 room = _options->Room;
  if (room.Y > 0 && Height() > room.Y + Tolerance) return false;
  return room.X <= 0 || std::ranges::all_of(_lines, [&](const Line& line) {
           return line.Width <= room.X + Tolerance;
         });
}

// Lines break as early as they can without one more of them.
void TextLines::MakeEven() {
  if (_lines.size() < 2 || _isWordBroken) return;
  constexpr float Precision = 1;
  const std::size_t count = _lines.size();
  float tooShort = _longest / 2, enough = _longest;
  while (enough - tooShort > Precision) {
    _longest = (tooShort + enough) / 2;
    Arrange(_fontSize);
    (_lines.size() > count || _isWordBroken ? tooShort : enough) = _longest;
  }
  _longest = enough;
  Arrange(_fontSize);
}

void TextLines::Arrange(float fontSize) {
  SetSizes(fontSize);
  Break();
  Stack();
}

void TextLines::SetSizes(float fontSize) {
  _fontSize = fontSize;
  _sizes.clear();
  for (const auto& format : _letters->Formats) {
    const float size = std::clamp(format.Size.At(fontSize), SmallestSize, LargestSize);
    _sizes.push_back({size, format.Spacing.At(size) + _style->CharacterSpacing / 100 * size,
                      format.FixedWidth ? format.FixedWidth->At(size) : -1});
  }
}

float TextLines::WidthOf(const TextLetter& letter) const {
  if (letter.IsHidden) return 0;
  const FormatSizes& sizes = _sizes[letter.Format];
  if (sizes.FixedWidth >= 0) return sizes.FixedWidth + sizes.Spacing;
  return letter.Advance * sizes.Letter + SpacingAfter(letter);
}

float TextLines::SpacingAfter(const TextLetter& letter) const {
  // Accents stand over the letter before them.
  const bool isAccent = letter.Advance == 0 && _sizes[letter.Format].FixedWidth < 0;
  return letter.IsHidden || isAccent ? 0 : _sizes[letter.Format].Spacing;
}

void TextLines::Break() {
  const std::vector<TextLetter>& letters = _letters->All;
  const int count = static_cast<int>(letters.size());
  const bool wraps = _options->Wraps && _longest > 0;
  _lines.clear();
  _isWordBroken = false;

  int first = 0;
  int lastChance = -1;  // where the next line could begin
  float width = 0;
  for (int i = 0; i < count; ++i) {
    const TextLetter& letter = letters[i];
    if (letter.Code == '\n') {
      AddLine(first, i + 1, false);
      first = i + 1;
      lastChance = -1;
      width = 0;
      continue;
    }
    const float next = width +
                       _letters->SidesBetween(i > first ? &letters[i - 1] : nullptr, &letter) +
                       GapBefore(letter) + WidthOf(letter);
    const float end = next - SpacingAfter(letter) + _letters->SidesBetween(&letter, nullptr);
    const bool isTooWide = end > _longest + Tolerance;
    if (wraps && isTooWide && !letter.IsBlank && !letter.IsHidden && i > first) {
      // The word goes to the next line, or if it is alone on this one, just its rest.
      if (lastChance < 0) _isWordBroken = true;
      const int start = lastChance < 0 ? i : lastChance;
      AddLine(first, start, true);
      first = start;
      lastChance = -1;
      width = 0;
      i = start - 1;
      continue;
    }
    width = next;
    if (letter.CanBreakAfter) lastChance = i + 1;
  }
  // A break at the end opens one more line; an empty text has none.
  if (count > 0) AddLine(first, count, false);
}

void TextLines::AddLine(int first, int next, bool isWrapped) {
  const std::vector<TextLetter>& letters = _letters->All;
  Line line;
  line.First = first;
  line.Next = next;
  line.IsWrapped = isWrapped;
  line.End = next;
  while (line.End > first && (letters[line.End - 1].IsBlank || letters[line.End - 1].Code == '\n'))
    --line.End;
  Measure(line);
  _lines.push_back(line);
}

void TextLines::Measure(Line& line) const {
  const std::vector<TextLetter>& letters = _letters->All;
  const TextLetter* last = nullptr;
  line.Width = 0;
  const auto add = [&](const TextLetter& letter) {
    line.Width += _letters->SidesBetween(last, &letter) + GapBefore(letter) + WidthOf(letter);
    last = &letter;
  };
  for (int i = line.First; i < line.End; ++i) add(letters[i]);
  if (line.Ellipsis >= 0) add(letters[line.Ellipsis]);
  if (last) line.Width += _letters->SidesBetween(last, nullptr) - SpacingAfter(*last);
}

// Puts the lines under each other. A line is as high as the highest of its letters.
void TextLines::Stack() {
  const std::vector<TextLetter>& letters = _letters->All;
  const Line* above = nullptr;
  for (Line& line : _lines) {
    float ascent = 0, descent = 0;
    const int count = static_cast<int>(letters.size());
    // An empty line is as high as the letter that ends it, or ended the one before.
    const int from = std::min(line.First, count - 1);
    std::uint32_t seen = ~0u;
    for (int i = from; i < std::max(line.Next, from + 1); ++i) {
      const std::uint32_t format = letters[i].Format;
      if (std::exchange(seen, format) == format) continue;
      const FontLibrary::Heights& heights = _letters->Formats[format].Heights;
      ascent = std::max(ascent, heights.Ascent * _sizes[format].Letter);
      descent = std::max(descent, heights.Descent * _sizes[format].Letter);
    }
    line.Baseline =
        above ? above->Baseline + Step(*above, above->Bottom - above->Baseline, ascent) : ascent;
    line.Top = line.Baseline - ascent;
    line.Bottom = line.Baseline + descent;
    above = &line;
  }
}

// From a line's baseline to the next: what was in force where the line ended decides.
float TextLines::Step(const Line& line, float descent, float nextAscent) const {
  const std::uint32_t last = _letters->All[line.Next - 1].Format;
  const TextFormat& format = _letters->Formats[last];
  const float usual = (descent + nextAscent) * format.LineHeightPart;
  return (format.LineHeight ? format.LineHeight->At(_sizes[last].Letter) : usual) +
         _style->LineSpacing / 100 * _fontSize;
}

// Leaves out the lines below the room, and the ends of those that are too wide.
void TextLines::CutOff() {
  const Vec2 room = _options->Room;
  bool isCut = false;
  while (room.Y > 0 && _lines.size() > 1 && _lines.back().Bottom > room.Y + Tolerance) {
    _lines.pop_back();
    isCut = true;
  }
  for (Line& line : _lines) {
    const bool isTooWide = room.X > 0 && line.Width > room.X + Tolerance;
    if (isTooWide || (isCut && &line == &_lines.back())) Shorten(line);
  }
}

void TextLines::Shorten(Line& line) {
  if (_options->Overflow == TextOverflow::Ellipsis) {
    const int last = std::max(line.End - 1, 0);
    line.Ellipsis = _letters->Append(U'…', _letters->All[last].Format);
  }
  Measure(line);
  float width = line.Width;
  while (_options->Room.X > 0 && width > _options->Room.X + Tolerance && line.End > line.First) {
    const TextLetter& last = _letters->All[--line.End];
    width -= GapBefore(last) + WidthOf(last);
  }
  while (line.End > line.First && _letters->All[line.End - 1].IsBlank) --line.End;
  Measure(line);
}

}  // namespace engine
