// Where a start of the game leads, whatever the last one has left behind.
#include "app/boot_road.h"

#include <gtest/gtest.h>

#include "app/contract/game_data.h"
#include "app/test_game.h"
#include "engine/base/json.h"
#include "menus/start/loading_view.h"
#include "services/device/deep_link_helper.h"

namespace app {
namespace {

// Begin plays a level, Set lays down settings for the next start, Return ends the program and
// starts it anew, and Screen tells where that has led.
class BootRoadTest : public testing::Test, protected TestGame {
 protected:
  // A level that is played, and what a start after it finds.
  void Begin() {
    Start("phone", {"--level", "killer:easy:1"});
    Play("tap " + Cell(0, 0));
    Play("key 1");
    Play("wait 1");
  }
  // The program ends in order, and starts so many seconds later.
  void Return(double seconds, std::vector<std::string> options = {}) {
    App().End();
    // The link is kept in a static place and would outlast the end of the program, so without this
    // the next start would follow it again.
    services::DeepLinkHelper::Clear();
    engine::Clock::Get().Advance(seconds);
    Start("phone", std::move(options));
    Play("wait 2");
  }
  void Set(const std::string& settings) {
    engine::WriteWhole(engine::Folders::Get().Persistent / "online.json", settings);
  }
  // What the player has before him; nothing where he can't go on.
  std::string Screen() {
    // The tap is the test: only a level that takes input answers "ok". It also selects the cell,
    // so a key played afterwards goes into Cell(1, 0); on the start screen the tap opens what lies
    // behind the button.
    if (Play("tap " + Cell(1, 0)) == "ok") return "level " + Play("text " + Cell(0, 0));
    return Play("tap _startButton") == "ok" ? "start" : "";
  }
};

TEST_F(BootRoadTest, ANewcomerGetsHisFirstLevelOnce) {
  Start("phone");
  Set(R"({"groups":{"ab_onbrd_new":"ab_onbrd_new_on"}})");
  Return(0);
  EXPECT_EQ(Screen(), "level ");
  EXPECT_EQ(Model().Config().Difficulty, puzzle::LevelDifficulty::Easy);
  Play("key 1");
  const int id = Model().Config().LevelId;
  // The group still asks for a first level, but the stored mark refuses another, so the same
  // LevelId can only come from the saved game.
  Return(10);
  EXPECT_EQ(Screen(), "level ") << "and then goes on with it";
  EXPECT_EQ(Model().Config().LevelId, id);
  EXPECT_EQ(Play("text " + Cell(1, 0)), "1");
}

TEST_F(BootRoadTest, WhoHasALevelIsNoNewcomer) {
  Begin();
  Set(R"({"groups":{"ab_onbrd_new":"ab_onbrd_new_on"}})");
  Return(1);
  EXPECT_EQ(Screen(), "level 1");
}

TEST_F(BootRoadTest, WhereNoFirstLevelOpensThereIsTheStartScreen) {
  Start("phone");
  Set(R"({"groups":{"ab_onbrd_new":"ab_onbrd_new_on"}})");
  std::filesystem::remove_all(engine::Folders::Get().Content / "levels/killer");
  Return(0);
  EXPECT_EQ(Screen(), "start");
}

TEST_F(BootRoadTest, ALongAbsenceLeadsToTheStartScreen) {
  Begin();
  // With a limit of 100 seconds, 90 lead back into the level and 110 do not; each Return counts
  // from its own end.
  Set(R"({"remote":{"app":{"ss_delay":100}}})");
  Return(90);
  EXPECT_EQ(Screen(), "level 1");
  Return(110);
  EXPECT_EQ(Screen(), "start");

  // A crash is no absence, however long ago the player last left.
  Begin();
  // No End comes before the new start, so the 1000 seconds, ten times the limit, pass without the
  // player having left.
  engine::Clock::Get().Advance(1000);
  engine::Preferences::Get().Save();
  Start("phone");
  Play("wait 2");
  EXPECT_EQ(Screen(), "level 1");

  // The same without a new start.
  const auto leave = [this](double seconds) {
    Play("minimise");
    engine::Clock::Get().Advance(seconds);
    Play("restore");
    Play("wait 2");
    return Screen();
  };
  EXPECT_EQ(leave(99), "level 1");
  EXPECT_EQ(leave(101), "start");
  const auto isCovered = [this] { return App().World().FindAny<menus::SplashWindowView>(); };
  // Escape closes what Screen's tap on the start button has opened.
  Do({"wait 1", "key Escape", "wait 1", "tap TabBarButton#3"});
  Play("wait 1");
  Play("minimise");
  EXPECT_TRUE(isCovered());
  Play("restore");
  EXPECT_FALSE(isCovered());
  EXPECT_EQ(Screen(), "") << "the statistics wait for a moment";
  EXPECT_EQ(leave(101), "start");
  EXPECT_FALSE(isCovered());
  Do({"wait 1", "key Escape", "wait 1", "tap _settingsButton", "wait 1", "tap _helpButton",
      "wait 1"});
  EXPECT_EQ(leave(101), "start");
}

TEST_F(BootRoadTest, ALinkComesFirstAndTheLevelAfterIt) {
  Begin();
  Return(1, {"--link", "orvanecagegrid://nowhere"});
  EXPECT_EQ(Screen(), "start");
  // LoadNextScene went to the link before it read and cleared the record, so the level is still
  // there for this start.
  Return(1);
  EXPECT_EQ(Screen(), "level 1");
}

TEST_F(BootRoadTest, WhatCannotBeGoneOnWithLeadsToTheStartScreen) {
  const std::string tomorrow = std::to_string(engine::Clock::Get().Now().AddSeconds(86400).Ticks);
  // Broken text, a bare number, a wrong type, a daily level without a date, a date too large for
  // 64 bits, the largest that fits, and tomorrow. For the four daily ones DateOf finds no date, so
  // LoadLevel has nothing to open.
  for (const std::string& record :
       {std::string("{"), std::string("7"), std::string(R"({"LoadGameScene":"x"})"),
        std::string(R"({"LoadGameScene":true,"IsDcLevel":true})"),
        std::string(R"({"LoadGameScene":true,"IsDcLevel":true,"DcDate":"99999999999999999999"})"),
        std::string(R"({"LoadGameScene":true,"IsDcLevel":true,"DcDate":"9223372036854775807"})"),
        R"({"LoadGameScene":true,"IsDcLevel":true,"DcDate":")" + tomorrow + "\"}"}) {
    Begin();
    engine::Preferences::Get().SetText(GameData::Key, record);
    engine::Preferences::Get().Save();
    Start("phone");
    Play("wait 2");
    EXPECT_EQ(Screen(), "start") << record;
  }
}

TEST_F(BootRoadTest, DamagedPreferencesKeepNobodyOut) {
  Begin();
  engine::Preferences& preferences = engine::Preferences::Get();
  preferences.Save();
  const auto text = engine::ReadText(engine::Folders::Get().Persistent / "preferences.json");
  const auto stored = engine::Json::Parse(*text);
  // Walks over the parsed copy, so writing to the preferences does not disturb the loop; only
  // texts become "x", other values stay as they are.
  for (const auto& [key, value] : *stored->As<engine::Json::Object>())
    if (value.As<std::string>()) preferences.SetText(key, "x");
  preferences.Save();
  Start("phone");
  Play("wait 2");
  EXPECT_EQ(Screen(), "start");
}

// Half a game is none, and a loading picture without end is worse.
TEST_F(BootRoadTest, WithoutItsLevelsTheGameEnds) {
  const engine::TestFolder folder;
  std::filesystem::copy(engine::Folders::Get().Assets, folder.Path / "assets",
                        std::filesystem::copy_options::recursive);
  std::filesystem::remove(folder.Path / "assets/settings/killer_levels.json");
  engine::App program(
      {.Device = "phone", .Data = folder.Path / "player", .HasWindow = false, .Rest = {}});
  // Set after the App is made, whose options name only the player's folder, and before Start,
  // which has to find the killer levels missing.
  engine::Folders::Get().Assets = folder.Path / "assets";
  app::Start(program);
  engine::Driver(program).Wait(2);
  EXPECT_TRUE(program.IsQuitting());
}

}  // namespace
}  // namespace app
