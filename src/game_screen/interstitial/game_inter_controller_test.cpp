#include "game_screen/interstitial/game_inter_controller.h"

#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "services/local/analytics_plugin.h"
#include "services/local/local_plugins.h"

namespace game_screen {
namespace {

using puzzle::LevelDifficulty;
using services::AdState;
using enum GameInterTriggerType;

// Answers for the key "gameinter" alone. Any other key, or a record that doesn't fit the type
// asked for, makes Read return false.
struct Config : services::IConfigController {
  std::string Record = "null";
  bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const override {
    return key == "gameinter" && engine::FromJson(Record, value, type);
  }
};
// `Asked` notes each placement before the answer is worked out, so refused requests are in it too.
// `IsRefused` stands for an advert that is reported as ready and yet doesn't start.
struct Ads : services::IAdsSudokuManager {
  bool IsReady = true, IsRefused = false;
  std::string Asked;
  bool IsInterstitialReady(const std::string& placement) const override {
    return IsReady && placement == "gamescreen";
  }
  bool ShowInterstitial(const std::string& placement) override {
    Asked += placement + " ";
    return IsReady && !IsRefused;
  }
};
struct Focus : app::IApplicationFocusObserver {
  bool HasFocus() const override { return true; }
};
struct Pause : app::IApplicationPauseListener {};

struct GameInterTest : testing::Test {
  GameInterTest() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    // One finished level is what the case with `win_threshold` 2 falls short of.
    wins.SetData({.TotalFinishedLevels = 1});
    Configure(R"({"time_out_medium": 100})");
  }
  // The clock is shared by the whole process, so a held time would otherwise reach the tests that
  // run after this one.
  ~GameInterTest() override { engine::Clock::Get().Release(); }

  // The controller exists before the first call, so a changed record reaches it only through the
  // event.
  void Configure(const std::string& record) {
    config.Record = record;
    config.ConfigUpdated.Raise();
  }
  bool IsReady(GameInterTriggerType trigger = Numbers, int openCells = 5,
               LevelDifficulty difficulty = LevelDifficulty::Medium) {
    return controller.IsInterstitialReady(trigger, difficulty, openCells);
  }
  static void Wait(double seconds) { engine::Clock::Get().Advance(seconds); }

  services::LocalPlugins plugins;
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider data{&json, preferences};
  puzzle::GameProfileManager wins{data};
  services::LumoAppController app;
  Config config;
  Ads ads;
  Pause pause;
  Focus focus;
  // Declared last because it is given references to the members above: they are built before it
  // and destroyed after it.
  GameInterController controller{app, config, ads, pause, focus, wins, {}};
};

TEST_F(GameInterTest, TheConfigurationSaysWhenALevelMayBeInterrupted) {
  const struct {
    const char* Record;
    bool Numbers, Cells, IsReported;
  } cases[] = {
      // So many seconds have passed as a medium level needs where nothing is said.
      {"null", true, false, false},
      {R"({"enabled": 0})", false, false, false},
      {R"({"trigger": "numbers,cells"})", true, true, false},
      {R"({"trigger": "Numbers"})", false, false, false},
      {R"({"time_out_medium": 181})", false, false, false},
      {R"({"win_threshold": 2})", false, false, false},
      {R"({"cells_limit_medium": 6})", false, false, false},
      // Unsound: as if nothing were said.
      {R"({"enabled": 2, "trigger": "cells"})", true, false, true},
      {R"({"time_out_evil": -1, "trigger": "cells"})", true, false, true},
      {R"({"enabled": "never"})", true, false, false},
  };
  // The delay of 181 seconds in the table fails by one second. The limit of 6 cells fails because
  // IsReady passes 5 open cells.
  Wait(180);
  for (const auto& expected : cases) {
    // Earlier events are thrown away first, so the count below belongs to this record alone. A
    // value out of range spoils the whole record: with `enabled` 2 the trigger "cells" is dropped
    // as well, and Numbers is ready again by default.
    services::AnalyticsPlugin::TakeEvents();
    Configure(expected.Record);
    EXPECT_EQ(services::AnalyticsPlugin::TakeEvents().size(), expected.IsReported ? 1 : 0);
    EXPECT_EQ(IsReady(Numbers), expected.Numbers) << expected.Record;
    EXPECT_EQ(IsReady(Cells), expected.Cells) << expected.Record;
  }
  // Asking whether an advert is ready must not show one.
  EXPECT_EQ(ads.Asked, "");
}

TEST_F(GameInterTest, SomeDifficultiesAreNeverInterrupted) {
  // Time and open cells are plentiful here, so the difficulties that allow adverts all pass and
  // what is left differs by difficulty.
  Wait(80000);
  for (const LevelDifficulty difficulty : engine::EnumValues<LevelDifficulty>())
    EXPECT_EQ(IsReady(Numbers, 81, difficulty), difficulty != LevelDifficulty::Fast &&
                                                    difficulty != LevelDifficulty::Giant &&
                                                    difficulty != LevelDifficulty::Undefined)
        << engine::EnumName(difficulty);
}

TEST_F(GameInterTest, OnlyTimeInTheGameCounts) {
  Wait(50);
  // A jump of the wall clock by years must not count as play.
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2030, 1, 1));
  pause.ApplicationPause.Raise(true);
  focus.FocusChanged.Raise(false);
  Wait(1000);
  focus.FocusChanged.Raise(true);
  // Focus is back but the pause still holds: both have to end before time counts again.
  Wait(1000);  // still out of sight
  pause.ApplicationPause.Raise(false);
  // 50 and 49 seconds of play make 99, one short of the delay; two more make 101.
  Wait(49);
  EXPECT_FALSE(IsReady());
  Wait(2);
  EXPECT_TRUE(IsReady());
}

