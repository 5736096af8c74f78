#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace ui {

// One tag of a text: "<b>", "<#0052FA>", "</color>".
class RichTextTag {
 public:
  // Throws when the text is no whole tag.
  explicit RichTextTag(std::string_view tag);

  const std::string& Tag() const { return _tag; }
  bool IsClosingTag() const { return _tag[1] == '/'; }
  bool IsOpeningTag() const { return !IsClosingTag(); }
  bool IsColorTag() const { return _tag[1] == '#' || _tag.find("color") != _tag.npos; }
  bool IsConfiguratedTag() const { return _tag.find('=') != _tag.npos; }

  std::string GetBody() const;      // its name: "cspace" of "<cspace=-1>" and of "</cspace>"
  std::string GetCloseTag() const;  // what ends it
  bool IsSameTagType(const RichTextTag& other) const;  // all colours are of one type

 private:
  std::string _tag;
};

// The tags of a text, in its order.
std::vector<RichTextTag> GetAllFromString(std::string_view text);
// Those that no later one of their type ends or repeats, and which of them open or close something.
std::vector<RichTextTag> GetNotPairedTagsFromString(std::string_view text);
std::vector<RichTextTag> GetNotClosedTagsFromString(std::string_view text);
std::vector<RichTextTag> GetNotOpenedTagsFromString(std::string_view text);

}  // namespace ui
