#pragma once
#include <map>
#include <stdexcept>
#include <vector>

#include "core/packages/asset_bundle.h"
#include "engine/base/json.h"
#include "files.h"

// What the bundles of modules are made from. All of these throw when something is wrong with that.
namespace online_content {

template <class T>
T ReadRecord(const std::filesystem::path& file) {
  std::string error;
  const auto json = engine::Json::ParseWithComments(Read(file), &error);
  T record{};
  if (!json || !engine::FromJson(*json, &record, engine::TypeOf<T>(), &error))
    throw std::runtime_error(file.string() + ": " + error);
  return record;
}

using Values = std::map<std::string, std::string>;
// Puts values in the place of their names: "{dark}". All else in such brackets stays.
std::string FillIn(std::string text, const Values& values);

void AddAsset(core::AssetBundleWriter& bundle, const std::string& name, const std::string& type,
              const std::string& content);
// Whatever lies in these folders, but not below them. Of files with the same name the first is
// taken. "sun.svg" is a picture, "map.xml" a template, "dark.ThemeSettings.json" a record.
void AddFiles(core::AssetBundleWriter& bundle, const std::vector<std::filesystem::path>& folders,
              const Values& values = {});

// By their keys, and then by language.
using Texts = std::map<std::string, std::map<std::string, std::string>>;
void AddTexts(core::AssetBundleWriter& bundle, const Texts& texts);

}  // namespace online_content
