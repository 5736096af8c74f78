/*
 * Opens a pack at its first read and serves later reads from the same parser, until
 * ReleaseResource() drops it.
 */
#include "daily_challenge/content/qpk_resource_manager.h"

#include <stdexcept>

namespace daily_challenge {

std::optional<engine::Bytes> QPKResourceManager::GetResourceBytes(const std::string& fileName,
                                                                  std::uint32_t assetHash) {
  auto package = _packages.find(fileName);
  if (package == _packages.end()) {
    core::QPKPackageParser opened;
    const auto path = _cache.GetFilePath(fileName);
    // Throws before anything is stored, so a pack that failed to open is tried again on the next
    // call.
    if (!path || !opened.Initialize(*path))
      throw std::runtime_error("[QPKResourceManager] Cant create parser for path: " + fileName);
    package = _packages.emplace(fileName, std::move(opened)).first;
  }
  return package->second.ResourceBytes(assetHash);
}

}  // namespace daily_challenge
