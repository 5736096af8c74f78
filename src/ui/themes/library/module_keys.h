#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/fields.h"
#include "engine/draw/pictures/sprite.h"

namespace ui::themes {

// A file of assets/themes/modules: what a module's screens look like, whatever the theme is. Its
// colours are written as in themes/palette.json.
struct ModuleKeys {
  std::map<std::string, std::string> Colors;
  std::map<std::string, engine::Sprite> Sprites;
  std::map<std::string, bool> States;
  using Described = engine::Fields<&ModuleKeys::Colors, &ModuleKeys::Sprites, &ModuleKeys::States>;

  static std::vector<ModuleKeys> Load();
};

}  // namespace ui::themes
