/*
 * Turns launch parameters into a run of pictures. Read makes options of the names, Run makes
 * condition strings of the options, and a ScreenCaster applies each of them before it goes through
 * the statistics screens. Language and theme belong to the whole app, so the present ones are
 * noted before the start and put back at the end. The caster is a member because its work goes on
 * after Run has returned.
 */
#include "stats/debug/main_screen_caster_provider.h"

#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "stats/debug/screen_cast_providers.h"
#include "stats/debug/stats_instruction_provider.h"
#include "ui/localization/localization_controller.h"
#include "ui/themes/i_theme_manager.h"

namespace stats {

using core::Service;

namespace {

std::vector<std::string> ListIn(const IScreenCasterProvider::LaunchParams& parameters,
                                const std::string& name) {
  const auto found = parameters.find(name);
  // A missing parameter gives an empty list, which later counts as no choice made.
  if (found == parameters.end()) return {};
  std::vector<std::string> list = core::Split(found->second, ',');
  for (std::string& text : list) text = std::string(core::WithoutBlanks(text));
  return list;
}

// Whatever letters of the name are large.
template <class Enum>
std::optional<Enum> MemberLike(const std::string& name) {
  // Both sides are lowered, so "black" finds Black. A name that fits no member gives nothing, and
  // Read passes over it.
  for (const Enum member : engine::EnumValues<Enum>())
    if (core::ToLower(engine::EnumName(member)) == core::ToLower(name)) return member;
  return std::nullopt;
}

}  // namespace

ScreenCasterOptions MainScreenCasterProvider::Read(const LaunchParams& launchParams) {
  ScreenCasterOptions options{.Locales = ListIn(launchParams, "locales")};
  for (const std::string& name : ListIn(launchParams, "themes"))
    if (const auto theme = MemberLike<ui::ThemeState>(name)) options.Themes.push_back(*theme);
  // The last name that is known wins; an unknown one leaves the type as it was.
  for (const std::string& name : ListIn(launchParams, "screens"))
    options.Type = MemberLike<ScreenType>(name).value_or(options.Type);
  return options;
}

void MainScreenCasterProvider::Run(const LaunchParams& launchParams) {
  ScreenCasterOptions options = Read(launchParams);
  // This leaves before a new caster is made, so a run already going is not disturbed.
  if (options.Type != ScreenType::All && options.Type != ScreenType::OnlyWinScreenStatsModule)
    return;
  auto& localization = Service<ui::LocalizationController>();
  auto& themes = Service<ui::IThemeManager>();
  if (options.Locales.empty()) options.Locales = localization.GetLanguagesListUnique();

  // A condition is a language, or a language and a theme: "de", "de_Black".
  std::vector<std::string> conditions;
  // "de" and "ar" with White and Black give four conditions, "de_White" first and "ar_Black" last.
  for (const std::string& locale : options.Locales) {
    if (options.Themes.empty()) conditions.push_back(locale);
    for (const ui::ThemeState theme : options.Themes)
      conditions.push_back(locale + "_" + engine::EnumName(theme));
  }
  const auto apply = [&localization, &themes](const std::string& condition) {
    // In "de_Black" the cut is at 2, which leaves "de" and "Black". In "de" nothing is found, and
    // min brings the result down to the length, 2, so the theme is not touched.
    const std::size_t end = std::min(condition.find('_'), condition.size());
    localization.SetLanguage(condition.substr(0, end));
    if (end < condition.size())
      themes.SetTheme(*engine::EnumFrom<ui::ThemeState>(condition.substr(end + 1)));
  };
  // Written in the form of a condition, so that apply can also bring it back.
  const std::string before =
      localization.GetActual() + "_" + engine::EnumName(themes.CurrentTheme());
  _caster = std::make_unique<ScreenCaster>(
      std::make_shared<EngineScreenshotMaker>(),
      std::make_shared<LocalizationConditions>(std::move(conditions), apply),
      std::make_shared<CommonScreenPathProvider>(true));
  // Captured by copy, since the locals of Run are gone when the last picture is taken.
  _caster->Finished = [apply, before] { apply(before); };
  _caster->StartMenuIteration(std::make_shared<StatsInstructionProvider>(
      Service<StatsManager>(), Service<ui::IWindowsManager>()));
}

}  // namespace stats
