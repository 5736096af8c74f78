#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "ui/localization/localization_text_file_provider_base.h"

namespace ui {

// Texts that a module brings along. It follows the game's language as far as it has it.
//
//   auto texts = std::make_unique<AdditionalLocalizationTextFileProvider>("Tournaments",
//   "Tournaments",
//                                                                         files, 0);
//   texts->Initialize(localization->GetActual());
//   localization->TryAddAdditionalProvider(std::move(texts));
class AdditionalLocalizationTextFileProvider : public LocalizationTextFileProviderBase {
 public:
  AdditionalLocalizationTextFileProvider(std::string type, std::string name,
                                         LocalizationTextFiles files, int priority)
      : LocalizationTextFileProviderBase(std::move(files)),
        ProviderName(std::move(type)),
        InternalName(std::move(name)),
        ProviderPriority(priority) {}

  const std::string ProviderName;  // the kind of texts; there may be several of a kind
  const std::string InternalName;  // its own within the kind
  const int ProviderPriority;      // the highest is asked first
  // Keys that begin so are the module's: its texts for them go before the game's own.
  std::string OwnKeys;

  // Takes the game's language, once.
  void Initialize(std::string_view actualCode) {
    if (!std::exchange(_isInitialized, true)) ActivateByCode(actualCode);
  }
  bool HasAnyLanguageFile() const { return !Files().FilesList.empty(); }

 private:
  bool _isInitialized = false;
};

}  // namespace ui
