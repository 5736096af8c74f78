#pragma once
#include "engine/base/event.h"
#include "ui/localization/localization_controller.h"
#include "ui/localization/project_font_style.h"
#include "ui/localization/tmp_fonts_provider.h"

namespace ui {

struct TmpFontsControllerSetup {
  IFontResources* ResourcesProvider = nullptr;
};

// Gives every text style the letters of the player's language. Texts follow by themselves; letters
// that a style's font lacks come from the system's own fonts.
class TmpFontsController : public engine::Trackable {
 public:
  // The one that was initialized last; null before.
  static inline TmpFontsController* Instance = nullptr;

  TmpFontsController(LocalizationController& localization, TmpFontsControllerSettings settings,
                     TmpFontsControllerSetup setup = {});
  ~TmpFontsController() override;
  void Initialize();

  // How a style is written now; null when the language has none.
  const engine::TextStyle* GetFont(ProjectFontStyle fontStyle) const;
  engine::Event<> FontsUpdated;

 private:
  void OnLanguageChanged();
  void OnFontUpdated(const TmpFontFileMeta& meta);
  void UseFontFile();

  LocalizationController& _localization;
  TmpFontsProvider _fontsProvider;
  TmpFontFile _currentFontFile;
  const TmpFontFileMeta* _currentFontFileMeta = nullptr;
  std::string _currentCode;
};

}  // namespace ui
