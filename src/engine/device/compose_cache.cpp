/*
 * Points libX11 to a cache folder of the game's own through an environment variable while the
 * object lives. A variable that is already set, even to nothing, is left alone.
 */
#include "engine/device/compose_cache.h"

#include <cstdlib>

#include "engine/device/folders.h"

namespace engine {
namespace {

constexpr const char* CacheVariable = "XCOMPOSECACHE";

}  // namespace

ComposeCache::ComposeCache() : _isOurs(!std::getenv(CacheVariable)) {
  if (!_isOurs) return;
  const std::filesystem::path folder = Folders::Get().Cache / "compose";
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  // Where others can write, nothing is read.
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored);
  // setenv copies the text, so the path may end with this constructor.
  setenv(CacheVariable, folder.c_str(), true);
}

ComposeCache::~ComposeCache() {
  if (_isOurs) unsetenv(CacheVariable);
}

}  // namespace engine
