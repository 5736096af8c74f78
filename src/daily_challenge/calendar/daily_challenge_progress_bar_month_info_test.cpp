/*
 * Checks the fill of the bar at the start, inside each third, exactly on the star days and past
 * the end of the month.
 */
#include "daily_challenge/calendar/daily_challenge_progress_bar_month_info.h"

#include <gtest/gtest.h>

namespace daily_challenge {
namespace {

TEST(DailyChallengeProgressBarMonthInfo, AThirdOfTheBarLeadsToEachStar) {
  // 27 of 28 days is 12 of the last 13, so (2 + 12/13) / 3 = 0.9744.
  const struct {
    int Days, DaysInMonth;
    float Filled;
  } cases[] = {{0, 31, 0.03f}, {1, 31, 0.0667f},  {4, 31, 0.2667f},  {5, 31, 0.3333f},
               {10, 31, 0.5f}, {15, 31, 0.6667f}, {30, 31, 0.9792f},  // 15 of the last 16
               {31, 31, 1},    {27, 28, 0.9744f}, {28, 28, 1},       {31, 28, 1}};
  for (const auto& [days, daysInMonth, filled] : cases)
    EXPECT_NEAR(DailyChallengeProgressBarMonthInfo::GetProgress(days, daysInMonth), filled, 0.0001f)
        << days << " of " << daysInMonth;
}

}  // namespace
}  // namespace daily_challenge
