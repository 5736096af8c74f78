#include "liveops/content/live_ops_localization_settings.h"

#include <map>

#include "engine/draw/text/font_library.h"

namespace liveops {

std::shared_ptr<const LiveOpsLocalizationSettings> LiveOpsLocalizationSettings::Load(
    core::AssetBundle& package) {
  const auto settings = std::make_shared<LiveOpsLocalizationSettings>();
  std::map<std::string, std::string> tables;
  for (const auto& [name, type] : package.Assets()) {
    if (type != "Texts" && type != "Font") continue;
    auto content = package.Load(type, name);
    if (!content) return nullptr;
    if (type == "Font") {
      engine::FontLibrary::Get().Add(name, std::move(*content));
      continue;
    }
    tables[name] = engine::ToText(*content);
    settings->Languages.FilesList.push_back({.Languages = {}, .LanguageCode = name, .File = name});
  }
  settings->Languages.Read = [tables = std::move(tables)](const std::string& name) {
    const auto found = tables.find(name);
    return found == tables.end() ? std::nullopt : std::optional(found->second);
  };
  return settings->Languages.FilesList.empty() ? nullptr : settings;
}

std::vector<std::string> LiveOpsLocalizationSettings::GetLanguages() const {
  std::vector<std::string> codes;
  for (const ui::LocalizationTextFile& file : Languages.FilesList) codes.push_back(file.Code());
  return codes;
}

}  // namespace liveops
