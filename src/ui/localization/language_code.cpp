/*
 * Finds the file for a freely written language code. FixCode splits the code, tries its first two
 * parts joined, and falls back to the first part alone.
 */
#include "ui/localization/language_code.h"

#include <algorithm>

#include "core/util/text_extensions.h"

namespace ui {
namespace {

std::string ParseLanguageCode(const std::string& code,
                              const std::vector<LocalizationTextFile>& files) {
  // Every code starts with an empty one, so the first file would match.
  if (code.empty()) return {};
  const auto isOneOf = [&](const LocalizationTextFile& file) {
    return std::ranges::any_of(file.LanguageCodes(), [&](const std::string& each) {
      return core::WithoutBlanks(each) == code;
    });
  };
  const auto isStart = [&](const LocalizationTextFile& file) {
    return file.Code().starts_with(code);
  };
  // An exact match in a later file beats a mere beginning in an earlier one.
  auto found = std::ranges::find_if(files, isOneOf);
  if (found == files.end()) found = std::ranges::find_if(files, isStart);
  return found == files.end() ? "" : found->Code();
}

}  // namespace

std::vector<std::string> LanguageCodeParts(std::string_view code) {
  // Starting with one part keeps parts[0] valid even for an empty code.
  std::vector<std::string> parts(1);
  for (const char c : code) {
    if (c != ' ' && c != '-' && c != '_')
      parts.back() += c >= 'A' && c <= 'Z' ? c + 32 : c;
    else
      parts.emplace_back();
  }
  return parts;
}

std::string FixCode(std::string_view code, const std::vector<LocalizationTextFile>& files) {
  const std::vector<std::string> parts = LanguageCodeParts(code);
  std::string fixed;
  // "zh_Hant-TW" is looked up as "zhhant"; the third part plays no role.
  if (parts.size() > 1) fixed = ParseLanguageCode(parts[0] + parts[1], files);
  return fixed.empty() ? ParseLanguageCode(parts[0], files) : fixed;
}

}  // namespace ui
