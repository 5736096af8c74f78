#pragma once
#include <map>
#include <typeindex>

#include "stats/debug/screen_caster.h"
#include "ui/themes/theme_colors.h"

namespace stats {

// Which screens are wanted.
enum class ScreenType {
  All,
  RateUs,
  OnlyGameScreen,
  OnlyGameInfo,
  OnlySelector,
  OnlyDcAndInterAnims,
  OnlyMathPuzzle,
  OnlyWinScreenStatsModule,
  Tournaments,
  CrossPromo,
  SmartHints
};

struct ScreenCasterOptions {
  std::vector<std::string> Locales;    // none: every language
  std::vector<ui::ThemeState> Themes;  // none: the present one
  ScreenType Type = ScreenType::All;
};

// How a screen is to be shown for its picture.
enum class InstructionConfigFeature { None, MathPuzzle, Tournaments, CrossPromo };
struct InstructionConfig {
  bool IsSpecial = false, IsOnlyMainScreen = false, IsOnlyPopup = false;
  int Variant = 0;
  InstructionConfigFeature Feature = InstructionConfigFeature::None;
};
struct MainMenuWindowScreencastSettings {
  std::string TdgBannerMessage;
  std::optional<std::type_index> ActiveBanner;
};

// Takes the pictures of a module. This class itself has none.
class IScreenCasterProvider {
 public:
  using LaunchParams = std::map<std::string, std::string>;
  virtual ~IScreenCasterProvider() = default;
  virtual void Run(const LaunchParams&) {}
};

// {"locales": "de,ar", "themes": "white,black", "screens": "all"}. What the statistics can say of a
// win is all that it knows how to show.
class MainScreenCasterProvider : public IScreenCasterProvider {
 public:
  static ScreenCasterOptions Read(const LaunchParams& launchParams);
  void Run(const LaunchParams& launchParams) override;

 private:
  std::unique_ptr<ScreenCaster> _caster;
};

}  // namespace stats
