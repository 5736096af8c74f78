#include "ui/localization/arabic_fixer.h"

namespace ui {
namespace {

// The second byte of the vowel marks U+064B to U+0652, and of the digit U+0660; the first is D9.
constexpr char Lead = '\xD9';
constexpr unsigned char FirstMark = 0x8B, LastMark = 0x92, Zero = 0xA0;

bool IsVowelMark(std::string_view text) {
  if (text.size() < 2 || text[0] != Lead) return false;
  const auto second = static_cast<unsigned char>(text[1]);
  return second >= FirstMark && second <= LastMark;
}

// The length of the tag or placeholder that a text begins with, or 0.
std::size_t LengthOfCode(std::string_view text) {
  const char end = text[0] == '<' ? '>' : text[0] == '{' ? '}' : 0;
  return end ? text.find(end) + 1 : 0;
}

}  // namespace

std::string ArabicFixer::Fix(std::string_view text, bool showTashkeel, bool useHinduNumbers) {
  std::string fixed;
  while (!text.empty()) {
    std::size_t length = 1;
    if (const std::size_t code = LengthOfCode(text)) {
      length = code;
      fixed += text.substr(0, length);
    } else if (!showTashkeel && IsVowelMark(text)) {
      length = 2;
    } else if (useHinduNumbers && text[0] >= '0' && text[0] <= '9') {
      fixed += {Lead, static_cast<char>(Zero + text[0] - '0')};
    } else {
      fixed += text[0];
    }
    text.remove_prefix(length);
  }
  return fixed;
}

}  // namespace ui
