/*
 * Checks the game's own advert rules against a recorded plug-in, a held clock and stored data that
 * outlives each manager. The clock starts on the install date, so advancing it gives the player's
 * age directly. The last test leaves the manager out and follows the screen name that the plug-in
 * is told.
 */
#include "services/ads/ads_sudoku_manager.h"

#include <gtest/gtest.h>

#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "services/ads/ad_module_screen_provider.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

struct TestApp : LumoAppController {
  engine::DateTime Installed = engine::DateTime::FromParts(2026, 1, 1);
  engine::DateTime InstallDate() override { return Installed; }
};

struct AdsSudokuTest : testing::Test {
  AdsSudokuTest() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    plugin.Answers["ShowInterstitial"] = true;
    plugin.Answers["GetBannerHeight"] = 0;
  }
  ~AdsSudokuTest() override { engine::Clock::Get().Release(); }

  engine::World world;
  RecordedPlugins plugins;
  RecordedPlugin& plugin = plugins[AndroidModule::Ads];
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider data{&json, preferences};
  TestApp app;
};

TEST_F(AdsSudokuTest, NewPlayersAreSparedAfterAPause) {
  AdsSudokuManager ads(data, app, true);
  engine::Clock::Get().Advance(13 * 86400);
  EXPECT_FALSE(ads.ShowInterstitial(AdsPlacements::PauseLevel));
  // Accepted although the manager was never initialized: this form does not look at the switches.
  EXPECT_TRUE(ads.ShowInterstitial(AdsPlacements::GameStartInterstitial));
  engine::Clock::Get().Advance(2 * 86400);
  // 13 + 2 = 15 days, past the limit of 14.
  EXPECT_TRUE(ads.ShowInterstitial(AdsPlacements::PauseLevel));
}

TEST_F(AdsSudokuTest, LevelsAreCountedOverAllRuns) {
  for (const char* call : {"SetLevelAttempt 1", "SetLevelAttempt 2"}) {
    // A new manager in each round stands for a new run; the count goes on because both share the
    // same data.
    AdsSudokuManager(data, app, true).AddLevelAttempt();
    EXPECT_EQ(plugin.Calls.back(), call);
  }
}

TEST_F(AdsSudokuTest, ThereAreVideosOnlyWhereThereAreAdverts) {
  for (const bool hasAdverts : {false, true}) {
    AdsSudokuManager ads(data, app, hasAdverts);
    ads.Initialize();
    // The switches move only on this message, not in Initialize.
    LumoDispatcherAndroid::OnMessage("EASdkInitialized", "");
    EXPECT_EQ(ads.HasRewarded(), hasAdverts);
    // With adverts the banner switch is on, but the plug-in answers a height of 0, and both are
    // needed.
    EXPECT_FALSE(ads.HasBanners()) << "they take no room";
  }
}

TEST_F(AdsSudokuTest, TheScreenIsToldAgainWhenTheGameComesBack) {
  struct : app::IApplicationPauseListener {
  } pause;
  LumoUtils utils;
  AdModuleScreenProvider screens(utils, pause);
  plugin.Calls.clear();
  // No screen has been set yet, so coming back sends nothing.
  pause.ApplicationPause.Raise(false);
  screens.SetActiveScreenToModule("Game_Window");
  pause.ApplicationPause.Raise(true);
  pause.ApplicationPause.Raise(false);
  // One call is from setting the screen, one from the return; going into the pause adds none. The
  // name arrives in lower case.
  EXPECT_EQ(plugin.Calls, std::vector<std::string>(2, "SetAppScreen game_window"));
}

}  // namespace
}  // namespace services
