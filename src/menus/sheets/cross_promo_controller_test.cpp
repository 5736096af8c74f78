/*
 * Checks the counting of wins, the conditions for showing the pop-up and the handling of bad
 * configurations. Stored data and configuration live in memory, and the clock is held where time
 * matters, so that the tests can step to the exact second.
 */
#include "menus/sheets/cross_promo_controller.h"

#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "services/local/analytics_plugin.h"
#include "services/local/local_plugins.h"

namespace menus {
namespace {

using TriggerType = CrossPromoController::TriggerType;

struct Config : services::IConfigController {
  std::map<std::string, std::string, std::less<>> Values;
  // Returns false for a missing key as well as for text that can't be read as the wanted type.
  bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const override {
    const auto found = Values.find(key);
    return found != Values.end() && engine::FromJson(found->second, value, type);
  }
};

struct CrossPromoTest : testing::Test {
  services::LocalPlugins plugins;
  // These two come before data, which is built from them.
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider data{&json, preferences};
  Config config;
};

TEST_F(CrossPromoTest, WinsAreCounted) {
  // Without a page the wins are still stored, but ten of them make nothing due.
  CrossPromoController controller(config, data, false);
  controller.SaveLevelsWin(TriggerType::LevelsWin, 2);
  controller.SaveLevelsWin(TriggerType::LevelsWin, 8);
  controller.SaveLevelsWin(TriggerType::KillerWin, 1);
  EXPECT_EQ(data.GetValue("cross_promo_levels_win", 0), 10);
  EXPECT_EQ(data.GetValue("cross_promo_killer_win", 0), 1);
  EXPECT_FALSE(controller.NeedCrossPromoShowWin(TriggerType::LevelsWin)) << "there is no page";
}

TEST_F(CrossPromoTest, ItComesOnceForEachTriggerAndNotTooOften) {
  engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
  // The keys speak of killer, but these values hold for both triggers.
  config.Values = {{"cross_promo_killer_enabled", "1"}, {"cross_promo_killer_seconds", "100"}};
  CrossPromoController controller(config, data, true);
  const auto isDue = [&](TriggerType trigger) { return controller.NeedCrossPromoShowWin(trigger); };
  // Two wins are one short of the three needed.
  controller.SaveLevelsWin(TriggerType::LevelsWin, 2);
  EXPECT_FALSE(isDue(TriggerType::LevelsWin));
  controller.SaveLevelsWin(TriggerType::LevelsWin, 1);
  controller.SaveLevelsWin(TriggerType::KillerWin, 1);
  EXPECT_TRUE(isDue(TriggerType::LevelsWin));
  // The mark ends this trigger, and OnShow starts the interval for both.
  controller.SaveLevelsWinShown(TriggerType::LevelsWin);
  controller.OnShow();
  engine::Clock::Get().Advance(99);
  EXPECT_FALSE(isDue(TriggerType::KillerWin));
  engine::Clock::Get().Advance(1);
  EXPECT_TRUE(isDue(TriggerType::KillerWin));
  // The time has passed for this one too, but its mark remains.
  EXPECT_FALSE(isDue(TriggerType::LevelsWin));
  config.Values["cross_promo_killer_enabled"] = "0";
  // The controller keeps its own copy of the values and reads them again only on this event.
  config.ConfigUpdated.Raise();
  EXPECT_FALSE(isDue(TriggerType::KillerWin));
  // The clock is shared, so it must not stay held for later tests.
  engine::Clock::Get().Release();
}

TEST_F(CrossPromoTest, OnlySoundConfigurationsAreTaken) {
  CrossPromoController controller(config, data, true);
  const struct {
    // The last case has an acceptable first value, yet it must not be kept: the expected 1 shows
    // that both go back to their defaults.
    const char *Enabled, *Seconds;
    bool IsSound;
  } cases[] = {{"0", "60", true}, {"2", "60", false}, {"0", "-1", false}};
  for (const auto& [enabled, seconds, isSound] : cases) {
    // Drops what was reported before, so that the count below belongs to this case alone.
    services::AnalyticsPlugin::TakeEvents();
    config.Values = {{"cross_promo_killer_enabled", enabled},
                     {"cross_promo_killer_seconds", seconds}};
    config.ConfigUpdated.Raise();
    EXPECT_EQ(controller.Config().Enabled, isSound ? 0 : 1);
    EXPECT_EQ(controller.Config().IntervalSeconds, isSound ? 60 : 604800);
    EXPECT_EQ(services::AnalyticsPlugin::TakeEvents().size(), isSound ? 0 : 1);
  }
}

}  // namespace
}  // namespace menus
