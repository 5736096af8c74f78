/*
 * Holds each provider in two places: a map by kind that owns it, and a flat list of plain pointers
 * sorted by falling priority. Adding and removing keep both in step. Lookups walk one of them and
 * return the first value found, or null.
 */
#include "ui/localization/additional_providers_manager.h"

#include <algorithm>
#include <ranges>

namespace ui {

// Works on owning pointers, plain pointers and filtered views alike, so the order of the range
// alone decides which provider wins.
static const std::string* FirstValue(auto&& providers, std::string_view key) {
  for (const auto& provider : providers)
    if (const std::string* value = provider->TryGetValue(key)) return value;
  return nullptr;
}

bool AdditionalProvidersManager::AddProvider(std::unique_ptr<Provider> provider) {
  if (!provider || !provider->HasAnyLanguageFile()) return false;
  if (HasProvider(provider->ProviderName, provider->InternalName)) return false;
  // Moving the unique_ptr into the map below doesn't move the provider itself, so this pointer
  // stays valid.
  _providers.push_back(provider.get());
  // Stable, so that equal priorities keep the order in which they were added: 0, 5, 0 becomes 5,
  // first 0, second 0.
  std::ranges::stable_sort(_providers, std::greater(), &Provider::ProviderPriority);
  _additionalProviders[provider->ProviderName].push_back(std::move(provider));
  return true;
}

bool AdditionalProvidersManager::RemoveProvider(std::string_view type) {
  const auto kind = _additionalProviders.find(type);
  if (kind == _additionalProviders.end()) return false;
  // Must come before the map's erase, which destroys the providers whose names are compared here.
  std::erase_if(_providers, [&](const Provider* each) { return each->ProviderName == type; });
  _additionalProviders.erase(kind);
  return true;
}

bool AdditionalProvidersManager::RemoveProvider(std::string_view type, std::string_view name) {
  const auto kind = _additionalProviders.find(type);
  if (kind == _additionalProviders.end()) return false;
  const auto isIt = [&](const auto& each) {
    return each->ProviderName == type && each->InternalName == name;
  };
  // The plain pointers go first here too, since the test reads the names through them.
  std::erase_if(_providers, isIt);
  return std::erase_if(kind->second, isIt) > 0;
}

bool AdditionalProvidersManager::HasProvider(std::string_view type, std::string_view name) const {
  const auto kind = _additionalProviders.find(type);
  return kind != _additionalProviders.end() &&
         std::ranges::count(kind->second, name, [](const auto& each) -> std::string_view {
           return each->InternalName;
         }) > 0;
}

const std::string* AdditionalProvidersManager::TryGetValue(std::string_view key) const {
  return FirstValue(_providers, key);
}

const std::string* AdditionalProvidersManager::TryGetValue(std::string_view key,
                                                           std::string_view type) const {
  const auto kind = _additionalProviders.find(type);
  return kind == _additionalProviders.end() ? nullptr : FirstValue(kind->second, key);
}

const std::string* AdditionalProvidersManager::TryGetOwnValue(std::string_view key) const {
  const auto isOwner = [&](const Provider* each) {
    // Every key starts with an empty prefix, so without the first check a provider with no OwnKeys
    // would claim all of them.
    return !each->OwnKeys.empty() && key.starts_with(each->OwnKeys);
  };
  return FirstValue(_providers | std::views::filter(isOwner), key);
}

void AdditionalProvidersManager::SetLanguageCode(std::string_view code) {
  for (Provider* provider : _providers) provider->SetLanguageCode(code);
}

}  // namespace ui
