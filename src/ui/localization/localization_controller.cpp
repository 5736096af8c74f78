#include "ui/localization/localization_controller.h"

#include "engine/ui/graphics/text_table.h"
#include "ui/localization/components.h"
#include "ui/localization/localization_extension.h"

namespace ui {

LocalizationController::~LocalizationController() {
  if (Instance != this) return;
  Instance = nullptr;
  engine::text_table::SetFinder({});
}

void LocalizationController::Initialize() {
  Instance = this;
  if (!std::exchange(_isInitialized, true)) Announce();
}

void LocalizationController::Announce() {
  NumberFormatter.ConfigureCultureInfo();
  OnLanguageChange.Raise();
  engine::text_table::SetFinder(
      [this](const std::string& key) { return LocalizationExtension::GetLocalization(*this, key); },
      [this](const std::string& text, const std::vector<engine::TextValue>& values) {
        return NumberFormatter.Fill(text, values);
      });
}

void LocalizationController::SetLanguage(std::string_view languageCode) {
  if (languageCode.empty() || languageCode == GetActual()) return;
  Provider.SetLanguageCode(languageCode);
  _providersManager.SetLanguageCode(languageCode);
  Announce();
}

std::string LocalizationController::Find(std::string_view key, bool useAdditional) const {
  const std::string* value = Provider.TryGetValue(key);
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
