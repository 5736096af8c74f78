#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/fields.h"
#include "ui/localization/localization_language.h"

namespace core {
class AssetBundle;
}

namespace ui {

// One language file, and whom it serves.
struct LocalizationTextFile {
  std::vector<LocalizationLanguage> Languages;  // best first
  std::string LanguageCode;  // the code that stands for it: "ptbr"; others may follow after commas
  std::string File;          // "strings/ptbr.json"
  bool IsArabic = false;     // written from right to left, in whatever script
  bool IsDefault = false;    // for players whose languages have no file

  std::string Code() const;                        // the first one
  std::vector<std::string> LanguageCodes() const;  // all, with those of the languages
  std::string FileCode() const;                    // the file's name alone: "ptbr"

  using Described =
      engine::Fields<&LocalizationTextFile::Languages, &LocalizationTextFile::LanguageCode,
                     &LocalizationTextFile::File, &LocalizationTextFile::IsArabic,
                     &LocalizationTextFile::IsDefault>;
};

// All languages of the game, or of a module that brings texts of its own.
struct LocalizationTextFiles {
  std::vector<LocalizationTextFile> FilesList;
  bool UseHindu = false;          // Arabic texts have Eastern Arabic digits
  bool UseHijriCalendar = false;  // and dates of the Islamic calendar

  // Gives the text of a file; of the game's assets unless somebody says otherwise.
  std::function<std::optional<std::string>(const std::string& file)> Read = ReadAsset;
  static std::optional<std::string> ReadAsset(const std::string& file);

  // The tables of a package, each named after its languages; no files when it has none, or a
  // damaged one. Fonts that it brings along are there from now on.
  static LocalizationTextFiles FromBundle(core::AssetBundle& package);

  using Described =
      engine::Fields<&LocalizationTextFiles::FilesList, &LocalizationTextFiles::UseHindu,
                     &LocalizationTextFiles::UseHijriCalendar>;
};

}  // namespace ui
