#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/packages/qpk_package_parser.h"
#include "core/packages/qpk_package_writer.h"
#include "engine/base/type_info.h"

namespace core {

// What a module downloads in one piece: named assets of several types, as data only.
// docs/content.md lists the types.
//
//   auto bundle = AssetBundle::Open(path);
//   if (const auto picture = bundle ? bundle->Load("Sprite") : std::nullopt) Show(*picture);
class AssetBundle {
 public:
  struct Asset {
    std::string Name, Type;
    using Described = engine::Fields<&Asset::Name, &Asset::Type>;
  };

  // Nothing when it is no bundle.
  static std::optional<AssetBundle> Open(const std::filesystem::path& file);
  static std::optional<AssetBundle> Open(engine::Bytes content);

  const std::vector<Asset>& Assets() const { return _assets; }
  // The first asset of a type, or the one of that name; nothing when there is none, or when it is
  // damaged.
  std::optional<engine::Bytes> Load(std::string_view type, std::string_view name = {});
  // The same as a record, out of its JSON. Nothing, and a line in the log, when it can't be had.
  template <class T>
  std::optional<T> LoadRecord(std::string_view type, std::string_view name = {}) {
    T record{};
    return LoadRecord(type, name, &record, engine::TypeOf<T>()) ? std::optional(std::move(record))
                                                                : std::nullopt;
  }

 private:
  friend class AssetBundleWriter;
  // Assets of different types may share a name.
  static std::string ResourceOf(const Asset& asset) { return asset.Type + "/" + asset.Name; }
  static constexpr const char* ListResource = "assets";

  static std::optional<AssetBundle> Open(QPKPackageParser package);
  bool LoadRecord(std::string_view type, std::string_view name, void* record,
                  const engine::TypeInfo& info);

  QPKPackageParser _package;
  std::vector<Asset> _assets;
};

class AssetBundleWriter {
 public:
  // False, and nothing is added, when there is one already, or when it is too long.
  [[nodiscard]] bool Add(AssetBundle::Asset asset, const engine::Bytes& content);
  engine::Bytes ToBytes() const;

 private:
  QPKPackageWriter _package;
  std::vector<AssetBundle::Asset> _assets;
};

}  // namespace core
