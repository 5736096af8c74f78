/*
 * Creates the language and font services from their settings files and binds them in the game's
 * container. InstallLanguages has to run before InstallFonts, which asks for the
 * LocalizationController bound there.
 */
#include "ui/localization/install.h"

#include "core/container/project_context.h"
#include "engine/scene/settings.h"
#include "ui/localization/sudoku_localization_listener.h"
#include "ui/localization/tmp_fonts_controller.h"

namespace ui {
namespace {

template <class T>
T Load(const char* file) {
  // When loading yields no value, the service starts with default-constructed settings.
  return engine::LoadSettings<T>(file).value_or(T());
}

}  // namespace

void InstallLanguages(core::ProjectContext& game) {
  auto& texts =
      game.Bind<LocalizationTextFileProvider>(std::make_unique<LocalizationTextFileProvider>(
          Load<LocalizationTextFiles>("settings/languages.json"),
          Load<CultureInfoConfig>("settings/separators.json")));
  // The texts are initialized before the controller that is built on them, and the controller
  // before its listener.
  texts.Initialize();
  auto& languages =
      game.Bind<LocalizationController>(std::make_unique<LocalizationController>(texts));
  languages.Initialize();
  game.Bind<ILocalizationListener>(std::make_unique<SudokuLocalizationListener>(languages));
}

void InstallFonts(core::ProjectContext& game) {
  // An IFontResources service must be available by now as well.
  auto& fonts = game.Bind<TmpFontsController>(std::make_unique<TmpFontsController>(
      core::Service<LocalizationController>(),
      Load<TmpFontsControllerSettings>("settings/fonts.json"),
      TmpFontsControllerSetup{&core::Service<IFontResources>()}));
  fonts.Initialize();
}

}  // namespace ui
