/*
 * Turns the JSON of a language file into a table, or into nothing at the first entry that cannot
 * be used.
 */
#include "ui/localization/localization_data.h"

#include "engine/base/json.h"

namespace ui {

std::optional<LocalizationData> LocalizationData::Read(std::string_view json) {
  using engine::Json;
  const auto document = Json::Parse(json);
  if (!document || !document->As<Json::Object>()) return std::nullopt;
  LocalizationData data;
  const Json* list = document->Find("LocalizationList");
  // No list at all gives an empty table, but a list that is not an array is damage.
  if (!list) return data;
  const auto* entries = list->As<Json::Array>();
  if (!entries) return std::nullopt;

  for (const Json& entry : *entries) {
    const auto text = [&](std::string_view name) {
      const Json* member = entry.Find(name);
      return member ? member->As<std::string>() : nullptr;
    };
    const std::string* key = text("Key");
    const std::string* value = text("Value");
    // A missing value becomes an empty text. emplace refuses a second entry with the same key.
    if (!key || !data.LocalizationDictionary.emplace(*key, value ? *value : "").second)
      return std::nullopt;
  }
  return data;
}

}  // namespace ui
