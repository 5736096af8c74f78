/*
 * Loads the modules' keys and the themes' colours once and hands the same colours to both
 * managers. The modules' manager is bound and initialised first, because the game's own is built
 * upon it.
 */
#include "ui/themes/install.h"

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "ui/themes/library/module_keys.h"
#include "ui/themes/theme_manager.h"

namespace ui {

void InstallThemes(core::ProjectContext& game) {
  auto& modules = game.Bind<themes::ThemeManager>(std::make_unique<themes::ThemeManager>());
  const auto keys = themes::ModuleKeys::Load();
  const ThemeColors::All colors = ThemeColors::Load(keys);
  modules.Init(&core::Service<core::IDataProvider>(), themes::ThemesCatalog::Of(keys, colors));
  game.Bind<IThemeManager>(
      std::make_unique<ThemeManager>(modules, engine::Preferences::Get(), colors));
}

}  // namespace ui
