#include "awards/pictures/graphics_packages.h"

#include <algorithm>

#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "engine/device/folders.h"

namespace awards {

std::filesystem::path GraphicsPackages::FileOf(int packageId) {
  return engine::Folders::Get().Persistent / "Awards/Graphics" / std::to_string(packageId);
}

std::optional<GraphicsPackages::Place> GraphicsPackages::GetPath(const std::string& awardId) const {
  std::error_code error;
  for (const auto& [id, package] : _manager.Data().GraphicsPackages) {
    const auto item = std::ranges::find(package.awards, awardId, &AwardsGraphicPackageItem::id);
    if (item != package.awards.end() && std::filesystem::exists(FileOf(id), error))
      return Place{id, FileOf(id), item->hash};
  }
  return std::nullopt;
}

bool GraphicsPackages::Store(AwardsGraphicPackage package, const engine::Bytes& content) {
  core::QPKPackageParser pictures;
  if (!pictures.Initialize(content) || !pictures.IsWhole()) return false;
  for (AwardsGraphicPackageItem& item : package.awards) {
    if (item.hash == 0) item.hash = core::HashValue::Hash(item.name);
    if (!pictures.ContainsHash(item.hash)) return false;
  }
  if (!engine::WriteWhole(FileOf(package.id), content)) return false;
  _manager.Data().GraphicsPackages[package.id] = std::move(package);
  _manager.Save();
  return true;
}

void GraphicsPackages::Drop(int packageId) {
  std::error_code ignored;
  std::filesystem::remove(FileOf(packageId), ignored);
  _manager.Data().GraphicsPackages.erase(packageId);
  _manager.Save();
}

}  // namespace awards
