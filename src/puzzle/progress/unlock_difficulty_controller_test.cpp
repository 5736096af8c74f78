/*
 * Checks that wins open the next difficulty, that popups are remembered, and that bad
 * configurations give way to the defaults. The controller runs on a real preferences-backed
 * provider and on a fake configuration source whose JSON text each test sets itself.
 */
#include "puzzle/progress/unlock_difficulty_controller.h"

#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/base/json.h"

namespace puzzle {
namespace {

struct Config : services::IConfigController {
  std::string Json;
  // False tells the caller that there is no usable value, so text that does not parse leads to the
  // defaults.
  bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const override {
    return key == "difficulty_unlock" && engine::FromJson(Json, value, type);
  }
};

struct UnlockDifficultyTest : testing::Test {
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider data{&json, preferences};
  Config config;
};

TEST_F(UnlockDifficultyTest, WinsOpenTheNextDifficulty) {
  config.Json = R"({"enabled": 1, "open_medium_lvl": 2, "open_hard_lvl": 4})";
  UnlockDifficultyController controller(config, data);
  EXPECT_EQ(controller.GetLastUnlockedDifficulty(), LevelDifficulty::Easy);
  EXPECT_EQ(controller.LevelsToUnlockedDifficulty(LevelDifficulty::Medium), 2);
  // Giant has no number of its own, so it needs no games.
  EXPECT_TRUE(controller.IsDifficultyUnlocked(LevelDifficulty::Giant));

  controller.SaveSolvedCount(LevelDifficulty::Easy, 1);
  controller.SaveSolvedCount(LevelDifficulty::Easy, 1);
  controller.SaveSolvedCount(LevelDifficulty::Medium, 5);
  // Five Medium wins against the four that Hard needs.
  EXPECT_EQ(controller.LevelsToUnlockedDifficulty(LevelDifficulty::Hard), -1);
  // Expert stays closed: it needs its default of 10 Hard wins and has none.
  EXPECT_EQ(controller.GetLastUnlockedDifficulty(), LevelDifficulty::Hard);
  EXPECT_TRUE(controller.NeedShowUnlockPopup(LevelDifficulty::Hard));
  EXPECT_FALSE(controller.NeedShowUnlockPopup(LevelDifficulty::Expert));
  EXPECT_FALSE(controller.NeedShowUnlockPopup(LevelDifficulty::Easy));
  controller.SaveUnlockPopupShown(LevelDifficulty::Hard);
  EXPECT_FALSE(controller.NeedShowUnlockPopup(LevelDifficulty::Hard));
  // Each difficulty has its own mark, so telling of Hard leaves Medium still to be told.
  EXPECT_TRUE(controller.NeedShowUnlockPopup(LevelDifficulty::Medium));
  EXPECT_EQ(preferences.GetText("difficulty_solved_count_easy"), "2");
}

TEST_F(UnlockDifficultyTest, OnlySoundConfigurationsAreTaken) {
  UnlockDifficultyController controller(config, data);
  const struct {
    const char* Json;
    bool IsEnabled;
    int Hard;
  } cases[] = {
      {R"({"enabled": 1, "style": 2, "open_hard_lvl": 0})", true, 0},
      {R"({"enabled": 1, "style": 3, "open_hard_lvl": 9})", false, 4},
      {R"({"enabled": 2, "open_hard_lvl": 9})", false, 4},
      {R"({"enabled": 1, "open_evil_lvl": -1, "open_hard_lvl": 9})", false, 4},
      {"[]", false, 4},
  };
  for (const auto& [json, isEnabled, hard] : cases) {
    config.Json = json;
    // The controller is older than this text and reads it only because the event is raised.
    config.ConfigUpdated.Raise();
    EXPECT_EQ(controller.Enabled(), isEnabled) << json;
    EXPECT_EQ(controller.GamesNeeded(LevelDifficulty::Hard), hard) << json;
    // Nothing was won in this test, so Hard is open only when it needs 0 games.
    EXPECT_EQ(controller.IsDifficultyUnlocked(LevelDifficulty::Hard), hard == 0) << json;
  }
}

}  // namespace
}  // namespace puzzle
