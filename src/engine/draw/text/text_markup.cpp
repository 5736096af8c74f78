/*
 * Takes a text with tags apart into letters, each with the index of its format, and turns such
 * texts back into plain ones. MarkupReader walks over the bytes once: at a "<" FindTag splits the
 * tag, Apply puts its value into a copy of the current format, and what is refused goes on as
 * ordinary letters. The last entry of Formats is the one in force, so opening and closing both add
 * one there. Fonts and links stay views of the text that was read, which has to live as long as
 * they are used.
 */
#include "engine/draw/text/text_markup.h"

#include <unicode/utf8.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/math.h"

namespace engine {
namespace {

// Space and Break act at once in MarkupReader::Open and are never kept open; the others change the
// format until they are closed.
enum class Tag {
  Bold,
  Italic,
  Color,
  Alpha,
  Spacing,
  FixedWidth,
  Rise,
  Size,
  LineHeight,
  Font,
  Link,
  Ground,
  Space,
  Break,
};

constexpr struct {
  std::string_view Name;
  Tag Kind;
} Tags[] = {
    {"b", Tag::Bold},       {"i", Tag::Italic},       {"color", Tag::Color},
    {"alpha", Tag::Alpha},  {"cspace", Tag::Spacing}, {"mspace", Tag::FixedWidth},
    {"voffset", Tag::Rise}, {"size", Tag::Size},      {"line-height", Tag::LineHeight},
    {"font", Tag::Font},    {"link", Tag::Link},      {"mark", Tag::Ground},
    {"space", Tag::Space},  {"br", Tag::Break},
};

// Asked only after the palette, so a palette colour of the same name wins.
constexpr struct {
  std::string_view Name;
  std::uint32_t Rgb;
} UsualColors[] = {
    {"black", 0x000000},  {"white", 0xFFFFFF},  {"red", 0xFF0000},
    {"green", 0x008000},  {"blue", 0x0000FF},   {"yellow", 0xFFFF00},
    {"orange", 0xFF8000}, {"purple", 0xA020F0}, {"magenta", 0xFF00FF},
};

struct FoundTag {
  Tag Kind;
  bool IsClosing;
  std::string_view Value;
  std::size_t Length;  // of the whole tag
};

// The tag that a text begins with; nothing when what follows the "<" is none.
std::optional<FoundTag> FindTag(std::string_view text) {
  std::size_t at = 1;
  const bool isClosing = text.substr(at).starts_with('/');
  if (isClosing) ++at;
  // "<#F00>" is read as "<color=#F00>": the name ends before the "#", so the value begins with it.
  const bool isShortColor = !isClosing && text.substr(at).starts_with('#');
  const std::size_t nameEnd = isShortColor ? at : text.find_first_of("=/> <", at);
  if (nameEnd == text.npos) return std::nullopt;

  const std::string_view name = isShortColor ? "color" : text.substr(at, nameEnd - at);
  const auto known = std::ranges::find_if(Tags, [&](const auto& tag) { return tag.Name == name; });
  // A second "<" before the ">" means that the first one began no tag: in "<b<i>" the "<b" is seen
  // and "<i>" is read on its own.
  const std::size_t end = text.find_first_of("<>", nameEnd);
  if (known == std::end(Tags) || end == text.npos || text[end] == '<') return std::nullopt;

  std::string_view value = text.substr(nameEnd, end - nameEnd);
  if (value.starts_with('=')) value.remove_prefix(1);
  if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
    value = value.substr(1, value.size() - 2);
  return FoundTag{known->Kind, isClosing, value, end + 1};
}

// "3", "0.6em", "85%"; percents count as parts of the letter size.
std::optional<TextLength> ParseLength(std::string_view text) {
  bool isPart = false;
  float whole = 1;
  if (text.ends_with("em")) {
    isPart = true;
    text.remove_suffix(2);
  } else if (text.ends_with('%')) {
    isPart = true;
    whole = 100;
    text.remove_suffix(1);
  }
  constexpr float Largest = 10000;
  float number = 0;
  if (ParseNumbers(text, &number, 1) != 1 || std::abs(number) > Largest) return std::nullopt;
  return isPart ? TextLength{0, number / whole} : TextLength{number, 0};
}

// "20", "50%", or "+4" and "-4" from the style's size.
std::optional<TextLength> ParseSize(std::string_view text) {
  // A sign adds one whole em: "+4" gives {4, 1}, "-4" gives {-4, 1} and "+50%" gives {0, 1.5},
  // while "20" is just {20, 0}.
  const bool isRelative = text.starts_with('+') || text.starts_with('-');
  if (text.starts_with('+')) text.remove_prefix(1);
  auto length = ParseLength(text);
  if (length && isRelative) length->Ems += 1;
  return length;
}

std::optional<Paint> ParseColor(std::string_view text) {
  if (text.starts_with('#')) {
    const auto color = Color::Parse(text);
    return color ? std::optional<Paint>(*color) : std::nullopt;
  }
  if (palette::Find(text)) return Paint::Named(text);
  for (const auto& usual : UsualColors)
    if (usual.Name == text) return Paint(Color::FromRgb(usual.Rgb));
  return std::nullopt;
}

// "#80"; the same two digits that a colour ends with.
std::optional<float> ParseAlpha(std::string_view text) {
  // A sign and two digits fill up a colour of eight: "#80" becomes "#00000080", an opacity of
  // 128/255.
  if (text.size() != 3) return std::nullopt;
  const auto color = Color::Parse("#000000" + std::string(text.substr(1)));
  return color && text[0] == '#' ? std::optional(color->A) : std::nullopt;
}

// "select 6 3.5": a colour, the radius, and how much wider than the words it is at both sides.
std::optional<TextGround> ParseGround(std::string_view text) {
  constexpr float Largest = 100;
  const std::size_t colorEnd = std::min(text.find(' '), text.size());
  const auto color = ParseColor(text.substr(0, colorEnd));
  float sizes[2] = {};
  if (!color || ParseNumbers(text.substr(colorEnd), sizes, 2) != 2) return std::nullopt;
  // Asked this way round so that NaN, which fails each comparison, is refused too.
  if (std::ranges::any_of(sizes, [](float size) { return !(size >= 0 && size <= Largest); }))
    return std::nullopt;
  return TextGround{*color, sizes[0], sizes[1]};
}

template <class Value>
bool Set(Value& target, const auto& parsed) {
  if (parsed) target = *parsed;
  return parsed.has_value();
}

// Here percents are of the usual line height.
bool ApplyLineHeight(std::string_view value, TextFormat& format) {
  const auto length = ParseLength(value);
  const bool isPart = value.ends_with('%');
  if (!length || (isPart && length->Ems < 0)) return false;
  // Either kind takes back the other, so an inner tag replaces the outer one whole: "85%" gives no
  // length and the part 0.85, "7.2" gives that length and the part 1.
  format.LineHeight = isPart ? std::nullopt : length;
  format.LineHeightPart = isPart ? length->Ems : 1;
  return true;
}

// False when the value is none for this tag.
bool Apply(Tag kind, std::string_view value, TextFormat& format) {
  switch (kind) {
    case Tag::Bold:
      // Sets and answers in one: a value, as in "<b=1>", has the tag refused. Open then drops its
      // copy of the format, so a half-made change doesn't matter.
      return format.IsBold = value.empty();
    case Tag::Italic:
      return format.IsItalic = value.empty();
    case Tag::Color:
      // A new colour begins opaque, whatever the opacity around it; Close brings that back by
      // replaying the tags.
      format.Alpha = 1;
      return Set(format.Own, ParseColor(value));
    case Tag::Alpha:
      return Set(format.Alpha, ParseAlpha(value));
    case Tag::Spacing:
      return Set(format.Spacing, ParseLength(value));
    case Tag::FixedWidth:
      return Set(format.FixedWidth, ParseLength(value));
    case Tag::Rise:
      return Set(format.Rise, ParseLength(value));
    case Tag::Size:
      return Set(format.Size, ParseSize(value));
    case Tag::LineHeight:
      return ApplyLineHeight(value, format);
    case Tag::Font:
      format.Font = value;
      return !value.empty();
    case Tag::Link:
      format.Link = value;
      return !value.empty();
    case Tag::Ground:
      return Set(format.Ground, ParseGround(value));
    default:
      return false;
  }
}

// Walks over a text and keeps the tags that are open.
class MarkupReader {
 public:
  MarkupReader(std::string_view text, MarkedText& result) : _text(text), _result(result) {}

