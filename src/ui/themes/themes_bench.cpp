/*
 * Measures a change of theme with many parts on the screen that have to follow it. The world, the
 * modules and the manager are set up outside the timed loop, and the colour of the texts is
 * checked after it, so that a run in which they did not follow counts as an error.
 */
#include <benchmark/benchmark.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "ui/themes/library/themed_elements.h"
#include "ui/themes/theme_manager.h"

namespace {

using namespace ui;

// 500 parts that follow the theme, half by the name of a colour and half by a component of their
// own.
void TheThemeChanges(benchmark::State& state) {
  engine::World world;
  engine::Preferences preferences;
  core::JsonProvider json;
  core::PrefsDataProvider data(&json, preferences);
  themes::ThemeManager modules;
  modules.Init(&data, themes::ThemesCatalog::Load());
  ThemeManager manager(modules, preferences);

  const auto part = engine::Template::Parse(R"(
      <node><Box color="Settings_HeaderColor"/>
        <node><Text color="#000"/><ThemedColorCommon key="Label"/></node>
      </node>)", "part", nullptr);
  for (int i = 0; i < 250; ++i) part->Instantiate(nullptr);

  bool isDark = false;
  // The flag is turned before it is read, so the first round goes from White to Black and no round
  // repeats the theme before it.
  for (auto _ : state) manager.SetTheme((isDark = !isDark) ? ThemeState::Black : ThemeState::White);
  const auto ink = manager.CurrentThemePalette().GetColor(PaletteColors::Settings_TextColor);
  for (const auto* text : world.Persistent().Root().GetAllInChildren<engine::Text>())
    if (text->GetPaint().Get() != ink) state.SkipWithError("a text has kept its colour");
  state.counters["nodes"] = world.NodeCount();
}
BENCHMARK(TheThemeChanges)->Unit(benchmark::kMicrosecond);

}  // namespace
