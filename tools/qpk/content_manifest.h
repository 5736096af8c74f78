#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/fields.h"

namespace qpk {

struct QpkContentCategory {
  std::string Category;  // a folder's path in the content folder
  int Count = 0;         // of the files directly in it

  using Described = engine::Fields<engine::Named<&QpkContentCategory::Category, "category">,
                                   engine::Named<&QpkContentCategory::Count, "count">>;
};

struct QpkContentResource {
  std::string Name;  // under which the game asks for it
  std::string Path;  // of its file in the content folder, with a slash in front

  using Described = engine::Fields<engine::Named<&QpkContentResource::Name, "name">,
                                   engine::Named<&QpkContentResource::Path, "path">>;
};

// What is in a package. The package itself has only numbers in place of names, so this is written
// beside it, for people and for unpacking; the game has no use for it.
struct QpkContentData {
  std::string PackageName;
  bool Compress = true;
  std::vector<QpkContentCategory> Categories;
  std::vector<QpkContentResource> Resources;

  using Described = engine::Fields<engine::Named<&QpkContentData::PackageName, "package_name">,
                                   engine::Named<&QpkContentData::Compress, "compress">,
                                   engine::Named<&QpkContentData::Categories, "categories">,
                                   engine::Named<&QpkContentData::Resources, "resources">>;
};

// "out/Levels.qpk" -> "out/levels-content.json"
std::filesystem::path ManifestPath(const std::filesystem::path& package);

}  // namespace qpk
