/*
 * Checks where the calendar begins, which texts count as a month's key, and how an error's text is
 * cut for its event. The calendar's test builds a new controller on each call of first, so that
 * changed settings and preferences take effect.
 */
#include "daily_challenge/content/daily_challenge_data_controller.h"

#include "daily_challenge/content/daily_challenge_analytics.h"
#include "daily_challenge/content/daily_challenge_utils.h"
#include "daily_challenge/content/test_content_service.h"

namespace daily_challenge {
namespace {

using DailyProgressTest = ContentServiceTest;
using Utils = DailyChallengeUtils;

TEST_F(DailyProgressTest, TheCalendarBeginsBeforeThePlayerCame) {
  const auto first = [&] {
    return Utils::ToDateStringBackend(
        DailyChallengeDataController(settings, provider).FirstMonthData());
  };
  EXPECT_EQ(first(), "2_2026");
  settings.UseStaticData = true;
  EXPECT_EQ(first(), "1_2021");
  settings.InstallDateYear = 2030;
  EXPECT_EQ(first(), "5_2026");
  preferences.SetText("DailyChallenge_Data",
                      R"({"FirstMonthRaw":"638396640000000000","Months":{}})");
  // A stored first month outweighs the settings, which still name 2030 here.
  EXPECT_EQ(first(), "1_2024");
  for (const char* damaged : {"[", R"({"FirstMonthRaw":"soon"})"}) {
    preferences.SetText("DailyChallenge_Data", damaged);
    EXPECT_EQ(first(), "5_2026");
  }
}

TEST(DailyChallengeUtils, AMonthsKeyIsPlainDigits) {
  EXPECT_EQ(Utils::FromDateStringBackend("3_2024"), engine::DateTime::FromParts(2024, 3, 1));
  for (const char* key : {"", "_", "3_", "2024_3", "3-2024", "a_b", "+3_2024", " 3_2024", "3_-2024",
                          "3_2024_1", "0_2024", "3_0", "3_99999999999"})
    EXPECT_FALSE(Utils::FromDateStringBackend(key)) << key;
}

TEST_F(DailyProgressTest, AnEventTellsTheBeginningOfAFailure) {
  const auto message = [&](const std::string& context) {
    DailyChallengeAnalytics::DailyChallengeError(ErrorCode::DeleteFile, context, ErrorType::os);
    const std::string event = Events("dc_error");
    const std::string start = R"({"type":"os","message":")";
    // Cuts off the fixed beginning and the closing quote and brace.
    return event.substr(start.size(), event.size() - start.size() - 2);
  };
  EXPECT_EQ(message("short"), "4:short");
  EXPECT_EQ(message(std::string(40, 'x')), "4:" + std::string(30, 'x'));
  // 29 letters and the two bytes of ü make 31 bytes; a cut at 30 would split the ü, so it is left
  // out whole.
  EXPECT_EQ(message(std::string(29, 'x') + "ü"), "4:" + std::string(29, 'x'));
}

}  // namespace
}  // namespace daily_challenge
