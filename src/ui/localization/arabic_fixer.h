#pragma once
#include <string>
#include <string_view>

namespace ui {

// Makes an Arabic text ready to be shown. It stays in the order in which it is read: texts join and
// arrange their letters when they are drawn.
struct ArabicFixer {
  // Without the small vowel marks unless they are wanted; with Eastern Arabic digits if they are.
  // Tags and placeholders stay as they are.
  static std::string Fix(std::string_view text, bool showTashkeel, bool useHinduNumbers);
};

}  // namespace ui
