#pragma once
#include <string>
#include <string_view>

namespace math_puzzle {

// The characters of a level as text in files, and back.
std::string ToUtf8(std::u16string_view cells);
std::u16string FromUtf8(std::string_view text);

// What a designer writes, such as "16+.=38", in these characters: "Q+.=g". Line breaks go, and so
// can part two numbers.
std::u16string TranslateLevel(std::string_view written);

}  // namespace math_puzzle
