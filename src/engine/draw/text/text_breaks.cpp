/*
 * Decides where a line of text may be broken and which letters are blank or unseen, by the
 * character properties of ICU. CanBreakBetween looks at two neighbours only and tests blanks
 * first, then hyphens, then East Asian letters; the order matters, as each test counts on the
 * earlier ones having returned.
 */
#include "engine/draw/text/text_breaks.h"

#include <unicode/uchar.h>

namespace engine {
namespace {

constexpr char32_t ZeroWidthSpace = 0x200B;
constexpr char32_t FirstOfEastAsia = 0x2E80;

int BreakClass(char32_t letter) {
  return u_getIntPropertyValue(static_cast<UChar32>(letter), UCHAR_LINE_BREAK);
}

bool IsIdeograph(char32_t letter) {
  if (letter < FirstOfEastAsia) return false;
  const int kind = BreakClass(letter);
  return kind == U_LB_IDEOGRAPHIC || kind == U_LB_CONDITIONAL_JAPANESE_STARTER;
}

bool CanStartLine(char32_t letter) {
  switch (BreakClass(letter)) {
    case U_LB_CLOSE_PUNCTUATION:
    case U_LB_CLOSE_PARENTHESIS:
    case U_LB_CONDITIONAL_JAPANESE_STARTER:
    case U_LB_NONSTARTER:
    case U_LB_EXCLAMATION:
    case U_LB_INFIX_NUMERIC:
    case U_LB_POSTFIX_NUMERIC:
    case U_LB_QUOTATION:
    case U_LB_COMBINING_MARK:
    case U_LB_GLUE: return false;
    default: return true;
  }
}

bool CanEndLine(char32_t letter) {
  const int kind = BreakClass(letter);
  return kind != U_LB_OPEN_PUNCTUATION && kind != U_LB_QUOTATION && kind != U_LB_GLUE &&
         kind != U_LB_PREFIX_NUMERIC;
}

}  // namespace

bool IsBlank(char32_t letter) {
  if (letter < 0x80) return letter == ' ' || letter == '\t';
  // Unicode counts these two among the space separators, so they must be taken out by hand.
  const bool isNoBreakSpace = letter == 0xA0 || letter == 0x202F;
  return !isNoBreakSpace && u_charType(static_cast<UChar32>(letter)) == U_SPACE_SEPARATOR;
}

bool IsInvisible(char32_t letter) {
  // A line feed counts as invisible too, a tab doesn't.
  if (letter < 0x80) return letter < ' ' && letter != '\t';
  const bool isVariant = letter >= 0xFE00 && letter <= 0xFE0F;  // another form of the one before
  if (isVariant) return true;
  return letter == ZeroWidthSpace || u_charType(static_cast<UChar32>(letter)) == U_FORMAT_CHAR;
}

bool CanBreakBetween(char32_t letter, char32_t next) {
  // Blanks stay at the end of their line, so the break comes after the last of them.
  if (IsBlank(next) || next == '\n') return false;
  if (IsBlank(letter) || letter == ZeroWidthSpace) return next != '%';  // many languages write 99 %
  // 0x2011 is the hyphen that forbids a break.
  const bool isHyphen = letter == '-' || (letter >= 0x2010 && letter <= 0x2014 && letter != 0x2011);
  // "well-known" may part after the hyphen, while "-5" and "1-2" stay whole.
  if (isHyphen) return u_isalpha(static_cast<UChar32>(next));
  if (letter < FirstOfEastAsia && next < FirstOfEastAsia) return false;
  // One ideograph is enough, but a full stop such as U+3002 can't start a line and so stays with
  // the letter before it.
  return (IsIdeograph(letter) || IsIdeograph(next)) && CanEndLine(letter) && CanStartLine(next);
}

}  // namespace engine
