/*
 * Cuts the tags out of a rich text and matches them by type. GetAllFromString collects them in
 * order, GetNotPairedTagsFromString strikes out those that match a later one, and the last two
 * functions keep only the openers or the closers of what remains.
 */
#include "ui/localization/rich_text_tag.h"

#include <algorithm>
#include <stdexcept>

namespace ui {

RichTextTag::RichTextTag(std::string_view tag) : _tag(tag) {
  // "<b>" is the shortest tag, so _tag[1], which the inline tests in the header read, is there and
  // lies between the brackets.
  if (tag.size() < 3 || tag.front() != '<' || tag.back() != '>')
    throw std::invalid_argument("[RichTextTag] tag is not valid");
}

std::string RichTextTag::GetBody() const {
  // "<cspace=-1>" is cut to "<cspace" and "</cspace>" to "</cspace"; both lose their signs and
  // become "cspace".
  std::string body = _tag.substr(0, _tag.find_first_of("=>"));
  std::erase_if(body, [](char c) { return c == '/' || c == '<'; });
  return body;
}

std::string RichTextTag::GetCloseTag() const {
  return IsColorTag() ? "</color>" : "</" + GetBody() + ">";
}

bool RichTextTag::IsSameTagType(const RichTextTag& other) const {
  if (IsColorTag() || other.IsColorTag()) return IsColorTag() && other.IsColorTag();
  return GetBody() == other.GetBody();
}

std::vector<RichTextTag> GetAllFromString(std::string_view text) {
  std::vector<RichTextTag> tags;
  for (std::size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
    const std::size_t end = text.find('>', at);
    if (end == text.npos) break;
    // "<>" would make the constructor throw.
    if (end - at > 1) tags.emplace_back(text.substr(at, end - at + 1));
  }
  return tags;
}

std::vector<RichTextTag> GetNotPairedTagsFromString(std::string_view text) {
  std::vector<RichTextTag> tags = GetAllFromString(text);
  for (std::size_t i = 0; i < tags.size();) {
    const auto partner =
        std::find_if(tags.begin() + i + 1, tags.end(),
                     [&](const RichTextTag& tag) { return tags[i].IsSameTagType(tag); });
    if (partner == tags.end()) {
      ++i;
      continue;
    }
    tags.erase(partner);
    // The partner goes first, as it stands behind i and this erase would invalidate its iterator.
    // The next tag then moves into place i, so i stays: "<b><i></b>" leaves "<i>".
    tags.erase(tags.begin() + i);
  }
  return tags;
}

std::vector<RichTextTag> GetNotClosedTagsFromString(std::string_view text) {
  std::vector<RichTextTag> tags = GetNotPairedTagsFromString(text);
  std::erase_if(tags, [](const RichTextTag& tag) { return tag.IsClosingTag(); });
  return tags;
}

std::vector<RichTextTag> GetNotOpenedTagsFromString(std::string_view text) {
  std::vector<RichTextTag> tags = GetNotPairedTagsFromString(text);
  std::erase_if(tags, [](const RichTextTag& tag) { return tag.IsOpeningTag(); });
  return tags;
}

}  // namespace ui
