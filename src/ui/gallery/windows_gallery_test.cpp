/*
 * Plays the gallery through the driver, without a real window, on a project with working themes
 * and languages. Each test begins with Start, which ends when the menu is there. Play expects each
 * command to answer ok; where a text or a refusal is wanted, the driver is asked directly. The
 * clock is held for the whole test.
 */
#include "ui/gallery/windows_gallery.h"

#include <gtest/gtest.h>

#include "core/container/project_context.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/device/test_folder.h"
#include "engine/scene/settings.h"
#include "engine/testing/driver.h"
#include "ui/controls/lumo_rounded_ui_element.h"
#include "ui/controls/lumo_toggle.h"
#include "ui/controls/stitches.h"
#include "ui/gallery/alert_example.h"
#include "ui/gallery/list_example.h"
#include "ui/gallery/windows_menu.h"
#include "ui/localization/sudoku_localization_listener.h"
#include "ui/localization/test_languages.h"
#include "ui/themes/theme_manager.h"
#include "ui/windows/back_button.h"

namespace ui::gallery {
namespace {

// As much of the game as its windows ask for.
struct Project : core::ProjectContext {
  // The order matters: later services are built on references to earlier ones, themes on the data
  // provider and that on JSON, the listener on the languages and those on the texts.
  void InitContainer() override {
    auto& json = Bind<core::IJsonProvider>(std::make_unique<core::JsonProvider>());
    auto& data = Bind<core::IDataProvider>(std::make_unique<core::PrefsDataProvider>(&json));
    auto& modules = Bind<themes::ThemeManager>(std::make_unique<themes::ThemeManager>());
    modules.Init(&data, themes::ThemesCatalog::Load());
    Bind<IThemeManager>(std::make_unique<ThemeManager>(modules));
    auto& texts = Bind<LocalizationTextFileProvider>(std::make_unique<LocalizationTextFileProvider>(
        *engine::LoadSettings<LocalizationTextFiles>("settings/languages.json")));
    // Only English is wanted here, and the tests compare English words.
    texts.Initialize(Wanted({"en"}));
    auto& languages = Bind<LocalizationController>(std::make_unique<LocalizationController>(texts));
    languages.Initialize();
    Bind<ILocalizationListener>(std::make_unique<SudokuLocalizationListener>(languages));
  }
};

class WindowsGalleryTest : public testing::Test {
 protected:
  WindowsGalleryTest() { engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1)); }
  ~WindowsGalleryTest() override {
    // The driver works on the app, so it goes first. Make and the clock are shared by the whole
    // process and are put back for the next test.
    driver.reset();
    app.reset();
    core::ProjectContext::Make = {};
    engine::Clock::Get().Release();
  }

  void Start(const std::string& device) {
    app.emplace(
        engine::AppOptions{.Device = device, .Data = data.Path, .HasWindow = false, .Rest = {}});
    // Has to be set before the scene is opened, as its windows take their services from the
    // project.
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
    driver.emplace(*app);
    Play({"open gallery/windows", "until WindowsMenu"});
  }
  void Play(std::initializer_list<const char*> commands) {
    // A failed command is reported by its words and the rest still run.
    for (const char* command : commands) EXPECT_EQ(driver->Run(command), "ok") << command;
  }
  std::string Text(const char* node) { return driver->Run(std::string("text ") + node); }

  // Declared before the app, so it is destroyed after it and the data folder is there as long as
  // the app is.
  engine::TestFolder data;
  std::optional<engine::App> app;
  std::optional<engine::Driver> driver;
};

TEST_F(WindowsGalleryTest, AThemeIsChosenInTheList) {
  Start("phone");
  // The theme is read only after the list is gone, so it is seen to last beyond the window where
  // it was chosen.
  Play({"tap _listButton", "gone WindowsMenu", "tap ToggleView#3", "key Escape",
        "until WindowsMenu", "gone ListExample"});
  EXPECT_EQ(core::Service<IThemeManager>().CurrentTheme(), ThemeState::Black);
}

TEST_F(WindowsGalleryTest, TheSheetAnswersWithWhatIsChosen) {
  Start("phone");
  EXPECT_EQ(Text("_difficulty"), "Medium");
  Play({"tap _sheetButton", "wait 0.5", "tap LumoButtonWithImage#4", "gone SheetExample"});
  EXPECT_EQ(Text("_difficulty"), "Expert");

  // Three ways to leave without choosing: the close button, the ground outside, the key. None may
  // call back, so the text stays at Expert.
  for (const char* way : {"tap _closeButton", "tap 100 700", "key Escape"})
    Play({"tap _sheetButton", "wait 0.5", way, "gone SheetExample 0.5"});
  EXPECT_EQ(Text("_difficulty"), "Expert");
}

TEST_F(WindowsGalleryTest, TheAlertLeavesNothingBehind) {
  Start("tablet");
  Play({"tap _alertButton", "wait 0.1", "key Escape", "wait 0.5"});
  // Escape does not close the alert: half a second later it still keeps the menu from being
  // tapped. Only its own button ends it.
  EXPECT_NE(driver->Run("tap _listButton"), "ok") << "it covers the window beneath";
  Play({"tap _cancelButton", "wait 0.5"});
  EXPECT_EQ(app->World().FindAny<AlertExample>(), nullptr);
  Play({"tap _listButton", "until ListExample"});
}

TEST_F(WindowsGalleryTest, AWindowTurnsWithTheDevice) {
  Start("tablet");
  Play({"tap _turningButton", "wait 0.5", "tap _moreButton"});
  // Kept only to compare: the other orientation has to bring another node, and turning back has to
  // bring this same one.
  const engine::Node* wide = driver->Find("TurningExampleView");
  app->Turn();
  Play({"wait 0.1", "tap _moreButton"});
  EXPECT_NE(driver->Find("TurningExampleView"), wide);
  // 6480 and two taps of 120, one before the turn and one after it, make 6720.
  EXPECT_EQ(Text("_score"), "6,720 | Score") << "what it knows has come along";
  app->Turn();
  Play({"wait 0.1"});
  EXPECT_EQ(driver->Find("TurningExampleView"), wide);
  // This view last showed 6,600 before it was turned away, so the new number shows that it is told
  // the score again when it returns.
  EXPECT_EQ(Text("_score"), "6,720 | Score");
  Play({"key Escape", "until WindowsMenu", "gone TurningExampleView"});
}

}  // namespace
}  // namespace ui::gallery
