/*
 * Loads an old settings file once, when constructed, and answers all questions from a map of
 * texts. The key is the kind together with the name, so a number is never found as a string. Texts
 * become numbers only when asked for, and whatever is missing or can't be read gives the caller's
 * default or nothing.
 */
#include "migration/android/pref_utils.h"

#include <pugixml.hpp>

#include "core/util/text_extensions.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "migration/save_rows.h"

namespace migration {

namespace fs = std::filesystem;

PrefUtils::PrefUtils(const fs::path& folder, const std::string& preferencesFileName) {
  constexpr std::uintmax_t Largest = 16 << 20;
  const fs::path file = folder / (preferencesFileName + ".xml");
  std::error_code error;
  _exists = fs::is_regular_file(file, error);
  // The file counts as existing even when it is too large, that is above 16 MiB, or can't be read.
  // Its values are then simply missing. If the size can't be told, file_size gives the largest
  // number, which ends here too.
  if (!_exists || fs::file_size(file, error) > Largest) return;
  const auto text = engine::ReadText(file);
  if (!text) return;
  pugi::xml_document document;
  const auto result = document.load_buffer(text->data(), text->size());
  // A broken file is only logged. What pugixml has read up to the error is still used.
  if (!result) engine::LogWarning(file.string() + ": " + result.description());
  for (const pugi::xml_node& value : document.child("map")) {
    const std::string kind = value.name();
    // A string stands between its tags, other kinds in the attribute "value". If a name comes
    // twice for a kind, the last one wins.
    _values[{kind, value.attribute("name").value()}] =
        kind == "string" ? value.text().get() : value.attribute("value").value();
  }
}

std::optional<engine::DateTime> PrefUtils::EngineTime(const core::IDataProvider& data,
                                                      const fs::path& folder,
                                                      const std::string& key) {
  // The current store goes first, and the old file is opened only when the key is not there.
  const std::string text = data.HasKey(key)
                               ? data.GetValue<std::string>(key)
                               : PrefUtils(folder, EngineFileName).GetString(key).value_or("");
  const auto ticks = core::ParseInteger(text);
  // The range is checked before a time is made of the number.
  if (!ticks || *ticks < 0 || *ticks > engine::DateTime::LastTick) return std::nullopt;
  const engine::DateTime time{*ticks};
  return IsTime(time.UnixSeconds()) ? std::optional(time) : std::nullopt;
}

bool PrefUtils::GetBoolean(const std::string& key, bool otherwise) const {
  const auto found = _values.find({"boolean", key});
  // Only "true" is true. The default is for a missing value, not for an odd one.
  return found == _values.end() ? otherwise : found->second == "true";
}

std::optional<std::int64_t> PrefUtils::GetNumber(const char* kind, const std::string& key) const {
  const auto found = _values.find({kind, key});
  return found == _values.end() ? std::nullopt : core::ParseInteger(found->second);
}

int PrefUtils::GetInt(const std::string& key, int otherwise) const {
  const auto number = GetNumber("int", key);
  // 3000000000 doesn't fit an int, so it gives the default and not a wrapped number.
  return number && std::in_range<int>(*number) ? static_cast<int>(*number) : otherwise;
}

std::int64_t PrefUtils::GetLong(const std::string& key, std::int64_t otherwise) const {
  return GetNumber("long", key).value_or(otherwise);
}

std::optional<std::string> PrefUtils::GetString(const std::string& key) const {
  const auto found = _values.find({"string", key});
  // An empty string that is there differs from a missing one, which is nothing.
  return found == _values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace migration
