#pragma once
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/color.h"

namespace ui {
namespace themes {
struct ModuleKeys;
}

// The game's themes, as the player chooses them.
enum class ThemeState { White, Sepia, Black, Color };

// All colours of one theme by name. Files of the assets fill them:
//
//   themes/named_colors.json   the look's own, such as "accent": for White, Sepia, Black and Color
//   themes/palette.json        the places of the game, such as "Settings_ControlColor", and which
//                              of the look's colours they have
//   themes/modules             the same for the modules' places
class ThemeColors {
 public:
  static constexpr int ThemeCount = 4;
  // Those of all themes, by the number of their ThemeState.
  using All = std::array<ThemeColors, ThemeCount>;
  static All Load();
  static All Load(const std::vector<themes::ModuleKeys>& modules);  // which are read already

  // A colour as the files write it: "ink", "shadow 14%", "#FFFFFF 45%". An unknown one is logged,
  // and seen as magenta.
  engine::Color Get(std::string_view text) const;

  // Makes them the present colours: whatever is drawn in one of these names follows.
  void Show() const;

 private:
  std::map<std::string, engine::Color, std::less<>> _colors;
};

}  // namespace ui
