#pragma once
#include "awards/store/awards_manager.h"
#include "core/content/pack_folder.h"

namespace awards {

// Pictures of events' awards, many in a package. Each package is a file of its own; the awards'
// record says what lies in it.
class GraphicsPackages {
 public:
  explicit GraphicsPackages(AwardsManager& manager) : _manager(manager) {}

  struct Place {
    int PackageId;
    std::filesystem::path File;
    std::uint32_t Hash;  // of the picture's name in it
  };
  // Nothing while the picture is yet to be downloaded.
  std::optional<Place> GetPath(const std::string& awardId) const;

  // False when it is not on the disk now: that has no room, or the package lacks a picture.
  bool Store(AwardsGraphicPackage package, const engine::Bytes& content);
  // It turned out to be of no use, and is to be downloaded anew.
  void Drop(int packageId);

 private:
  static core::PackFolder Files();

  AwardsManager& _manager;
};

}  // namespace awards
