#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "ui/localization/localization_data.h"
#include "ui/localization/localization_text_files.h"

namespace ui {

// Texts in several languages, one of them active. A language that can't be read never replaces one
// that can.
class LocalizationTextFileProviderBase {
 public:
  // Activates the file that serves a freely written code, else the default one. An empty code and
  // the active one change nothing.
  void SetLanguageCode(std::string_view code);

  // The active language's text; null when it lacks the key.
  const std::string* TryGetValue(std::string_view key) const;

  bool IsArabic() const { return _actualFile && _actualFile->IsArabic; }
  std::string GetActualCode() const { return CodeOf(_actualFile); }  // empty without a language
  std::string GetDefaultCode() const { return CodeOf(DefaultFile()); }
  const LocalizationTextFile* ActualFile() const { return _actualFile; }
  const LocalizationTextFiles& Files() const { return _localizationFiles; }

  // Whether a file has just this code.
  bool HasLanguageCode(std::string_view code) const;

 protected:
  explicit LocalizationTextFileProviderBase(LocalizationTextFiles files)
      : _localizationFiles(std::move(files)) {}
  LocalizationTextFileProviderBase(const LocalizationTextFileProviderBase&) = delete;

  const LocalizationTextFile* DefaultFile() const;
  // False when the file can't be read; then the language stays.
  bool Activate(const LocalizationTextFile& file);
  void ActivateByCode(std::string_view code);

 private:
  static std::string CodeOf(const LocalizationTextFile* file) { return file ? file->Code() : ""; }
  bool TrySetCode(const std::string& code);

  const LocalizationTextFiles _localizationFiles;
  const LocalizationTextFile* _actualFile = nullptr;
  LocalizationData _actualLocalizationData;
};

}  // namespace ui
