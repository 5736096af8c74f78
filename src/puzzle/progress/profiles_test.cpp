/*
 * Checks that the game profile and the user profile count, store and announce what they should.
 * Both managers work on one data provider, and a second manager made on the same data shows what
 * was really stored rather than just kept in memory.
 */
#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/progress/user_profile_manager.h"

namespace puzzle {
namespace {

struct ProfilesTest : testing::Test {
  core::JsonProvider json;
  engine::Preferences preferences;
  // Must stay the last member: it takes the address of json and a reference to preferences, and
  // members are initialized in the order of their declaration.
  core::PrefsDataProvider data{&json, preferences};
};

TEST_F(ProfilesTest, WinsAreCountedByTheirKind) {
  std::vector<GameRecord> games;
  for (const GameType type : {GameType::DailyChallenge, GameType::Default, GameType::Default,
                              GameType::SecretLevel, GameType::LiveOps})
    for (const auto what : {GameRecord::Event::Won, GameRecord::Event::Lost})
      games.push_back({.What = what, .Type = type});
  GameProfileManager(data).Take(games, true);
  const GameProfileManager later(data);
  EXPECT_EQ(later.TotalFinishedLevelsForLo(), 4);
  EXPECT_EQ(later.Data().TotalFinishedMainLevels, 2);
  EXPECT_EQ(later.Data().TotalFinishedLevels, 5);
}

TEST_F(ProfilesTest, ASwitchIsStoredAndToldOnlyWhenItMoves) {
  UserProfileManager profile(data);
  struct Listener : engine::Trackable {
    std::string Heard;
    void OnSound(bool isOn) { Heard += isOn ? "on " : "off "; }
  } listener;
  profile.IsSoundChanged.Add<&Listener::OnSound>(&listener);
  // Sound is on from the start, so this moves nothing: no key is written and the listener hears
  // nothing.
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
  EXPECT_FALSE(GameProfileManager(data).HasCounted());
}

}  // namespace
}  // namespace puzzle
