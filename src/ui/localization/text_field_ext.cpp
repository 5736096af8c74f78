/*
 * Puts the lines of an arranged Arabic text in reverse order, so that its beginning is on top.
 * FixArabicLines lays the text out in the field itself, asks LineStarts where the lines begin,
 * cuts the tagged text there and joins the pieces from last to first with line breaks.
 */
#include "ui/localization/text_field_ext.h"

#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <vector>

#include "engine/draw/text/text_markup.h"
#include "engine/ui/graphics/text.h"
#include "ui/localization/rich_tagged_string.h"

namespace ui {
namespace {

std::u32string Letters(std::string_view text) {
  std::u32string letters;
  for (std::int32_t at = 0, length = static_cast<std::int32_t>(text.size()); at < length;) {
    UChar32 letter;
    // Moves `at` past the letter; broken bytes become U+FFFD, so the loop still gets on.
    U8_NEXT_OR_FFFD(text.data(), at, length, letter);
    letters += static_cast<char32_t>(letter);
  }
  return letters;
}

// Arabic letters in the forms they take within a word, as only arranged texts have them.
bool IsJoined(char32_t letter) {
  const UBlockCode block = ublock_getCode(static_cast<UChar32>(letter));
  return block == UBLOCK_ARABIC_PRESENTATION_FORMS_A || block == UBLOCK_ARABIC_PRESENTATION_FORMS_B;
}

// Where the lines of a field begin, as places of a RichTaggedString.
std::vector<int> LineStarts(const engine::Text& textField) {
  const std::u32string letters = Letters(engine::WithoutTags(textField.GetText()));
  std::vector<int> starts;
  for (const auto& line : textField.Lines()) {
    // The layout counts whole letters, while a letter above U+FFFF takes two places: a line that
    // begins at letter 5, after two emoji, begins at place 7.
    const auto before = std::u32string_view(letters).substr(0, line.FirstCharacter);
    const auto pairs = std::ranges::count_if(before, [](char32_t c) { return U16_LENGTH(c) == 2; });
    starts.push_back(line.FirstCharacter + static_cast<int>(pairs));
  }
  return starts;
}

}  // namespace

bool TextFieldExt::FixArabicLines(engine::Text& textField, bool isFixArabic,
                                  std::string_view text) {
  const std::string whole(text.empty() ? textField.GetText() : text);
  const bool isArranged =
      textField.IsInVisualOrder() || std::ranges::any_of(Letters(whole), IsJoined);
  if (!isFixArabic || !isArranged) return false;

  const engine::TextOverflow overflow = textField.Overflow();
  textField.SetOverflow(engine::TextOverflow::Overflow);
  textField.SetText(whole);
  const std::vector<int> starts = LineStarts(textField);
  textField.SetOverflow(overflow);
  // A single line needs no turning, but the field has been given `whole` by now and keeps it.
  if (starts.size() < 2) return false;

  const RichTaggedString tagged(whole);
  std::string turned;
  int end = tagged.Length();
  // `end` is where the line below begins. Starts of 0, 10 and 18 in a length of 25 give 18 to 25,
  // 10 to 18, then 0 to 10.
  for (std::size_t i = starts.size(); i-- > 0; end = starts[i]) {
    std::string line = tagged.Substring(starts[i], end - starts[i], true);
    // Breaks of the text itself go, since each piece gets its own below.
    std::erase(line, '\n');
    turned += line + (i > 0 ? "\n" : "");
  }
  textField.SetText(turned);
  return true;
}

}  // namespace ui
