#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace ui {

// A text with tags that can be cut like one without: every piece is whole again. Places count what
// is seen, in UTF-16 units; a "<" that no ">" follows is seen.
//
//   RichTaggedString("<b>abc def</b>").Substring(4, 3, true) is "<b>def</b>"
class RichTaggedString {
 public:
  explicit RichTaggedString(std::string_view text);

  int Length() const { return _normalStringLength; }
  // Throws when it begins outside of the text. Without `rtl` the tags that are open at its end stay
  // open.
  std::string Substring(int indexWithoutTags, int length, bool rtl) const;
  // The place in the tagged text, before the tags that stand there.
  int ToOriginalIndex(int normalIndex) const;

 private:
  // What is seen between two tags, or before the first or after the last.
  struct Run {
    int StartIndex;
    int Length;
    int TagsBefore;  // the length of all tags up to here
  };
  std::string Part(int from, int to) const;  // of the tagged text

  std::u16string _original;
  std::vector<Run> _normalParts;
  int _normalStringLength = 0;
};

}  // namespace ui
