#include "core/storage/data_folders.h"

#include "engine/device/folders.h"

namespace core {
namespace {

// Content lies beside the player's data, so that both can be removed on their own.
std::filesystem::path Resources() {
  std::filesystem::path persistent = engine::Folders::Get().Persistent;
  if (!persistent.has_filename()) persistent = persistent.parent_path();  // "data/" is "data"
  return persistent.parent_path() / "OrvaneData" / "resources";
}

}  // namespace

std::filesystem::path SaveDirectory() { return engine::Folders::Get().Persistent / "save"; }
std::filesystem::path OpsSaveDirectory() { return SaveDirectory() / "ops"; }
std::filesystem::path GameResources() { return Resources() / "game"; }
std::filesystem::path OpsResources() { return Resources() / "ops"; }

}  // namespace core
