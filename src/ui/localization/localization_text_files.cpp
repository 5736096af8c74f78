/*
 * Tells which codes a language file answers to, and builds a list of files from a package.
 * FromBundle loads the tables at once and puts them behind Read, so that a provider gets them in
 * the same way as the game's assets.
 */
#include "ui/localization/localization_text_files.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "core/packages/asset_bundle.h"
#include "core/util/collection_extensions.h"
#include "engine/base/files.h"
#include "engine/device/folders.h"
#include "engine/draw/text/font_library.h"

namespace ui {

std::string LocalizationTextFile::Code() const {
  return LanguageCode.substr(0, LanguageCode.find(','));
}

std::vector<std::string> LocalizationTextFile::LanguageCodes() const {
  std::vector<std::string> codes;
  // With "ptbr,pt" the place goes 0, 5, 8 and the loop ends. The min matters for the last code:
  // npos + 1 would be 0, and the loop would start again without end.
  for (std::size_t at = 0; at < LanguageCode.size();) {
    const std::size_t comma = std::min(LanguageCode.find(',', at), LanguageCode.size());
    codes.push_back(LanguageCode.substr(at, comma - at));
    at = comma + 1;
  }
  for (const LocalizationLanguage& language : Languages) core::AddOnce(codes, language.ToString());
  return codes;
}

std::string LocalizationTextFile::FileCode() const {
  return std::filesystem::path(File).stem().string();
}

std::optional<std::string> LocalizationTextFiles::ReadAsset(const std::string& file) {
  return engine::ReadText(engine::Folders::Get().Assets / file);
}

LocalizationTextFiles LocalizationTextFiles::FromBundle(core::AssetBundle& package) {
  LocalizationTextFiles files;
  std::map<std::string, std::string> tables;
  for (const auto& [name, type] : package.Assets()) {
    if (type != "Texts" && type != "Font") continue;
    auto content = package.Load(type, name);
    if (!content) return {};
    if (type == "Font") {
      engine::FontLibrary::Get().Add(name, std::move(*content));
      continue;
    }
    tables[name] = engine::ToText(*content);
    // The asset's name gives the codes and is the key for Read as well. These files have no
    // Languages and none is the default, so they are found by code, not through
    // LocalizationFileSelector.
    files.FilesList.push_back({.Languages = {}, .LanguageCode = name, .File = name});
  }
  // The function owns the tables, so reading needs the package no more.
  files.Read = [tables = std::move(tables)](const std::string& name) {
    const auto found = tables.find(name);
    return found == tables.end() ? std::nullopt : std::optional(found->second);
  };
  return files;
}

}  // namespace ui
