/*
 * Plays through wins, losses, crashes and passing days against the rating controller and looks at
 * when it asks and what it gives as reasons. The fixture holds the clock, records the plug-ins and
 * keeps the window's callbacks in one variable: a filled one means that the player was asked.
 * Controllers made in the same test share the stored data, so a new one goes on where the last one
 * stopped.
 */
#include "services/rate/rate_us_controller.h"

#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/device/stand_in_program.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

using enum RateEventType;
using enum RateUsPlacement;

struct Config : IConfigController {
  // Each value is JSON text, so a string carries its own quotes: "\"10, 3\"" but "20".
  std::map<std::string, std::string, std::less<>> Values;
  bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const override {
    const auto found = Values.find(key);
    return found != Values.end() && engine::FromJson(found->second, value, type);
  }
};

struct RateUsTest : testing::Test {
  RateUsTest() {
    // The clock moves only when a test advances it, so limits in days can be met to the second.
    engine::Clock::Get().Hold(
        engine::DateTime::FromParts(2026, 1, 1, 0, 0, 0, engine::DateTimeKind::Utc));
    // Below 0 means that there was no crash; 0 would be one just now.
    ads.Answers["GetLastCrashTimeInterval"] = std::int64_t{-1};
    ads.Answers["GetLastAnrTimeInterval"] = std::int64_t{-1};
  }
  ~RateUsTest() override { engine::Clock::Get().Release(); }

