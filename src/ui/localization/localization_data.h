#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace ui {

// The texts of one language by their keys.
struct LocalizationData {
  std::map<std::string, std::string, std::less<>> LocalizationDictionary;

  // Reads a language file:
  //   {"LocalizationList": [{"Key": "common_ok", "Value": "OK"}, ...]}
  // Nothing when it is damaged, and also when a key is missing or stands there twice: half a
  // language would go unnoticed.
  static std::optional<LocalizationData> Read(std::string_view json);
};

}  // namespace ui
