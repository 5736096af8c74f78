/*
 * Keeps each value as one text in engine::Preferences and leaves the conversion to ToValueText and
 * FromValueText. The provider owns neither the JSON provider nor the preferences, so both must
 * outlive it.
 */
#include "core/storage/prefs_data_provider.h"

#include <stdexcept>

#include "core/storage/value_text.h"

namespace core {

PrefsDataProvider::PrefsDataProvider(const IJsonProvider* jsonProvider,
                                     engine::Preferences& preferences)
    : _jsonProvider(jsonProvider), _preferences(preferences) {
  if (!jsonProvider) throw std::invalid_argument("jsonProvider");
}

void PrefsDataProvider::Delete(std::string_view key) { _preferences.Delete(key); }
void PrefsDataProvider::DeleteAll() { _preferences.DeleteAll(); }
bool PrefsDataProvider::HasKey(std::string_view key) const { return _preferences.Has(key); }
void PrefsDataProvider::ForceSave() { _preferences.Save(); }

void PrefsDataProvider::WriteValue(std::string_view key, const void* value,
                                   const engine::TypeInfo& type) {
  _preferences.SetText(key, ToValueText(value, type, *_jsonProvider));
}

bool PrefsDataProvider::ReadValue(std::string_view key, void* value,
                                  const engine::TypeInfo& type) const {
  const std::string text = _preferences.GetText(key);
  // An empty text counts as no value: `value` stays untouched, although HasKey may still find the
  // key. FromValueText therefore never sees an empty text.
  if (text.empty()) return false;
  FromValueText(text, value, type, *_jsonProvider);
  return true;
}

}  // namespace core
