#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui/localization/additional_localization_text_file_provider.h"

namespace ui {

// All texts that modules have brought along.
class AdditionalProvidersManager {
 public:
  using Provider = AdditionalLocalizationTextFileProvider;

  // False when it has no files, or when its kind has one of that name already.
  bool AddProvider(std::unique_ptr<Provider> provider);
  // All of a kind, or one of them; false when there is none.
  bool RemoveProvider(std::string_view type);
  bool RemoveProvider(std::string_view type, std::string_view name);
  bool HasProvider(std::string_view type) const { return _additionalProviders.contains(type); }
  bool HasProvider(std::string_view type, std::string_view name) const;

  // The first one that has the key: of all, by their priority, or of one kind, as they were added.
  const std::string* TryGetValue(std::string_view key) const;
  const std::string* TryGetValue(std::string_view key, std::string_view type) const;
  // Of those whose own key it is.
  const std::string* TryGetOwnValue(std::string_view key) const;

  void SetLanguageCode(std::string_view code);

 private:
  std::map<std::string, std::vector<std::unique_ptr<Provider>>, std::less<>> _additionalProviders;
  std::vector<Provider*> _providers;  // the highest priority first
};

}  // namespace ui
