/*
 * Sends SudokuAnalytics events into recorded plugins and compares the text of the latest one. The
 * fixture holds the shared clock at a fixed noon, so durations and "current" dates change only
 * when a test moves the clock. Several expectations depend on the calls before them: times and
 * stage numbers carry over from one event to the next, so the order within a test matters.
 */
#include "puzzle/analytics/sudoku_analytics.h"

#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "puzzle/model/level_fixture.h"
#include "services/bridge/recorded_plugin.h"

namespace puzzle {
namespace {

using engine::DateTime;

class SudokuAnalyticsTest : public LevelFixture {
 protected:
  SudokuAnalyticsTest() {
    engine::Clock::Get().Hold(DateTime::FromParts(2024, 1, 8, 12));
    // The members are built before this body runs, so the data is made before these two are set.
    // The events still show them because the model reads the config later.
    config.LevelId = 1234;
    config.Difficulty = LevelDifficulty::Hard;
  }
  ~SudokuAnalyticsTest() override { engine::Clock::Get().Release(); }

  // The last event, without the quotes around its texts.
  std::string Last() const {
    // Needs an event to have been sent already, as back() must not be called on an empty list.
    std::string call = plugins[services::AndroidModule::Analytics].Calls.back();
    std::erase(call, '"');
    // Drops the first word of the recorded call. Without a space, npos + 1 wraps to 0 and the
    // whole text stays.
    return call.substr(call.find(' ') + 1);
  }

  mutable services::RecordedPlugins plugins;
  // Declaration order counts from here: the data is made from the config, and the model from both.
  KillerLevelConfig config = Killer();
  std::unique_ptr<KillerLevelData> data = NewData(config);
  KillerBoardModel model{*data, config};
};

TEST_F(SudokuAnalyticsTest, ALevelIsToldFromItsStartToItsEnd) {
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider stored(&json, preferences);
  using A = SudokuAnalytics;

  A::SendStartAnyGame(model, GameType::DailyChallenge, "dc_calendar", true, false);
  EXPECT_EQ(Last(),
            "g_start_anyGame {levelId:1234,difficulty:dc_hard,from:dc_calendar,"
            "mistake_status:true,check_status:false}");
  // Nothing was stored for this level yet, so the time is null and not 0.
  A::SendContinueGame(model, "start", GameType::Default, stored);
  EXPECT_EQ(Last(),
            "g_game_continue {placement:start,levelId:1234,difficulty:hard,time_1s:null,"
            "count_mistakes:0}");
  A::SendQuitGame(model, GameType::Default, stored);
  EXPECT_EQ(Last(), "g_game_quit {levelId:1234,difficulty:hard,count_mistakes:0}");
  // The fraction is cut, not rounded: 90.9 seconds are sent as 90.
  engine::Clock::Get().Advance(90.9);
  A::SendContinueGame(model, "start", GameType::Default, stored);
  EXPECT_EQ(Last(),
            "g_game_continue {placement:start,levelId:1234,difficulty:hard,time_1s:90,"
            "count_mistakes:0}");

  model.Data().Statistics.Score = 1200;
  A::SendFinishAnyGame(model, GameType::Default, "", 7, true, false, true);
  EXPECT_EQ(Last(),
            "g_finish_anyGame {levelId:1234,difficulty:hard,time_1s:0,undos:0,erases:0,hints:0,"
            "notesFilled:0,points:1200,trends:,trends_param:7,count_mistakes:0,pregame_wr:yes,"
            "smart_hints:0,mistake_status:false,check_status:true}");
  // LiveOps sends 0 points although the score is still 1200, and the parameter may be text as well
  // as a number.
  A::SendFinishAnyGame(model, GameType::LiveOps, "", "x", true, false, true);
  EXPECT_NE(Last().find("difficulty:se_hard"), std::string::npos);
  EXPECT_NE(Last().find("points:0,trends:,trends_param:x"), std::string::npos);

  A::SendBubbleShow(model, GameType::Default, "Top", "Given");
  EXPECT_EQ(Last(), "g_bubble_show {difficulty:hard,level_id:1234,type:top,reason:given}");
  A::SendEveryGamesWon(5);
  EXPECT_EQ(Last(), "every5game {}");
  // The level index counts from 0 but is sent from 1.
  A::SendMathFinishAnyGame(5, 0, 60);
  EXPECT_EQ(Last(), "g_finish_anyGame {levelId:1,difficulty:math_5x5,time_1s:60}");
  EXPECT_EQ(A::GetGameId(config, GameType::DailyChallenge), "1234_Hard_Killer_DailyChallenge");
}

TEST_F(SudokuAnalyticsTest, TimesAndDatesAreSentRounded) {
  // Times go to the nearest half hour. Exactly 14:45:00 still goes down, one second more goes up,
  // and 23:50 wraps to midnight.
  const struct {
    int Hour, Minute, Second;
    const char* Time;
  } times[] = {
      {14, 44, 0, "14:30"}, {14, 45, 0, "14:30"}, {14, 45, 1, "15:00"}, {23, 50, 0, "00:00"}};
  for (const auto& [hour, minute, second, time] : times) {
    SudokuAnalytics::SendThemeChangedEvent(
        "sepia", "white", DateTime::FromParts(2024, 1, 8, hour, minute, second), 60);
    EXPECT_EQ(Last(),
              std::string("theme_changed {new_color:sepia,old_color:white,usage_time:60,time:") +
                  time + "}");
  }
  // The last date shares its day and month with the held clock but not its year, so the year must
  // be compared too.
  const struct {
    DateTime Date;
    const char* Expected;
  } dates[] = {{DateTime::FromParts(2024, 1, 8), "day:current,month:current"},
               {DateTime::FromParts(2024, 1, 7), "day:past,month:current"},
               {DateTime::FromParts(2023, 1, 8), "day:past,month:past"}};
  for (const auto& [date, expected] : dates) {
    SudokuAnalytics::SendDailyScreen(date, false, true);
    EXPECT_EQ(Last(),
              std::string("daily_screen_play {") + expected + ",restart:false,continue:true}");
  }
  SudokuAnalytics::SendTutorialSkip(GameMode::Killer, 2.5f,
                                    SudokuAnalytics::TutorialSource::HowToPlay, 3);
  EXPECT_EQ(Last(), "g_tutorial_skip {type:killer,time_1s:2,from:howtoplay,step:3}");
}

TEST_F(SudokuAnalyticsTest, AFailedStepOfTheImportIsReportedAndGoesNoFurther) {
  SudokuAnalytics::AdditionalMigrationStep([] {
    engine::Clock::Get().Advance(3.5);
    throw std::runtime_error(std::string(300, 'x'));
  });
  // The message is cut to 128 characters before the dots; the exception's type in front of it does
  // not count.
  const std::string cut = std::string(128, 'x') + "...";
  EXPECT_EQ(Last(),
            "migration_finish {stage:1,time_1s:4,status:fail,issue:runtime_error " + cut + "}");
  // The failed step used up stage 1, so this one is stage 2.
  SudokuAnalytics::AdditionalMigrationStep([] {});
  EXPECT_EQ(Last(), "migration_finish {stage:2,time_1s:0,status:success}");
}

}  // namespace
}  // namespace puzzle
