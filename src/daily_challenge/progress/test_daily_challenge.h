#pragma once
// For tests: what every part of the daily challenges stands on. It is noon on the 19th of May 2026.
#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "daily_challenge/progress/daily_challenge_settings.h"
#include "engine/base/clock.h"
#include "services/bridge/recorded_plugin.h"

namespace daily_challenge {

class DailyChallengeTest : public testing::Test, public engine::Trackable {
 protected:
  DailyChallengeTest() { SetTime(2026, 5, 19, 12); }
  ~DailyChallengeTest() override { engine::Clock::Get().Release(); }

  // As the player's clock shows it.
  static void SetTime(int year, int month, int day, int hour = 0, int minute = 0) {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(year, month, day, hour, minute));
  }

  // The events of that name since the last question, without what all of them end with.
  std::string Events(const std::string& name) {
    std::string events;
    auto& calls = plugins[services::AndroidModule::Analytics].Calls;
    const std::string start = "AnalyticsSendEvent " + name + " ";
    const std::string end = R"(,"module_ver":"2.6.8"})";
    std::erase_if(calls, [&](const std::string& call) {
      if (!call.starts_with(start)) return false;
      EXPECT_TRUE(call.ends_with(end)) << call;
      events += call.substr(start.size(), call.size() - start.size() - end.size()) + "}";
      return true;
    });
    return events;
  }

  services::RecordedPlugins plugins;
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  DailyChallengeSettings settings;
};

}  // namespace daily_challenge
