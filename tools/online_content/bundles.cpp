/*
 * Turns folders of files and tables of texts into the named and typed assets of a bundle. AddFiles
 * and AddTexts both end in AddAsset, which throws if the bundle refuses one; on the way FillIn
 * puts values into templates and records, but not into pictures.
 */
#include "bundles.h"

namespace online_content {

namespace fs = std::filesystem;

std::string FillIn(std::string text, const Values& values) {
  for (const auto& [name, value] : values) {
    const std::string blank = "{" + name + "}";
    // Goes on behind the value just put in, so a value that holds its own name can't loop for
    // ever. Names are taken in the map's order: "{b}" inside the value of "a" is still filled,
    // "{a}" inside that of "b" stays.
    for (std::size_t at = 0; (at = text.find(blank, at)) != text.npos; at += value.size())
      text.replace(at, blank.size(), value);
  }
  return text;
}

void AddAsset(core::AssetBundleWriter& bundle, const std::string& name, const std::string& type,
              const std::string& content) {
  if (!bundle.Add({name, type}, engine::ToBytes(content)))
    throw std::runtime_error("there is a second " + type + " " + name + ", or it is too large");
}

void AddFiles(core::AssetBundleWriter& bundle, const std::vector<fs::path>& folders,
              const Values& values) {
  std::map<std::string, fs::path> files;  // in an order that is the same everywhere
  for (const fs::path& folder : folders)
    for (const fs::directory_entry& entry : fs::directory_iterator(folder))
      if (entry.is_regular_file()) files.emplace(entry.path().filename().string(), entry.path());
  for (const auto& [fileName, file] : files) {
    const std::string name = file.stem().string(), kind = file.extension().string();
    // A record's type stands behind the last point of its name; "ThemeSettings.json" has no such
    // point and becomes a record of that type with an empty name.
    const std::size_t point = name.rfind('.');
    if (kind == ".svg")
      AddAsset(bundle, name, "Sprite", Read(file));
    else if (kind == ".xml")
      AddAsset(bundle, name, "Template", FillIn(Read(file), values));
    else if (kind == ".json" && name != "look")
      AddAsset(bundle, point == name.npos ? "" : name.substr(0, point),
               name.substr(point == name.npos ? 0 : point + 1), FillIn(Read(file), values));
  }
}

namespace {

struct Text {
  std::string Key, Value;
  using Described = engine::Fields<&Text::Key, &Text::Value>;
};

}  // namespace

void AddTexts(core::AssetBundleWriter& bundle, const Texts& texts) {
  // Turned round to go by language first, as each language gets one asset.
  std::map<std::string, std::vector<Text>> languages;
  for (const auto& [key, text] : texts)
    for (const auto& [language, value] : text) languages[language].push_back({key, value});
  for (const auto& [language, list] : languages)
    AddAsset(bundle, language, "Texts", "{\"LocalizationList\": " + engine::ToJson(list) + "}");
}

}  // namespace online_content
