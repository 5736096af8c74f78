/*
 * Looks texts up in the game's own table and in those that modules add, and switches both to
 * another language together. Initialize makes the object the shared Instance and announces the
 * first language. Later changes come through SetLanguage to the same announcement, which sets up
 * the number formats, raises the event and gives the engine's text table functions that call back
 * into this object. These hold a bare pointer to it, so the destructor has to take them away.
 */
#include "ui/localization/localization_controller.h"

#include <functional>

#include "engine/ui/graphics/text_table.h"
#include "ui/localization/components.h"
#include "ui/localization/localization_extension.h"

namespace ui {
namespace {

// What each language file says of itself.
auto OfEachFile(const LocalizationTextFiles& files, auto member) {
  // Decayed, because a data member such as Languages is invoked as a reference, and a vector
  // cannot hold those. The list has copies.
  std::vector<std::decay_t<std::invoke_result_t<decltype(member), const LocalizationTextFile&>>>
      all;
  for (const LocalizationTextFile& file : files.FilesList) all.push_back(std::invoke(member, file));
  return all;
}

template <class T>
std::vector<T> Joined(const std::vector<std::vector<T>>& lists) {
  std::vector<T> all;
  for (const std::vector<T>& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

}  // namespace

LocalizationController::~LocalizationController() {
  // If a later controller has taken over, the finder is left as it is.
  if (Instance != this) return;
  Instance = nullptr;
  engine::text_table::SetFinder({});
}

void LocalizationController::Initialize() {
  Instance = this;
  // A second call makes this the Instance again but announces nothing.
  if (!std::exchange(_isInitialized, true)) Announce();
}

void LocalizationController::Announce() {
  // Comes before the event, so that a listener who writes a number at once gets the new
  // separators.
  NumberFormatter.ConfigureCultureInfo();
  OnLanguageChange.Raise();
  engine::text_table::SetFinder(
      [this](const std::string& key) { return LocalizationExtension::GetLocalization(*this, key); },
      [this](const std::string& text, const std::vector<engine::TextValue>& values) {
        return NumberFormatter.Fill(text, values);
      });
}

void LocalizationController::SetLanguage(std::string_view languageCode) {
  // Codes are compared as they are written: "it-CH" while "it" is in use goes on and is announced
  // again.
  if (languageCode.empty() || languageCode == GetActual()) return;
  Provider.SetLanguageCode(languageCode);
  _providersManager.SetLanguageCode(languageCode);
  Announce();
}

std::vector<std::string> LocalizationController::GetLanguagesList() const {
  return Joined(OfEachFile(Provider.Files(), &LocalizationTextFile::LanguageCodes));
}

std::vector<std::string> LocalizationController::GetLanguagesListUnique() const {
  return OfEachFile(Provider.Files(), &LocalizationTextFile::Code);
}

std::vector<LocalizationLanguage> LocalizationController::GetLanguages() const {
  return Joined(OfEachFile(Provider.Files(), &LocalizationTextFile::Languages));
}

std::vector<LocalizationLanguage> LocalizationController::GetLanguagesUnique() const {
  std::vector<LocalizationLanguage> first;
  // Files without languages are skipped, so a position in this list need not be the position of
  // the file.
  for (const auto& languages : OfEachFile(Provider.Files(), &LocalizationTextFile::Languages))
    if (!languages.empty()) first.push_back(languages.front());
  return first;
}

std::string LocalizationController::GetActualFileCode() const {
  const LocalizationTextFile* file = Provider.ActualFile();
  return file ? file->FileCode() : "";
}

std::vector<std::string> LocalizationController::GetAllFileCodes() const {
  return OfEachFile(Provider.Files(), &LocalizationTextFile::FileCode);
}

// Modules are asked for their own keys first, then the game, then the modules for whatever is
// left. A text that both have therefore comes from the game, unless the key is a module's own.
std::string LocalizationController::Find(std::string_view key, bool useAdditional) const {
  const std::string* value = useAdditional ? _providersManager.TryGetOwnValue(key) : nullptr;
  if (!value) value = Provider.TryGetValue(key);
  if (!value && useAdditional) value = _providersManager.TryGetValue(key);
  return value ? *value : "";
}

std::string LocalizationController::GetValueByKey(std::string_view key, std::string_view type,
                                                  bool useMainAsFallback) const {
  if (const std::string* value = _providersManager.TryGetValue(key, type)) return *value;
  return useMainAsFallback ? Find(key, false) : "";
}

bool LocalizationController::TryAddAdditionalProvider(
    std::unique_ptr<AdditionalLocalizationTextFileProvider> provider) {
  return _providersManager.AddProvider(std::move(provider));
}

}  // namespace ui
