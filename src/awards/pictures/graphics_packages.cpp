/*
 * Keeps downloaded packages as files named by their ids, and beside them a record in the awards'
 * data of what each one holds. Store adds both and Drop removes both, while GetPath wants both
 * before it names a place to read from.
 */
#include "awards/pictures/graphics_packages.h"

#include <algorithm>

#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "engine/device/folders.h"

namespace awards {

core::PackFolder GraphicsPackages::Files() {
  return core::PackFolder(engine::Folders::Get().Persistent / "Awards/Graphics");
}

std::optional<GraphicsPackages::Place> GraphicsPackages::GetPath(const std::string& awardId) const {
  const core::PackFolder files = Files();
  for (const auto& [id, package] : _manager.Data().GraphicsPackages) {
    const auto item = std::ranges::find(package.awards, awardId, &AwardsGraphicPackageItem::id);
    const std::string file = std::to_string(id);
    // A record whose file is gone counts as not downloaded, and the search goes on.
    if (item != package.awards.end() && files.Has(file))
      return Place{id, *files.PathOf(file), item->hash};
  }
  return std::nullopt;
}

bool GraphicsPackages::Store(AwardsGraphicPackage package, const engine::Bytes& content) {
  core::QPKPackageParser pictures;
  if (!pictures.Initialize(content)) return false;
  for (AwardsGraphicPackageItem& item : package.awards) {
    // A hash of zero is replaced by that of the name and saved so, since GetPath hands it out as
    // the key for reading.
    if (item.hash == 0) item.hash = core::HashValue::Hash(item.name);
    if (!pictures.ContainsHash(item.hash)) return false;
  }
  // The file goes first: when it can't be saved, the record stays as it was.
  if (!Files().Save(std::to_string(package.id), content)) return false;
  _manager.Data().GraphicsPackages[package.id] = std::move(package);
  _manager.Save();
  return true;
}

void GraphicsPackages::Drop(int packageId) {
  Files().Remove(std::to_string(packageId));
  _manager.Data().GraphicsPackages.erase(packageId);
  _manager.Save();
}

}  // namespace awards
