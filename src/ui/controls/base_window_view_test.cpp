/*
 * Checks that a window view is coloured at every Init and at each change of theme, and disposed of
 * once. The project container is a small one made for the test, with a theme manager that knows a
 * single palette, and the view under test only counts its calls.
 */
#include "ui/controls/base_window_view.h"

#include "core/container/project_context.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;

struct Themes : IThemeManager {
  ui::PaletteDictionary Palettes{
      {ThemeState::White, std::make_shared<Palette>(ThemeColors::Load()[0])}};
  ThemeState CurrentTheme() const override { return ThemeState::White; }
  const IPalette& CurrentThemePalette() const override { return *Palettes.At(ThemeState::White); }
  // Raises the change even though the theme stays the same, so the test can cause one whenever it
  // likes.
  void SetTheme(ThemeState) override { ThemeChanged.Raise(CurrentThemePalette()); }
  bool SyncThemeSwitchValue() const override { return false; }
  void SetSyncThemeSwitchValue(bool) override {}
  const ui::PaletteDictionary& PaletteDictionary() const override { return Palettes; }
};

struct ThemedProject : core::ProjectContext {
  void InitContainer() override { Bind<IThemeManager>(std::make_unique<Themes>()); }
};

struct View : BaseWindowView {
  int Coloured = 0;
  // Points outside the view, because the count is read after the view is gone.
  int* Disposed = nullptr;
  void OnThemeChanged(const IPalette&) override { ++Coloured; }
  void Dispose() override { ++*Disposed; }
};

struct BaseWindowViewTest : engine::TestScreen {
  // Make is static and would outlast this test.
  ~BaseWindowViewTest() override { core::ProjectContext::Make = {}; }
};

TEST_F(BaseWindowViewTest, FollowsTheThemeAsLongAsItLives) {
  core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<ThemedProject>(); };
  int disposed = 0;
  auto& view = engine::Node::MakeRoot().Add<View>();
  view.Disposed = &disposed;
  view.Init();
  view.Init();
  EXPECT_EQ(view.Coloured, 2);
  auto& themes = core::Service<IThemeManager>();
  themes.SetTheme(ThemeState::White);
  // Two Inits made 2, and one change makes 3. A handler added twice would make 4.
  EXPECT_EQ(view.Coloured, 3) << "once for each change";
  view.Owner().Destroy();
  themes.SetTheme(ThemeState::White);
  Frame();
  EXPECT_EQ(disposed, 1);
}

}  // namespace
