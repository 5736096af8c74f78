#pragma once
// A few languages with a few texts each, for tests.
#include <map>

#include "ui/localization/localization_controller.h"

namespace ui {

// One file for each language, "en" the default and "ar" from right to left. Each text is
// "Key=Value"; a language without any has a damaged file.
inline LocalizationTextFiles MakeLanguages(
    const std::map<std::string, std::vector<std::string>>& languages) {
  LocalizationTextFiles files;
  std::map<std::string, std::string> contents;
  for (const auto& [language, texts] : languages) {
    const auto parsed = *LocalizationLanguage::Parse(language);
    files.FilesList.push_back(
        {{parsed}, parsed.ToString(), language, language == "ar", language == "en"});
    std::string entries;
    for (const std::string& text : texts) {
      const auto equals = text.find('=');
      entries += std::string(entries.empty() ? "" : ",") + R"({"Key": ")" + text.substr(0, equals) +
                 R"(", "Value": ")" + text.substr(equals + 1) + R"("})";
    }
    contents[language] = texts.empty() ? "{" : R"({"LocalizationList": [)" + entries + "]}";
  }
  files.Read = [contents](const std::string& file) { return contents.at(file); };
  return files;
}

inline std::vector<LocalizationLanguage> Wanted(const std::vector<std::string>& names) {
  std::vector<LocalizationLanguage> wanted;
  for (const std::string& name : names) wanted.push_back(*LocalizationLanguage::Parse(name));
  return wanted;
}

// The whole of it, in one of the languages.
struct TestLocalization {
  TestLocalization(LocalizationTextFiles files, const std::string& language)
      : Provider(std::move(files)),
        Controller((Provider.Initialize(Wanted({language})), Provider)) {
    Controller.Initialize();
  }
  LocalizationTextFileProvider Provider;
  LocalizationController Controller;
};

}  // namespace ui
