/*
 * Keeps a list of assets inside a QPK package, as a JSON resource beside the assets themselves.
 * Opening parses that list once; a load searches it for type and name, then fetches the bytes from
 * the package under the name both sides build with ResourceOf. The writer packs each content at
 * once but holds the list back until ToBytes.
 */
#include "core/packages/asset_bundle.h"

#include <algorithm>
#include <set>

#include "core/packages/hash_value.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace core {

std::optional<AssetBundle> AssetBundle::Open(const std::filesystem::path& file) {
  QPKPackageParser package;
  return package.Initialize(file) ? Open(std::move(package)) : std::nullopt;
}

std::optional<AssetBundle> AssetBundle::Open(engine::Bytes content) {
  QPKPackageParser package;
  return package.Initialize(std::move(content)) ? Open(std::move(package)) : std::nullopt;
}

std::optional<AssetBundle> AssetBundle::Open(QPKPackageParser package) {
  // A list that is missing or damaged becomes empty text, which is no JSON, so the check below
  // refuses it too.
  const engine::Bytes list = package.ResourceBytes(ListResource).value_or(engine::Bytes());
  auto assets = engine::FromJson<std::vector<Asset>>(engine::ToText(list));
  if (!assets) return std::nullopt;
  // Each is there once, so that all together are as long as the package says.
  std::set<std::uint32_t> resources;
  // Hashes are compared, not names: the package finds resources by hash, so two names with one
  // hash would both get the first one's bytes.
  for (const Asset& asset : *assets)
    if (!resources.insert(HashValue::Hash(ResourceOf(asset))).second) return std::nullopt;
  AssetBundle bundle;
  bundle._package = std::move(package);
  bundle._assets = std::move(*assets);
  return bundle;
}

std::optional<engine::Bytes> AssetBundle::Load(std::string_view type, std::string_view name) {
  // Without a name the first asset of the type in list order wins.
  const auto found = std::ranges::find_if(_assets, [&](const Asset& asset) {
    return asset.Type == type && (name.empty() || asset.Name == name);
  });
  return found == _assets.end() ? std::nullopt : _package.ResourceBytes(ResourceOf(*found));
}

bool AssetBundle::LoadRecord(std::string_view type, std::string_view name, void* record,
                             const engine::TypeInfo& info) {
  // Stays as it is when Load returns nothing, because FromJson does not run then.
  std::string error = "is missing";
  const auto text = Load(type, name);
  if (text && engine::FromJson(engine::ToText(*text), record, info, &error)) return true;
  engine::LogError("[bundle] " + std::string(type) + " " + std::string(name) + ": " + error);
  return false;
}

bool AssetBundleWriter::Add(AssetBundle::Asset asset, const engine::Bytes& content) {
  // The package goes first, so that an asset it refuses never gets into the list.
  if (!_package.AddResource(AssetBundle::ResourceOf(asset), content)) return false;
  _assets.push_back(std::move(asset));
  return true;
}

engine::Bytes AssetBundleWriter::ToBytes() const {
  // The list goes into a copy: the writer can take more assets afterwards and be asked again.
  QPKPackageWriter package = _package;
  const std::string list = engine::ToJson(_assets);
  if (!package.AddResource(AssetBundle::ListResource, {list.begin(), list.end()})) return {};
  return package.ToBytes();
}

}  // namespace core
