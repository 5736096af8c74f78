/*
 * Keeps the engine's text styles in step with the language. A language change and a finished
 * download both lead to UseFontFile, which gets the styles from the provider, registers them,
 * refreshes the texts and then raises FontsUpdated. _currentFontFileMeta decides in both cases
 * whether there is anything to do.
 */
#include "ui/localization/tmp_fonts_controller.h"

#include "engine/scene/world.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/graphics/text_style.h"

namespace ui {

// Tells every text its style again, since that may look different now.
static void RefreshTexts() {
  const engine::World* world = engine::World::Current();
  if (!world) return;
  const auto refresh = [](const engine::Scene& scene) {
    for (auto* text : scene.Root().GetAllInChildren<engine::Text>())
      text->SetStyle(text->StyleName());
  };
  for (const auto& scene : world->Scenes()) refresh(*scene);
  refresh(world->Persistent());
}

TmpFontsController::TmpFontsController(LocalizationController& localization,
                                       TmpFontsControllerSettings settings,
                                       TmpFontsControllerSetup setup)
    : _localization(localization), _fontsProvider(std::move(settings), setup.ResourcesProvider) {}

TmpFontsController::~TmpFontsController() {
  // Another controller may have been initialized since, and its pointer must stay.
  if (Instance == this) Instance = nullptr;
}

void TmpFontsController::Initialize() {
  Instance = this;
  _fontsProvider.FontsUpdated.Add<&TmpFontsController::OnFontUpdated>(this);
  _localization.OnLanguageChange.Add<&TmpFontsController::OnLanguageChanged>(this);
  // The language was chosen before anyone listened here, so it is applied by hand.
  OnLanguageChanged();
}

void TmpFontsController::OnLanguageChanged() {
  const std::string before = std::exchange(_currentCode, _localization.GetActual());
  const TmpFontFileMeta* meta = _fontsProvider.GetFontFileMeta(_currentCode);
  // Languages that share an entry need no reload. An empty `before` marks the first call, which
  // always goes through, and a null meta never counts as the same file.
  const bool isSame = before == _currentCode || (meta && meta == _currentFontFileMeta);
  if (!before.empty() && isSame) return;
  _currentFontFileMeta = meta;
  UseFontFile();
}

void TmpFontsController::OnFontUpdated(const TmpFontFileMeta& meta) {
  // Addresses can be compared, as the entries stay in the provider's constant list. A download for
  // a language that was left meanwhile changes nothing now.
  if (&meta == _currentFontFileMeta) UseFontFile();
}

void TmpFontsController::UseFontFile() {
  _currentFontFile =
      _currentFontFileMeta ? _fontsProvider.GetFontFile(*_currentFontFileMeta) : TmpFontFile();
  // Must come before RefreshTexts, which has the texts look their styles up again.
  for (const auto& [name, style] : _currentFontFile) engine::text_styles::Set(name, style);
  RefreshTexts();
  FontsUpdated.Raise();
}

const engine::TextStyle* TmpFontsController::GetFont(ProjectFontStyle fontStyle) const {
  const auto found = _currentFontFile.find(engine::EnumName(fontStyle));
  return found == _currentFontFile.end() ? nullptr : &found->second;
}

}  // namespace ui
