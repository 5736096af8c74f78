#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "ui/localization/localization_text_files.h"

namespace ui {

// The parts of a code in small letters: "zh_Hant-TW" is "zh", "hant", "tw".
std::vector<std::string> LanguageCodeParts(std::string_view code);

// The code of the file that serves a freely written code best: "PT_br" leads to "ptbr", and to "pt"
// or any that begins so where there is none. The first of several; empty when no file fits.
std::string FixCode(std::string_view code, const std::vector<LocalizationTextFile>& files);

}  // namespace ui