  RateUsController Make(const std::string& address = "https://example.org/rate") {
    return {data, config, utils, address,
            [this](RateUsWindowSettings settings) { question = std::move(settings); }};
  }
  // The wins, of so many in a row, after which the player is asked.
  std::vector<int> AskedAfter(RateUsController& rating, int wins, int daysBetween = 100) {
    std::vector<int> asked;
    for (int win = 1; win <= wins; ++win) {
      // With the usual 100 days between wins, the 30 days after a question have passed each time
      // and cannot hold the next one back.
      engine::Clock::Get().Advance(daysBetween * 86'400.0);
      rating.RegisterEvent(Success);
      // It is asked for more than once.
      EXPECT_EQ(rating.NeedShowRateUs(), rating.NeedShowRateUs());
      // Emptied first, or the window of an earlier win would count for this one.
      question = {};
      rating.ShowRateDialog(core);
      if (question.OnNo) asked.push_back(win);
    }
    return asked;
  }
  // What has spoken against the question.
  std::string Reasons() {
    analytics.Calls.clear();
    question = {};
    // This controller is gone after the line, so the callbacks it leaves in the question may be
    // tested for but not called.
    Make().ShowRateDialog(core);
    if (question.OnNo) return "asked";
    // No window and no message: nothing speaks against it, it just is not due.
    if (analytics.Calls.empty()) return "";
    const std::string& call = analytics.Calls.back();
    return call.substr(call.find('['), call.find(']') - call.find('[') + 1);
  }

  // Must stay above the two references, which are taken out of it when the fixture is built.
  RecordedPlugins plugins;
  RecordedPlugin& ads = plugins[AndroidModule::Ads];
  RecordedPlugin& analytics = plugins[AndroidModule::Analytics];
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider data{&json, preferences};
  Config config;
  LumoUtils utils;
  RateUsWindowSettings question;
};

TEST_F(RateUsTest, AsksAfterSomeWinsAndThenInSteps) {
  // In the first case the list ends at 10, and steps of 20 from there give 30 and 50. The other
  // two lists yield no numbers, so the default one runs to 25 and the next step is 45.
  const struct {
    const char* Wins;
    std::vector<int> Asked;
  } cases[] = {{R"("10, 3")", {3, 10, 30, 50}},
               {R"("")", {3, 10, 25, 45}},  // as without a configuration
               {R"("4,x")", {3, 10, 25, 45}}};
  config.Values["rate_us_interval"] = "20";
  for (const auto& expected : cases) {
    // Without this the wins of the case before would be counted on.
    data.DeleteAll();
    config.Values["rate_us_impression"] = expected.Wins;
    RateUsController rating = Make();
    EXPECT_EQ(AskedAfter(rating, 52), expected.Asked) << expected.Wins;
  }
}

TEST_F(RateUsTest, SomethingMaySpeakAgainstIt) {
  RateUsController rating = Make();
  const auto win = [&](int losses) {
    for (int loss = 0; loss < losses; ++loss) rating.RegisterEvent(Failure);
    rating.RegisterEvent(Success);
  };
  EXPECT_EQ(Reasons(), "") << "it is only too early";
  // The third win makes the question due, but the level just won was lost three times, and more
  // than two speak against it.
  win(0), win(0), win(3);
  EXPECT_EQ(Reasons(), "[level_failed]");
  // Two losses are still allowed. The three from before now count among the earlier levels, where
  // up to six are.
  win(2);
  EXPECT_EQ(Reasons(), "asked");
  // Each question moves one entry on, and each entry is met by the four wins, so from here on only
  // the objections decide.
  config.Values["rate_us_impression"] = R"("1,1,1,1,1,1")";
  // One second short of seven days still counts as recent; the full seven days further down do
  // not.
  ads.Answers["GetLastCrashTimeInterval"] = std::int64_t{7 * 86'400 - 1};
  EXPECT_EQ(Reasons(), "[days_after_rate,crash]");
  engine::Clock::Get().Advance(30 * 86'400.0);
  ads.Answers["GetLastCrashTimeInterval"] = std::int64_t{7 * 86'400};
  ads.Answers["GetLastAnrTimeInterval"] = std::int64_t{0};
  EXPECT_EQ(Reasons(), "[anr]");
  // With 0 days even a standstill this very moment is no objection.
  config.Values["rate_us_days_after_anr"] = "0";
  config.Values["rate_us_prev_level_error"] = "2";
  EXPECT_EQ(Reasons(), "[previous_level_failed]") << "three before the last one";
  config.Values["rate_us_prev_level_counted"] = "-5";  // none count
  EXPECT_EQ(Reasons(), "asked");
  // This stores the time and leaves the schedule alone.
  rating.RegisterEvent(ShowingRateUsWithoutModule);
  EXPECT_EQ(Reasons(), "[days_after_rate]");
}

TEST_F(RateUsTest, WhatIsStoredButDamagedCountsAsNothing) {
  // Unreadable values must act like missing ones: no wins, no losses, no time and no rating, so
  // the default schedule starts anew.
  for (const char* key :
       {"rate_showing_count", "rate_actual_impression_index", "rate_last_show_Index",
        "rate_actual_level_fail_array", "rate_time", "rate_already_rated"})
    data.SetValue(key, std::string("{never"));
  RateUsController rating = Make();
  EXPECT_EQ(AskedAfter(rating, 10), (std::vector{3, 10}));
}

TEST_F(RateUsTest, WhoHasRatedItIsNotAskedAgain) {
  // Takes the place of the program that opens addresses, so that the test can read what it was
  // given.
  const engine::StandInProgram browser("xdg-open");
  RateUsController rating = Make();
  EXPECT_EQ(AskedAfter(rating, 3), std::vector{3});
  question.OnNo();
  // Counted from the first three wins, the seventh is the tenth, the next entry of the default
  // list.
  EXPECT_EQ(AskedAfter(rating, 7), std::vector{7}) << "the tenth one";
  question.OnYes();
  EXPECT_EQ(browser.Arguments(), "[https://example.org/rate]");
  EXPECT_EQ(AskedAfter(rating, 60), std::vector<int>());
  question = {};
  rating.ShowRateDialogForced(core);
  EXPECT_FALSE(question.OnYes);
}

TEST_F(RateUsTest, NobodyIsAskedWithoutAPageToRateItOn) {
  for (const char* address : {"", "http://example.org/rate", "--help"}) {
    RateUsController rating = Make(address);
    EXPECT_EQ(AskedAfter(rating, 5), std::vector<int>()) << address;
  }
  // The three controllers above stored 15 wins between them, and none of them used up a question.
  EXPECT_TRUE(Make().NeedShowRateUs()) << "all wins were counted";
}

TEST_F(RateUsTest, ThePageMayOpenAtOnce) {
  config.Values["rate_us_custom_ui"] = "false";
  RecordedPlugin& dialog = plugins[AndroidModule::Rate];
  RateUsController rating = Make();
  for (int win = 0; win < 3; ++win) rating.RegisterEvent(Success);
  for (const bool isShown : {false, true}) {
    dialog.Answers["RateDialogShow"] = isShown;
    rating.ShowRateDialog(dc);
    // A dialog that did not appear leaves the question due; one that did moves the schedule to the
    // tenth win.
    EXPECT_EQ(rating.NeedShowRateUs(), !isShown);
  }
  EXPECT_FALSE(question.OnYes);
}

}  // namespace
}  // namespace services
