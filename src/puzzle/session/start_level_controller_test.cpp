/*
 * Sends the controller through a saved level, a failing start and adverts that close or never
 * come. A test acts, then compares the name of the active scene and the lines in the diary, which
 * reading empties. Adverts have no timing of their own: the tests raise their states by hand, in
 * the order they want to examine.
 */
#include "puzzle/session/start_level_controller.h"

#include "puzzle/session/test_session.h"

namespace puzzle {
namespace {

struct TestAds : services::IAdsSudokuManager {
  bool HasInterstitial = false;
  bool ShowInterstitial(const std::string&) override { return HasInterstitial; }
};

class StartLevelControllerTest : public SessionFixture {
 protected:
  void SaveLevel() {
    Level level = NewLevel(12, LevelDifficulty::Hard);
    Saves().AddExcludedLevel(*level.Config, GameType::Default);
    level.Play(0);
    Saves().SaveLevelProgress(level.Model);
  }
  std::string Scene() {
    world.EndFrame();
    return world.ActiveScene() ? world.ActiveScene()->Name() : "";
  }

  // The controller takes these by reference, so they are declared, and thus built, before it.
  TestAds ads;
  services::IAdWarningController warnings;
  CrossSceneData crossSceneData;
  StartLevelController controller{ads, Saves(), crossSceneData, warnings};
};

TEST_F(StartLevelControllerTest, TheSavedLevelGoesOn) {
  EXPECT_FALSE(controller.TryContinueLevel());
  EXPECT_FALSE(crossSceneData.Config);
  controller.StartLevelFromSelector();
  EXPECT_EQ(Diary::Take(), "sheet\n");

  SaveLevel();
  EXPECT_TRUE(controller.TryContinueLevel());
  EXPECT_EQ(Scene(), "Game");
  EXPECT_EQ(crossSceneData.Config->LevelId, 12);
  // SaveLevel played cell 0 before saving, so this checks the progress and not just the level's
  // id.
  EXPECT_EQ(crossSceneData.Data->Cells[0], crossSceneData.Config->CellsData[0]);
  // No screen id was passed; "start" is what TestModules names as the top screen.
  EXPECT_EQ(crossSceneData.From, "start");
  controller.StartLevelFromSelector();
  EXPECT_EQ(Diary::Take(), "sheet with a saved level\n");
}

TEST_F(StartLevelControllerTest, WithoutALevelItGoesToTheMenu) {
  controller.StartLevelWithAds("start_level", [] { throw std::runtime_error("no such level"); });
  EXPECT_EQ(Scene(), "Menu");
}

TEST_F(StartLevelControllerTest, AnAdvertComesFirstAndMayEndOnTheWayToTheMenu) {
  ads.HasInterstitial = true;
  const auto start = [&] {
    controller.StartLevelWithAds("start_level", {}, [] { Diary::Say("closed"); });
    ads.InterstitialStateChanged.Raise(services::AdState::completed);
  };
  start();
  Service<app::ISleepController>().OnLoadMenu.Raise();
  ads.InterstitialStateChanged.Raise(services::AdState::closed);
  // The way to the menu was announced between completed and closed, so closing starts no scene and
  // runs no callback.
  EXPECT_EQ(Scene() + Diary::Take(), "");

  start();
  // Completed alone opens nothing; the game and the callback wait for closed.
  EXPECT_EQ(Scene() + Diary::Take(), "");
  ads.InterstitialStateChanged.Raise(services::AdState::closed);
  EXPECT_EQ(Scene() + Diary::Take(), "Gameclosed\n");

  // One that is not to be had after all must not leave the player behind the curtain.
  start();
  ads.InterstitialStateChanged.Raise(services::AdState::noads);
  EXPECT_EQ(Diary::Take(), "closed\n");
}

}  // namespace
}  // namespace puzzle
