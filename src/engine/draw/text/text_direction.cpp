#include "engine/draw/text/text_direction.h"

#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/ushape.h>
#include <unicode/utf16.h>

#include <algorithm>
#include <memory>

namespace engine {
namespace {

// Arabic letters as they are typed, and as they are drawn within a word.
bool IsPlainArabic(char32_t letter) { return letter >= 0x620 && letter <= 0x6D3; }
bool IsJoinedArabic(char32_t letter) {
  return (letter >= 0xFB50 && letter <= 0xFDFF) || (letter >= 0xFE70 && letter <= 0xFEFC);
}
// Vowel marks have forms to stand alone, which take room; within a text they stay as they are.
bool IsVowelMark(char32_t letter) { return letter >= 0x64B && letter <= 0x652; }

// The letters in the encoding that the library works on, and where each begins in it.
struct Encoded {
  std::u16string Text;
  std::vector<int> Start;

  explicit Encoded(std::u32string_view letters) {
    for (const char32_t letter : letters) {
      Start.push_back(static_cast<int>(Text.size()));
      if (letter > 0xFFFF) {
        Text += static_cast<char16_t>(U16_LEAD(letter));
        Text += static_cast<char16_t>(U16_TRAIL(letter));
      } else {
        Text += static_cast<char16_t>(letter);
      }
    }
  }
};

DirectionLevels FindLevels(const Encoded& text) {
  DirectionLevels levels(text.Start.size(), 0);
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), &ubidi_close);
  UErrorCode error = U_ZERO_ERROR;
  ubidi_setPara(order.get(), text.Text.data(), static_cast<std::int32_t>(text.Text.size()),
                UBIDI_DEFAULT_LTR, nullptr, &error);
  const UBiDiLevel* found = ubidi_getLevels(order.get(), &error);
  if (U_FAILURE(error)) return levels;
  std::ranges::transform(text.Start, levels.begin(), [&](int start) { return found[start]; });
  return levels;
}

// A lam and the alef behind it in one form.
bool IsLamWithAlef(char32_t form) { return form >= 0xFEF5 && form <= 0xFEFC; }

void JoinArabic(const Encoded& text, std::u32string& letters) {
  std::u16string joined(text.Text.size(), u' ');
  UErrorCode error = U_ZERO_ERROR;
  u_shapeArabic(text.Text.data(), static_cast<std::int32_t>(text.Text.size()), joined.data(),
                static_cast<std::int32_t>(joined.size()),
                U_SHAPE_LETTERS_SHAPE | U_SHAPE_LENGTH_GROW_SHRINK | U_SHAPE_TEXT_DIRECTION_LOGICAL,
                &error);
  if (U_FAILURE(error)) return;
  int melted = 0;  // by so much the joined text is shorter up to here
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const char16_t form = joined[text.Start[i] - melted];
    if (!IsPlainArabic(letters[i]) || IsVowelMark(letters[i])) continue;
    letters[i] = form;
    if (!IsLamWithAlef(form) || i + 1 == letters.size()) continue;
    letters[++i] = 0;
    ++melted;
  }
}

}  // namespace

bool HasRightToLeft(std::u32string_view letters) {
  return std::ranges::any_of(letters, [](char32_t letter) {
    return (letter >= 0x590 && letter <= 0x8FF) || (letter >= 0xFB1D && letter <= 0xFDFF) ||
           (letter >= 0xFE70 && letter <= 0xFEFC) || (letter >= 0x10800 && letter <= 0x10FFF) ||
           (letter >= 0x1E800 && letter <= 0x1EFFF) || letter == 0x200F;
  });
}

DirectionLevels ShapeAndOrder(std::u32string& letters) {
  if (std::ranges::any_of(letters, IsJoinedArabic)) return DirectionLevels(letters.size(), 0);
  const Encoded text(letters);
  DirectionLevels levels = FindLevels(text);
  if (std::ranges::any_of(letters, IsPlainArabic)) JoinArabic(text, letters);
  for (std::size_t i = 0; i < letters.size(); ++i)
    if (levels[i] % 2 != 0)
      letters[i] = static_cast<char32_t>(u_charMirror(static_cast<UChar32>(letters[i])));
  return levels;
}

std::vector<int> FromLeftToRight(std::span<const std::uint8_t> levels) {
  std::vector<int> order(levels.size());
  ubidi_reorderVisual(levels.data(), static_cast<std::int32_t>(levels.size()), order.data());
  return order;
}

}  // namespace engine
