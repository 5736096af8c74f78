#include "ui/themes/install.h"

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "ui/themes/theme_manager.h"

namespace ui {

void InstallThemes(core::ProjectContext& game) {
  auto& modules = game.Bind<themes::ThemeManager>(std::make_unique<themes::ThemeManager>());
  modules.Init(&core::Service<core::IDataProvider>(), themes::ThemesCatalog::Load());
  game.Bind<IThemeManager>(std::make_unique<ThemeManager>(modules));
}

}  // namespace ui
