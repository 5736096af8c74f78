#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/progress/user_profile_manager.h"

namespace puzzle {
namespace {

struct ProfilesTest : testing::Test {
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider data{&json, preferences};
};

TEST_F(ProfilesTest, WinsAreCountedByTheirKind) {
  GameProfileManager profile(data);
  for (const GameType type : {GameType::DailyChallenge, GameType::Default, GameType::Default,
                              GameType::SecretLevel, GameType::LiveOps})
    profile.CountFinishedLevel(type);
  EXPECT_EQ(profile.CountFinishedLevel(), 1);
  const GameProfileManager later(data);
  EXPECT_EQ(later.TotalFinishedLevelsForLo(), 4);
  EXPECT_EQ(later.Data().TotalFinishedMainLevels, 2);
  EXPECT_EQ(later.Data().TotalFinishedLevels, 1);
}

TEST_F(ProfilesTest, ASwitchIsStoredAndToldOnlyWhenItMoves) {
  UserProfileManager profile(data);
  struct Listener : engine::Trackable {
    std::string Heard;
    void OnSound(bool isOn) { Heard += isOn ? "on " : "off "; }
  } listener;
  profile.IsSoundChanged.Add<&Listener::OnSound>(&listener);
  profile.SetSound(true);
  EXPECT_FALSE(data.HasKey("TemplateProject.UserData.UserProfileManager"));
  profile.SetSound(false);
  EXPECT_EQ(listener.Heard, "off ");
  EXPECT_FALSE(UserProfileManager(data).Data().IsSound);
  profile.ClearAllUserData();
  EXPECT_TRUE(profile.Data().IsSound);
  EXPECT_FALSE(data.HasKey("TemplateProject.UserData.UserProfileManager"));
}

TEST_F(ProfilesTest, ADamagedOneBeginsAnew) {
  for (const char* key : {"TemplateProject.GameData.GameProfileManager",
                          "TemplateProject.UserData.UserProfileManager"})
    preferences.SetText(key, R"({"IsSound":7,"TotalFinishedLevels":"x"})");
  EXPECT_TRUE(UserProfileManager(data).Data().IsSound);
  EXPECT_EQ(GameProfileManager(data).CountFinishedLevel(), 1);
}

}  // namespace
}  // namespace puzzle
