/*
 * Checks a row of the difficulty sheet, made from its template, for what it shows when it is
 * locked, unlocked or part of the way through a level. The fixture keeps the global folders and
 * device profile, sets its own and puts the old ones back at the end. One test only switches the
 * state of the row. The other saves progress first, then takes the controller from the container
 * and changes what it counts between calls of SetDifficulty.
 */
#include "ui/controls/lumo_button_with_image.h"

#include "core/container/project_context.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/device/device_profile.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "ui/localization/test_languages.h"

namespace {

using namespace ui;
using puzzle::DiffProgressType;
using puzzle::LevelDifficulty;

struct LanguageProject : core::ProjectContext {
  core::JsonProvider json;
  engine::Preferences preferences;
  // Built on the two members above, which therefore have to be declared before it.
  core::PrefsDataProvider data{&json, preferences};

  void InitContainer() override {
    // Bound by its address, as the project itself holds it. The two below are handed over to the
    // container.
    Bind<LocalizationController>(&Languages.Controller);
    Bind<puzzle::GameProfileManager>(std::make_unique<puzzle::GameProfileManager>(data))
        .SetData({1, 0, 1, 0});
    Bind<puzzle::DiffProgressController>(std::make_unique<puzzle::DiffProgressController>(Events));
  }
  TestLocalization Languages{
      MakeLanguages({{"en", {"actionsheet_level=Level {0}", "actionsheet_progress={0} of {1}"}}}),
      "en"};
  puzzle::LevelEventsProvider Events;
};

class DifficultyRowTest : public engine::TestScreen {
 protected:
  DifficultyRowTest() {
    // The members are made before this body runs, so the old folders and profile are already kept
    // when these lines replace them.
    engine::Folders::Get().Persistent = folder.Path;
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("phone"));
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<LanguageProject>(); };
  }
  ~DifficultyRowTest() override {
    // This body runs before the members go, so the old folders are back before the test folder is
    // destroyed.
    core::ProjectContext::Make = {};
    engine::DeviceProfile::Choose(profile);
    engine::Folders::Get() = folders;
  }

  bool IsSeen(const char* part) const { return row.Owner().Find(part)->IsActive(); }
  std::string Text(const char* part) const {
    return row.Owner().Find(part)->Get<engine::Text>()->GetText();
  }

  const engine::Folders folders = engine::Folders::Get();
  const engine::DeviceProfile profile = engine::DeviceProfile::Current();
  engine::TestFolder folder;
  LumoButtonWithImage& row = *engine::Template::Named("controls/difficulty_row")
                                  ->Instantiate<LumoButtonWithImage>(nullptr);
};

TEST_F(DifficultyRowTest, ALockedOneSaysHowToOpenIt) {
  for (const bool isLocked : {true, false}) {
    row.SetState(isLocked ? DifficultyState::locked : DifficultyState::unlocked, "Solve 3 more");
    EXPECT_EQ(row.IsInteractable(), !isLocked);
    EXPECT_EQ(IsSeen("_difficultyIcon"), !isLocked);
    EXPECT_EQ(IsSeen("_descriptionText"), isLocked);
    EXPECT_EQ(IsSeen("_lockIcon"), isLocked);
  }
  // Read after the unlocked round: the hidden part still holds its text.
  EXPECT_EQ(Text("_descriptionText"), "Solve 3 more");
}

TEST_F(DifficultyRowTest, TellsHowFarThePlayerIs) {
  puzzle::DiffProgressStorage stored;
  stored.SetActiveDifficulty(LevelDifficulty::Hard);
  stored.SetDiffProgress(LevelDifficulty::Hard, 2);
  // Has to be saved before the controller is asked for below, which is to find Hard as the active
  // one with a progress of 2.
  stored.SaveData();
  auto& controller = core::Service<puzzle::DiffProgressController>();
  row.SetDifficulty(LevelDifficulty::Hard);
  EXPECT_FALSE(IsSeen("_diffProgressItem")) << "this edition counts nothing";

  controller.Initialize(DiffProgressType::Games);
  row.SetState(DifficultyState::locked, "");
  row.SetDifficulty(LevelDifficulty::Hard);
  EXPECT_FALSE(IsSeen("_diffProgressItem"));

  row.SetState(DifficultyState::unlocked, "");
  row.SetDifficulty(LevelDifficulty::Hard);
  EXPECT_EQ(Text("_levelTextActive"), "Level 1");
  EXPECT_EQ(Text("_progressText"), "2 of 3");
  // The bar is filled by moving its right anchor: 2 of 3 puts it at two thirds of the width.
  EXPECT_FLOAT_EQ(row.Owner().Find("_progressbar")->AnchorMax().X, 2.0f / 3);
  EXPECT_TRUE(IsSeen("_progress") && !IsSeen("_progressIcon"));

  controller.Initialize(DiffProgressType::Stars_1);
  row.SetDifficulty(LevelDifficulty::Hard);
  EXPECT_TRUE(IsSeen("_progressIcon"));
  row.SetDifficulty(LevelDifficulty::Easy);
  EXPECT_TRUE(IsSeen("_levelTextDefault") && !IsSeen("_levelTextActive") && !IsSeen("_progress"))
      << "only for the one that is played now";
  // Locking hides the progress at once, without another SetDifficulty.
  row.SetState(DifficultyState::locked, "");
  EXPECT_FALSE(IsSeen("_diffProgressItem"));
}

}  // namespace