  void Read(bool hasTags) {
    _result.Characters.clear();
    _result.Formats.assign(1, {});
    // Each round moves on by a tag or by at least one byte, so the loop ends for broken UTF-8 too.
    while (_at < _text.size())
      if (!hasTags || _text[_at] != '<' || !TakeTag()) TakeLetter();
  }

 private:
  struct OpenTag {
    Tag Kind;
    std::string_view Value;
  };

  bool TakeTag() {
    const auto tag = FindTag(_text.substr(_at));
    if (!tag || !(tag->IsClosing ? Close(tag->Kind) : Open(*tag))) return false;
    _at += tag->Length;
    return true;
  }

  bool Open(const FoundTag& tag) {
    if (tag.Kind == Tag::Break) return Append('\n'), true;
    if (tag.Kind == Tag::Space) {
      const auto length = ParseLength(tag.Value);
      // Spaces in a row add up: "<space=3><space=2>" puts 5 units before the next letter.
      if (length) _gap = {_gap.Units + length->Units, _gap.Ems + length->Ems};
      return length.has_value();
    }
    constexpr std::size_t MostOpenTags = 64;
    TextFormat format = _result.Formats.back();
    // One tag too many is seen as text, like a wrong one. The limit also bounds what Close has to
    // replay.
    if (_open.size() == MostOpenTags || !Apply(tag.Kind, tag.Value, format)) return false;
    _open.push_back({tag.Kind, tag.Value});
    _result.Formats.push_back(format);
    return true;
  }

