#pragma once
#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/event.h"
#include "engine/base/type_info.h"
#include "ui/localization/additional_providers_manager.h"
#include "ui/localization/culture_number_formatter.h"
#include "ui/localization/localization_text_file_provider.h"

namespace ui {

template <class T>
concept Enumeration = std::is_enum_v<T>;

// Where every screen gets the texts of the player's language. Lives as long as the program:
//
//   LocalizationTextFileProvider provider(*engine::LoadSettings<LocalizationTextFiles>(
//       "settings/languages.json"));
//   provider.Initialize();
//   LocalizationController localization(provider);
//   localization.Initialize();
//
// From then on <Text key="..."/> finds its text, too.
class LocalizationController : public engine::Trackable {
 public:
  // The one that was initialized last, for whoever does not know the container; null before.
  static inline LocalizationController* Instance = nullptr;

  // The provider has chosen its language already.
  explicit LocalizationController(LocalizationTextFileProvider& provider)
      : Provider(provider), NumberFormatter(provider) {}
  ~LocalizationController() override;
  void Initialize();

  LocalizationTextFileProvider& Provider;
  CultureNumberFormatter NumberFormatter;
  engine::Event<> OnLanguageChange;

  // Texts --------------------------------------------------------------------------------------
  // The text of a key, empty when no table has it. What modules have brought along is asked last,
  // except for their own keys, or not at all. See also LocalizationExtension::GetLocalization.
  std::string GetValueByKey(std::string_view key,
                            std::same_as<bool> auto useAdditionalAsFallback) const {
    return Find(key, useAdditionalAsFallback);
  }
  std::string GetValueByKey(std::string_view key) const { return GetValueByKey(key, true); }
  // The text that a module of a kind has, else the game's own if that is wanted.
  std::string GetValueByKey(std::string_view key, std::string_view type,
                            bool useMainAsFallback) const;
  // The key is the name of an enumeration's member.
  template <Enumeration Enum>
  std::string GetValueByKey(Enum key, auto... others) const {
    return GetValueByKey(std::string_view(engine::EnumName(key)), others...);
  }

  // The language -------------------------------------------------------------------------------
  std::string GetActual() const { return Provider.GetActualCode(); }
  std::string GetDefault() const { return Provider.GetDefaultCode(); }
  bool IsExist(std::string_view language) const { return Provider.HasLanguageCode(language); }
  bool IsArabic() const { return Provider.IsArabic(); }  // written from right to left
  bool UseHindu() const { return Provider.Files().UseHindu; }
  bool UseHijriCalendar() const { return Provider.Files().UseHijriCalendar; }

  // What there are texts in: all languages and their codes, or the one that stands for each file.
  std::vector<std::string> GetLanguagesList() const;
  std::vector<std::string> GetLanguagesListUnique() const;
  std::vector<LocalizationLanguage> GetLanguages() const;
  std::vector<LocalizationLanguage> GetLanguagesUnique() const;
  // The names of the files.
  std::string GetActualFileCode() const;
  std::vector<std::string> GetAllFileCodes() const;

  // Every screen follows. A language without a file gives the default one.
  void SetLanguage(std::string_view languageCode);

  // What modules bring along ---------------------------------------------------------------------
  // False, and it is gone, when it has no files or is there already.
  bool TryAddAdditionalProvider(std::unique_ptr<AdditionalLocalizationTextFileProvider> provider);
  bool TryRemoveProvider(std::string_view type) { return _providersManager.RemoveProvider(type); }
  bool TryRemoveProvider(std::string_view type, std::string_view name) {
    return _providersManager.RemoveProvider(type, name);
  }
  bool HasProvider(std::string_view type) const { return _providersManager.HasProvider(type); }
  bool HasProvider(std::string_view type, std::string_view name) const {
    return _providersManager.HasProvider(type, name);
  }

 private:
  void Announce();
  std::string Find(std::string_view key, bool useAdditional) const;

  AdditionalProvidersManager _providersManager;
  bool _isInitialized = false;
};

}  // namespace ui
