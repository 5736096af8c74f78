#pragma once
#include <string>
#include <string_view>

namespace ui {

// Repairs the tags and placeholders of texts whose characters were put in the order in which they
// are seen: ">b<" is "<b>" again, "}0{" is "{0}". A well-formed text comes out as it is.
struct ArabicFixerExtension {
  static std::string FixArabic(std::string_view text);

  // Its steps.
  static std::string FixArabicHtmlBraces(std::string_view text);
  static std::string FixArabicTagSlashes(
      std::string_view text);  // of two like tags the second closes
  static std::string FixArabicFigureBraces(std::string_view text);

  static bool IsColorTag(std::string_view tag);
  static bool IsSameTagType(std::string_view firstTag, std::string_view secondTag);
  // "<b/>" and "<b>" become "</b>". A tag has at least three characters, or it is an exception.
  static std::string FixClosingTag(std::string_view tag);
};

}  // namespace ui
