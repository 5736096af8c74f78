/*
 * Reads each file in the modules' folder as a ModuleKeys, leaving out those that give no settings.
 */
#include "ui/themes/library/module_keys.h"

#include <filesystem>
#include <set>

#include "engine/device/folders.h"
#include "engine/scene/settings.h"

namespace ui::themes {

std::vector<ModuleKeys> ModuleKeys::Load() {
  // With an error code, a folder that can't be opened gives an empty loop instead of an exception.
  std::error_code missing;
  // Sorted by name, as directory order is unspecified and the first module to bring a key keeps
  // it.
  std::set<std::string> files;
  const std::filesystem::path folder = engine::Folders::Get().Assets / "themes/modules";
  for (const auto& entry : std::filesystem::directory_iterator(folder, missing))
    files.insert(entry.path().filename());
  std::vector<ModuleKeys> modules;
  for (const std::string& file : files)
    if (auto module = engine::LoadSettings<ModuleKeys>("themes/modules/" + file))
      modules.push_back(std::move(*module));
  return modules;
}

}  // namespace ui::themes
