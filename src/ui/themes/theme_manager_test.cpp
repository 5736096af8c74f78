/*
 * Tests the game's theme manager together with that of the modules, both on the same preferences.
 * Restart builds the two anew over this storage, as a new run would, which shows what was really
 * kept. The palettes told by ThemeChanged are gathered in told, and bar gives the last style of
 * the status bar.
 */
#include "ui/themes/theme_manager.h"

#include <gtest/gtest.h>

#include "core/container/project_context.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/draw/palette.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;

struct StatusBar : IStatusBar {
  void SetStatusBar(StatusBarStyle style) override { Style = style; }
  StatusBarStyle Style = StatusBarStyle::Default;
};

StatusBar* bar = nullptr;
class Services : public core::ProjectContext {
  void InitContainer() override { bar = &Bind<IStatusBar>(std::make_unique<StatusBar>()); }
};

class ThemeManagerTest : public engine::TestScreen {
 protected:
  ThemeManagerTest() {
    // The container has to hold the status bar before a theme is set, as SetTheme passes over a
    // missing one.
    engine::Node::MakeRoot().Add<Services>();
    Restart();
  }

  void Restart() {
    // The manager refers to the modules, so it goes before they are replaced.
    manager.reset();
    modules = std::make_unique<themes::ThemeManager>();
    modules->Init(&data, themes::ThemesCatalog::Load());
    manager = std::make_unique<ui::ThemeManager>(*modules, preferences);
    manager->ThemeChanged.Add(&world, [&](const IPalette& palette) { told.push_back(&palette); });
  }

  // Members are destroyed from the last to the first, so both managers end before the storage that
  // they use.
  engine::Preferences preferences;
  core::JsonProvider json;
  core::PrefsDataProvider data{&json, preferences};
  std::unique_ptr<themes::ThemeManager> modules;
  std::unique_ptr<ui::ThemeManager> manager;
  std::vector<const IPalette*> told;
};

TEST_F(ThemeManagerTest, AThemeIsShownToldAndKept) {
  EXPECT_EQ(manager->CurrentTheme(), ThemeState::White);
  const auto ground = engine::Paint::Named("BackgroundColor");
  const auto modulesGround = engine::Paint::Named("Background");
  const engine::Color white = ground.Get();

  manager->SetTheme(ThemeState::Black);
  // The repeated call must not be told again: one entry in told is expected for the two calls.
  manager->SetTheme(ThemeState::Black);
  EXPECT_EQ(told, std::vector{&manager->CurrentThemePalette()});
  EXPECT_EQ(ground.Get(), manager->CurrentThemePalette().GetColor(PaletteColors::BackgroundColor));
  EXPECT_NE(ground.Get(), white);
  EXPECT_EQ(modulesGround.Get(), ground.Get());
  EXPECT_EQ(themes::ThemeManager::ThemeName(), "Black");
  EXPECT_EQ(bar->Style, StatusBarStyle::Light);
  EXPECT_EQ(preferences.GetInteger("Theme"), 2);

  Restart();
  EXPECT_EQ(manager->CurrentTheme(), ThemeState::Black);
  EXPECT_EQ(modules->Theme(), 2);
}

TEST_F(ThemeManagerTest, ModulesDoNotTellColorFromWhite) {
  int modulesTold = 0;
  themes::ThemeManager::OnThemeChanged.Add(&world, [&] { ++modulesTold; });
  manager->SetTheme(ThemeState::Color);
  // White and Color both stand for 0 among the modules' themes, so nothing changes for them until
  // Sepia, which is 1.
  EXPECT_EQ(modulesTold, 0);
  EXPECT_EQ(told.size(), 1u);
  EXPECT_EQ(bar->Style, StatusBarStyle::Dark);
  manager->SetTheme(ThemeState::Sepia);
  EXPECT_EQ(modulesTold, 1);
}

TEST_F(ThemeManagerTest, WhatIsStoredMayBeDamaged) {
  manager->SetTheme(ThemeState::Sepia);
  preferences.SetInteger("Theme", 7);
  Restart();
  EXPECT_EQ(manager->CurrentTheme(), ThemeState::White);
  // The default of -1 tells a stored 0 from a missing value.
  EXPECT_EQ(preferences.GetInteger("Theme", -1), 0);
  EXPECT_EQ(modules->Theme(), 1) << "the modules' theme is stored apart";

  // The text breaks off in the middle of the JSON, so the modules cannot read their theme and
  // begin with 0.
  preferences.SetText(themes::ThemeManager::DataKey, "{\"CurrentTheme\":");
  Restart();
  EXPECT_EQ(modules->Theme(), 0);
}

}  // namespace