  // Tags may cross, so going back to the format before the tag won't do: in "<b>a<i>b</b>c" the
  // italic has to stay. Instead the format is built again from the plain one with the tags still
  // open, oldest first, so that inner values win.
  bool Close(Tag kind) {
    const auto last = std::find_if(_open.rbegin(), _open.rend(),
                                   [&](const OpenTag& tag) { return tag.Kind == kind; });
    if (last == _open.rend()) return true;
    // base() points one behind the tag found, hence the step back. What was opened before it, such
    // as an opacity around a colour, stays.
    const auto rest = _open.erase(std::prev(last.base()));
    // An opacity within a colour ends with it.
    if (kind == Tag::Color)
      _open.erase(std::remove_if(rest, _open.end(),
                                 [](const OpenTag& tag) { return tag.Kind == Tag::Alpha; }),
                  _open.end());
    TextFormat format;
    for (const OpenTag& tag : _open) Apply(tag.Kind, tag.Value, format);
    _result.Formats.push_back(format);
    return true;
  }

  void TakeLetter() {
    UChar32 letter = 0;
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(_text.data());
    U8_NEXT_OR_FFFD(bytes, _at, _text.size(), letter);
    // So "\r\n" makes one line break, and a waiting gap is kept for the next letter.
    if (letter == '\r') return;
    Append(letter == 0x2028 || letter == 0x2029 ? U'\n' : static_cast<char32_t>(letter));
  }

  void Append(char32_t letter) {
    const auto format = static_cast<std::uint32_t>(_result.Formats.size() - 1);
    _result.Characters.push_back({letter, format, std::exchange(_gap, {})});
  }

  std::string_view _text;
  std::size_t _at = 0;
  MarkedText& _result;
  std::vector<OpenTag> _open;
  TextLength _gap;  // before the next letter
};

}  // namespace

void MarkedText::Read(std::string_view text, bool hasTags) {
  MarkupReader(text, *this).Read(hasTags);
}

// No tag has a name that begins with this sign, which takes no room.
std::string AsWritten(std::string_view text) {
  constexpr std::string_view WordJoiner = "\u2060";
  std::string written;
  for (const char letter : text) {
    written += letter;
    // "<b>" gets the sign before its "b", so FindTag knows no such name and the "<" is seen. Going
    // by bytes works because "<" is never part of a longer UTF-8 sequence.
    if (letter == '<') written += WordJoiner;
  }
  return written;
}

std::string WithoutTags(std::string_view text) {
  MarkedText marked;
  marked.Read(text, true);
  std::string plain;
  for (const auto& character : marked.Characters) {
    std::uint8_t bytes[U8_MAX_LENGTH];
    int length = 0;
    // Needs no check for room: the reader gives only valid code points, and none takes more than
    // U8_MAX_LENGTH bytes.
    U8_APPEND_UNSAFE(bytes, length, character.Letter);
    plain.append(bytes, bytes + length);
  }
  return plain;
}

}  // namespace engine
