#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/packages/qpk_format.h"
#include "engine/base/type_info.h"

namespace awards {

// Which pictures lie together in a package of the live-ops service.
struct AwardsGraphicPackageItem {
  std::string id;          // of the award
  std::string name;        // of the resource
  std::uint32_t hash = 0;  // of that name

  using Described = engine::Fields<&AwardsGraphicPackageItem::id, &AwardsGraphicPackageItem::name,
                                   &AwardsGraphicPackageItem::hash>;
};

struct AwardsGraphicPackage {
  int id = 0;
  std::string updated_at;
  std::string url;  // below the address of each host
  int size = 0;
  core::QpkTextureType in_pack_type = core::QpkTextureType::ETC;
  std::vector<AwardsGraphicPackageItem> awards;

  using Described =
      engine::Fields<&AwardsGraphicPackage::id, &AwardsGraphicPackage::updated_at,
                     &AwardsGraphicPackage::url, &AwardsGraphicPackage::size,
                     &AwardsGraphicPackage::in_pack_type, &AwardsGraphicPackage::awards>;
};

}  // namespace awards
