/*
 * Finds a package's manifest beside it, lowering only the letters A to Z, so the locale plays no
 * part.
 */
#include "content_manifest.h"

#include <algorithm>

namespace qpk {

std::filesystem::path ManifestPath(const std::filesystem::path& package) {
  std::string name = package.stem().string();
  std::ranges::transform(name, name.begin(), [](char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
  });
  return package.parent_path() / (name + "-content.json");
}

}  // namespace qpk
