/*
 * Keeps one table of named colours and makes the paints that refer to it. A paint made by name
 * holds a pointer to the entry's colour, not a copy, so it sees a later Set at its next Get.
 * Asking for a paint adds a magenta entry where the name has none, and IsSet tells such entries
 * from those that were given a colour.
 */
#include "engine/draw/palette.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <map>

#include "engine/base/math.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Entries of a map stay where they are, so paints may point at them.
struct NamedColor {
  Color Value{1, 0, 1, 1};
  bool IsSet = false;
};
using ColorsByName = std::map<std::string, NamedColor, std::less<>>;

ColorsByName& Colors() {
  static ColorsByName colors;
  return colors;
}

NamedColor& ColorOf(std::string_view name) {
  const auto found = Colors().find(name);
  return found != Colors().end() ? found->second : Colors()[std::string(name)];
}

bool IsName(std::string_view text) {
  const auto isLetter = [](unsigned char letter) { return std::isalpha(letter) || letter == '_'; };
  return !text.empty() && isLetter(text[0]) && std::ranges::all_of(text, [&](unsigned char letter) {
    return isLetter(letter) || std::isdigit(letter) || letter == '.' || letter == '-';
  });
}

}  // namespace

void palette::Set(std::string_view name, const Color& color) {
  NamedColor& entry = ColorOf(name);
  if (entry.IsSet && entry.Value == color) return;
  // Written over in place, since paints hold the address of Value.
  entry = {color, true};
  if (World* world = World::Current()) world->Redraw();
}

const Color* palette::Find(std::string_view name) {
  const auto found = Colors().find(name);
  // An entry that only a paint has asked for counts as unknown.
  return found != Colors().end() && found->second.IsSet ? &found->second.Value : nullptr;
}

Paint Paint::Named(std::string_view name, float alpha) {
  // Get uses just the alpha of this; the constant white lets paints of one name and alpha compare
  // equal.
  Paint paint(Color{1, 1, 1, alpha});
  paint._slot = &ColorOf(name).Value;
  return paint;
}

std::optional<Paint> Paint::Parse(std::string_view text) {
  while (text.starts_with(' ')) text.remove_prefix(1);
  while (text.ends_with(' ')) text.remove_suffix(1);
  if (text.starts_with('#')) {
    const std::optional<Color> color = Color::Parse(text);
    return color ? std::optional(Paint(*color)) : std::nullopt;
  }
  float percent = 100;
  std::string_view name = text;
  if (const auto blank = text.find(' '); blank != text.npos && text.ends_with('%')) {
    name = text.substr(0, blank);
    // In "accent 48%" the blank is at 6 and the size is 10, so two characters are taken from 7 on:
    // "48", for an alpha of 0.48.
    const std::string_view number = text.substr(blank + 1, text.size() - blank - 2);
    if (ParseNumbers(number, &percent, 1) != 1) return std::nullopt;
  }
  if (!IsName(name)) return std::nullopt;
  return Named(name, percent / 100);
}

std::string Paint::ToText() const {
  if (!_slot) return _own.ToText();
  for (const auto& [name, color] : Colors())
    if (&color.Value == _slot)
      return _own.A == 1 ? name : name + " " + NumberText(_own.A * 100) + "%";
  return {};
}

}  // namespace engine
