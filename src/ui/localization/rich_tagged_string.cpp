/*
 * Cuts tagged text by places that count only what is seen. The constructor splits the text into
 * runs between tags, ToOriginalIndex uses them to translate a place, and Substring cuts there and
 * adds the tags that the cut has separated from the piece.
 */
#include "ui/localization/rich_tagged_string.h"

#include <unicode/unistr.h>

#include <algorithm>
#include <stdexcept>

#include "ui/localization/rich_text_tag.h"

namespace ui {

RichTaggedString::RichTaggedString(std::string_view text) {
  const auto units = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
  _original.assign(units.getBuffer(), units.length());

  const int end = units.length();
  // A bold "abc def" gives the runs (0, 0, 0), (0, 7, 3) and (7, 0, 7): the opening tag is 3 units
  // long, both together 7.
  Run run{0, 0, 0};
  for (int i = 0; i < end; ++i) {
    const std::size_t close = _original[i] == '<' ? _original.find(u'>', i) : _original.npos;
    if (close == _original.npos) {
      ++run.Length;
      continue;
    }
    _normalParts.push_back(run);
    run = {run.StartIndex + run.Length, 0, run.TagsBefore + static_cast<int>(close) - i + 1};
    // The loop's own step then goes on behind the bracket.
    i = static_cast<int>(close);
  }
  _normalParts.push_back(run);
  _normalStringLength = run.StartIndex + run.Length;
}

// Both ends of a run belong to it and the earlier run wins, so in the bold "abc def" place 7
// becomes 10, before the closing tag, not 14.
int RichTaggedString::ToOriginalIndex(int normalIndex) const {
  for (const Run& run : _normalParts)
    if (normalIndex >= run.StartIndex && normalIndex <= run.StartIndex + run.Length)
      return normalIndex + run.TagsBefore;
  return normalIndex;
}

std::string RichTaggedString::Part(int from, int to) const {
  const int end = std::min(to, static_cast<int>(_original.size()));
  std::string part;
  icu::UnicodeString(_original.data() + from, std::max(end - from, 0)).toUTF8String(part);
  return part;
}

std::string RichTaggedString::Substring(int indexWithoutTags, int length, bool rtl) const {
  // A start equal to the length is still allowed; it stands behind the last unit.
  if (indexWithoutTags < 0)
    throw std::out_of_range("indexWithoutTags must be equal to or grater then 0");
  if (indexWithoutTags > _normalStringLength)
    throw std::out_of_range(
        "indexWithoutTags must be lower then original string length without tags");
  const int start = ToOriginalIndex(indexWithoutTags);
  const int end = ToOriginalIndex(indexWithoutTags + length);

  // Each tag goes to the front, so that the last one opened comes first.
  std::string opening, closing;
  for (const RichTextTag& tag : GetNotClosedTagsFromString(Part(0, start)))
    opening = rtl ? tag.Tag() + opening : opening + tag.Tag();
  // The closing tags are turned around like the opening ones, so a piece from inside nests: b
  // around i around "xy", cut at "y", becomes i around b.
  if (rtl)
    for (const RichTextTag& tag : GetNotOpenedTagsFromString(Part(end, INT32_MAX)))
      closing = tag.Tag() + closing;
  return opening + Part(start, end) + closing;
}

}  // namespace ui