TEST_F(GameInterTest, WhateverHasInterruptedThePlayerBeginsTheDelayAnew) {
  const std::function<void()> interruptions[] = {
      [&] { controller.ResetInterDelay(); },
      [&] { ads.InterstitialStateChanged.Raise(AdState::closed); },
      [&] { ads.RewardedStateChanged.Raise(AdState::closed); },
      [&] { app.SessionStateChanged.Raise(services::LumoSessionState::started); }};
  for (const auto& interrupt : interruptions) {
    Wait(101);
    // A rewarded advert that has merely appeared doesn't begin the delay anew, so the 101 seconds
    // still suffice until the interruption comes.
    ads.RewardedStateChanged.Raise(AdState::shown);
    EXPECT_TRUE(IsReady());
    interrupt();
    EXPECT_FALSE(IsReady());
  }
}

TEST_F(GameInterTest, WhoeverShowsAnAdvertHearsOnceThatItIsOver) {
  int completed = 0;
  const auto show = [&] { controller.ShowInter([&] { ++completed; }); };
  Wait(60);
  for (const AdState end : {AdState::noads, AdState::closed}) {
    completed = 0;
    show();
    ads.InterstitialStateChanged.Raise(AdState::shown);
    // Had these seconds counted, 60 and 1000 would be past the delay of 100 and the check after
    // "noads" would fail.
    Wait(1000);
    EXPECT_EQ(completed, 0);
    ads.InterstitialStateChanged.Raise(end);
    // The same end is reported twice, and the callback must still run once.
    ads.InterstitialStateChanged.Raise(end);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(IsReady()) << "it was not play";
  }
  ads.IsRefused = true;
  // No state is raised after a refusal, so ShowInter itself has to call back; the count goes from
  // 1 to 2.
  show();
  EXPECT_EQ(completed, 2);
  EXPECT_EQ(ads.Asked, "gamescreen gamescreen gamescreen ");
  Wait(101);
  EXPECT_TRUE(IsReady()) << "the time goes on";

  ads.Asked.clear();
  ads.IsReady = false;
  EXPECT_FALSE(IsReady());
  show();
  EXPECT_EQ(completed, 3);
  // With nothing ready, the check and the attempt together leave two requests under this other
  // placement, and the callback has still run.
  EXPECT_EQ(ads.Asked, "gamescreen_progress_is_ready_false gamescreen_progress_is_ready_false ");
}

}  // namespace
}  // namespace game_screen
