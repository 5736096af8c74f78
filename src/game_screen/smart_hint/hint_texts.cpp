/*
 * Looks up a text by key and zone, then puts tags, placeholders and numbers into it, in that
 * order.
 */
#include "game_screen/smart_hint/hint_texts.h"

#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "ui/localization/localized.h"

namespace game_screen {
namespace {

std::string SuffixOf(ZoneType zone) {
  switch (zone) {
    case ZoneType::NONE:
      return "";
    case ZoneType::BOX:
      return "_block";
    case ZoneType::COL:
      return "_column";
    default:
      return "_" + core::ToLower(engine::EnumName(zone));
  }
}

constexpr struct {
  std::string_view Mark, Tags;
} TrFixes[] = {
    {"[c1]", "<color=accent><b>"},
    {"[/c1]", "</b></color>"},
    {"[c2]", "<mark=select 6 3.5><color=given><b>"},
    {"[/c2]", "</b></color></mark>"},
};

// Puts into the place of each mark what `next` gives.
void Replace(std::string& text, std::string_view mark, const auto& next) {
  for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at)) {
    const std::string with(next());
    text.replace(at, mark.size(), with);
    // Goes on behind the new text, so a mark inside it isn't replaced again.
    at += with.size();
  }
}

}  // namespace

std::string Tr(const std::string& key, ZoneType modifier, const std::vector<int>& numbers) {
  std::string text = ui::Localized(key + SuffixOf(modifier));
  for (const auto& fix : TrFixes) Replace(text, fix.Mark, [&fix] { return fix.Tags; });
  // Each (N) gets the next number until the last is reached: with two numbers, three of them
  // become {0}, {1} and {1}. They are filled below, together with any placeholders that the text
  // had from the start.
  std::size_t place = 0;
  Replace(text, "(N)",
          [&] { return "{" + std::to_string(place + 1 < numbers.size() ? place++ : place) + "}"; });
  // Digits are the board's, in every language.
  const std::vector<engine::TextValue> values(numbers.begin(), numbers.end());
  return core::FillPlaceholders(text, values, [](const auto& value, std::string_view pattern) {
    return core::WriteValue(value, pattern, {});
  });
}

}  // namespace game_screen
