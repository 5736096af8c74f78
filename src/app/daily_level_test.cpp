// The levels of the days, in the whole game.
#include "app/test_game.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/contract/dc_level_info.h"
#include "daily_challenge/module/sudoku_dc_controller.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "puzzle/session/cross_scene_data.h"

namespace app {
namespace {

using core::Service;
using daily_challenge::PlayClickSource;
using engine::DateTime;

class DailyLevelTest : public testing::Test, protected TestGame {
 protected:
  // The game's clock stands at 1 January 2026 in these tests, so this is a past day in another
  // month and year.
  const DateTime yesterday = DateTime::FromParts(2025, 12, 31);

  void Open() {
    Start("phone");
    Play("until _startButton");
    Play("wait 1");
  }
  // Goes straight to the controller instead of through the calendar. The source matters: for a
  // level already begun, the calendar's way asks whether to continue, the banner's does not.
  void Request(const DateTime& day, PlayClickSource source = PlayClickSource::calendar) {
    Service<daily_challenge::IDailyChallengeController>().RequestLevelStart(day, source);
    Play("wait 1");
  }
  // Also waits until the board is there, so tests call it before Enter or Model even when they
  // ignore the result.
  int LevelId() {
    Play("until cell_0_0");
    Play("wait 2");
    return Model().Config().LevelId;
  }
  // From 0 for a day not begun or lost, to 1 for a solved one.
  float Progress(const DateTime& day) {
    return Service<daily_challenge::DailyChallengeDataController>().GetProgressForDay(day);
  }
};

TEST_F(DailyLevelTest, ADayKeepsItsLevel) {
  Open();
  Request(yesterday);
  const int level = LevelId();
  Enter(0, 1);
  EXPECT_GT(Progress(yesterday), 0);
  App().End();  // all is on the disk then
  Open();
  Request(DateTime::FromParts(2025, 12, 30));
  EXPECT_NE(LevelId(), level) << "every day has another one";
  Open();
  Request(yesterday);
  EXPECT_EQ(Play("tap _newGameButton"), "ok") << "it was begun";
  EXPECT_EQ(LevelId(), level);
  // 63 of the 81 cells are given, which leaves 18 to enter. The cell entered before the restart is
  // gone.
  EXPECT_EQ(Model().CountCorrectCells(), 63) << "anew";
  Enter(0, 1);
  Open();
  Request(yesterday);
  Play("tap _continueButton");
  EXPECT_EQ(LevelId(), level);
  // The 63 given cells and the one entered before the restart.
  EXPECT_EQ(Model().CountCorrectCells(), 64);
}

TEST_F(DailyLevelTest, ASolvedDayStaysSolved) {
  Open();
  Request(yesterday);
  LevelId();
  Enter(0, 18);
  EXPECT_EQ(Progress(yesterday), 1);
  Open();
  EXPECT_EQ(Progress(yesterday), 1) << "it is on the disk at once";
  // Removes the stored progress, so that after the next start the day can be known as solved only
  // from another record.
  engine::Preferences::Get().Delete("DailyChallenge_Data");
  engine::Preferences::Get().Save();
  Open();
  EXPECT_EQ(Progress(yesterday), 1) << "the history of the games knows it, too";
  EXPECT_EQ(Progress(yesterday.AddDays(-1)), 0);
  Request(yesterday);
  LevelId();
  Enter(0, 1);
  EXPECT_EQ(Progress(yesterday), 1) << "playing it again takes nothing away";
}

TEST_F(DailyLevelTest, ALostDayIsStillToBeSolved) {
  Open();
  const auto open = [] {
    return Service<daily_challenge::ISudokuDcController>().GetAvailableDays();
  };
  // Counted before the level is played, because the test is about the change: a loss leaves the
  // number alone, a win lowers it by one.
  const int before = open();
  float lostAt = 0;
  Service<daily_challenge::IDailyChallengeAppStateSender>().LevelFailed.Add(
      &App().World(), [&](const DateTime&, float progress) { lostAt = progress; });
  Request(yesterday);
  LevelId();
  Enter(0, 1);
  // Cells 1, 2 and 3 get wrong values, and the third mistake loses the level.
  Enter(1, 4, 1);
  EXPECT_GT(lostAt, 0.7f);
  // The listener still gets the progress reached, while the day itself is back at nothing.
  EXPECT_EQ(Progress(yesterday), 0);
  EXPECT_EQ(open(), before);
  Open();
  Request(yesterday);
  LevelId();
  Enter(0, 18);
  EXPECT_EQ(open(), before - 1);
}

TEST_F(DailyLevelTest, WhoeverWaitsForAMonthHearsOfIt) {
  Open();
  std::string heard;
  Service<daily_challenge::IDailyChallengeController>().OnResourceBecameAvailable.Add(
      &App().World(),
      [&](int month, int year) { heard += std::to_string(month) + "/" + std::to_string(year); });
  // The first name is split into month 12 and year 2025. The second cannot be read as a month and
  // must not reach the listener, so only one entry is heard.
  for (const char* month : {"12_2025", "no month"})
    Service<daily_challenge::DailyChallengeResourceManager>().OnQpkDownloaded.Raise(month);
  EXPECT_EQ(heard, "12/2025");
}

TEST_F(DailyLevelTest, ARemovedDayDoesNotComeBack) {
  Open();
  Request(yesterday);
  LevelId();
  Enter(0, 18);
  EXPECT_EQ(Progress(yesterday), 1);
  // The restart afterwards matters: the day must not return from the history of games, which
  // brings back lost progress in the test of the solved day.
  Service<services::ILumoAppController>().RemoveUserData.Raise({});
  engine::Preferences::Get().Save();
  Open();
  EXPECT_EQ(Progress(yesterday), 0);
}

TEST_F(DailyLevelTest, TheBannerGoesOnWithoutAQuestion) {
  Open();
  Request(yesterday);
  LevelId();
  Enter(0, 1);
  Open();
  Request(yesterday, PlayClickSource::banner);
  LevelId();
  EXPECT_EQ(Model().CountCorrectCells(), 64);
}

TEST_F(DailyLevelTest, ItsWinIsReportedForItsDayAlsoAfterAStart) {
  Open();
  Request(yesterday);
  LevelId();
  // Leaves one of the 18 cells open, so that the win falls into the next run.
  Enter(0, 17);
  App().End();
  // Not Open, which would wait for the start button: the game goes back to the unfinished level by
  // itself.
  Start("phone");
  LevelId();
  Enter(17, 18);
  Play("wait 5");
  std::string reported;
  for (const std::string& event : services::AnalyticsPlugin::TakeEvents())
    if (event.find("\"dc_win_screen\",\"type\"") != event.npos) reported += event;
  // The win belongs to 31 December although it is played on 1 January: the month is given by its
  // first day, and the difference is one day back.
  EXPECT_NE(reported.find(R"("month":"2025-12-01","day":"past","day_diff":"-1")"), reported.npos)
      << reported;
}

}  // namespace
}  // namespace app
