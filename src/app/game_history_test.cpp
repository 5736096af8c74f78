// What a level leaves behind when it ends, whatever comes between.
#include <random>

#include "app/test_game.h"
#include "app/test_process.h"
#include "awards/store/awards_manager.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "engine/device/test_full_disk.h"
#include "engine/testing/node_report.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/save/db_provider.h"
#include "stats/record/stats_manager.h"

namespace app {
namespace {

using core::Service;
using engine::DateTime;

// Each test plays the game in processes of its own, made by InItsOwn, and then starts it once more
// to see what was kept. The processes share the folder but no memory, so the next start knows only
// what reached the disk. From Contradictions an empty text means that all records agree.
class GameHistoryTest : public testing::Test, protected TestGame {
 protected:
  // Levels count from 0 here and from 1 on the command line: Begin(0) asks for killer:easy:1.
  void Begin(int level) {
    Start("phone", {"--level", "killer:easy:" + std::to_string(level + 1)});
    Play("until cell_0_0");
    Play("wait 2");
  }
  // The last day that December lacks.
  void OpenDay() {
    Start("phone");
    Play("until _startButton");
    auto& days = Service<daily_challenge::DailyChallengeDataController>();
    days.GetProgressForMonth(DateTime::FromParts(2025, 12, 1));
    // These 30 days are marked as done without being played, so a win on the 31st fills the month
    // and has to bring a cup.
    for (int day = 1; day <= 30; ++day)
      days.UpdateProgressForDay(DateTime::FromParts(2025, 12, day), 1);
    // Written out now, since a test may kill the process before anything else saves the
    // preferences.
    engine::Preferences::Get().Save();
    BeginDay();
  }
  // Kept apart from OpenDay so that the same day can be begun again without restarting the game.
  void BeginDay() {
    Service<daily_challenge::IDailyChallengeController>().RequestLevelStart(
        DateTime::FromParts(2025, 12, 31), daily_challenge::PlayClickSource::calendar);
    Play("wait 1");
    if (engine::FindShown(App().World(), "_newGameButton")) Play("tap _newGameButton");
    Play("until cell_0_0");
    Play("wait 2");
  }

  // Where the records of the present game contradict each other.
  static std::string Contradictions() {
    // The rows of game_history are the measure for the other records. Each difference adds a line,
    // in the order of the checks below, and WhatIsDamagedIsMadeAnew relies on that order.
    std::string text;
    const auto same = [&](const char* what, std::int64_t found, std::int64_t expected) {
      if (found != expected)
        text += std::string(what) + ": " + std::to_string(found) + " in place of " +
                std::to_string(expected) + "\n";
    };
    const auto count = [](const std::string& question) {
      return Service<puzzle::DbProvider>().Ask([&](puzzle::DbConnection& db) {
        return db.Number(("SELECT count(*) FROM " + question).c_str()).value_or(0);
      });
    };
    // Kind 0 is a start, 1 a win, 2 a loss, 3 a level left and 4 a cup; game_type 2 marks the
    // levels of days.
    const auto started = count("game_history WHERE kind = 0"),
               won = count("game_history WHERE kind = 1"),
               wonDays = count("game_history WHERE kind = 1 AND game_type = 2"),
               lost = count("game_history WHERE kind = 2"),
               left = count("game_history WHERE kind = 3"),
               cups = count("game_history WHERE kind = 4");
    // A level belongs here once it has ended, so one still in progress is not expected among the
    // attempts.
    same("attempts", count("started_levels"), won + lost + left);
    same("levels won", count("completed_levels"), won - wonDays);
    same("days won", count("dc_completed_levels"), wonDays);
    same("cups in the database", count("cups"), cups);
    // What was started and has no end must still be saved: 5 starts, 2 wins, 1 loss and 1 level
    // left require exactly 1 saved level.
    same("levels in progress",
         count("saved_progress WHERE excluded_id > 0") +
             count("dc_saved_progress WHERE date > 0 AND data IS NOT NULL"),
         started - won - lost - left);

    const auto& totals = Service<puzzle::GameProfileManager>().Data();
    same("total", totals.TotalFinishedLevels, won);
    same("total of days", totals.TotalFinishedDcLevels, wonDays);
    // This holds because Begin opens easy levels only; another difficulty would need a count of
    // its own.
    same("easy levels",
         Service<puzzle::UnlockDifficultyController>().GetSolvedCont(puzzle::LevelDifficulty::Easy),
         won - wonDays);
    const stats::StatsData& statistics = Service<stats::StatsManager>().Data();
    same("statistics: started", statistics.DataCollapsed.GamesStarted, started);
    // A level that was left is an attempt above, but not a finished game here.
    same("statistics: finished", statistics.DataCollapsed.GamesFinished, won + lost);
    same("statistics: won", statistics.DataCollapsed.GamesWon, won);
    same("statistics: cups", statistics.EarnedDcCups.size(), cups);
    const int streak = Service<core::IDataProvider>().GetValue("trends_win_streak", 0);
    // Counts the wins after the latest loss or leaving. If ids 1 to 6 have the kinds 0, 1, 0, 3,
    // 0, 1, the latest break is id 4 and only the win with id 6 counts. Where nothing was lost or
    // left, ifnull gives 0 and all wins count; a comparison with NULL would match no row.
    same("streak", streak,
         count("game_history WHERE kind = 1 AND id > (SELECT ifnull(max(id), 0)"
               " FROM game_history WHERE kind IN (2, 3))"));
    auto& days = Service<daily_challenge::DailyChallengeDataController>();
    same("full months", days.GetCompletedMonthsDates().size(), cups);
    int awards = 0;
    for (const auto& cup : Service<awards::AwardsManager>().Data().MedalsChallenges)
      awards += cup.state == awards::AwardState::Accepted;
    same("awards", awards, cups);
    return text;
  }
  // Searches the subfolders too and takes the first match; the path is empty if there is none.
  std::filesystem::path File(const std::string& name) const {
    for (const auto& file : std::filesystem::recursive_directory_iterator(Folder()))
      if (file.path().filename() == name) return file;
    return {};
  }
  // What the next start says.
  std::string Next(const std::function<std::string()>& answer) {
    // Starts without --level, so the game goes where its own records lead. The answer is worked
    // out in the new process and only its text comes back; what it changes in memory is lost to
    // the test.
    return InItsOwn([&](const auto& say) {
             Start("phone");
             Play("wait 2");
             say(answer());
           })
        .HearAll();
  }
  std::string ContradictionsOfNextStart() { return Next(Contradictions); }
};

TEST_F(GameHistoryTest, WhenTheGameIsKilledAllRecordsTellTheSameStory) {
  // Tied to the seed of the test run, so that the same delays can be drawn again.
  std::mt19937 random(3 + testing::UnitTest::GetInstance()->random_seed());
  const std::function<void(int)> ends[] = {
      [&](int) { Enter(17, 18); },        // won
      [&](int) { Enter(15, 18, 1); },     // lost
      [&](int) { Enter(17, 18); },        // the last day of a month
      [&](int round) { Begin(round); }};  // another level begins
  for (int round = 0; round < 40; ++round) {
    const GameProcess game = InItsOwn([&](const auto& say) {
      const int way = round % 4;
      way == 2 ? OpenDay() : Begin(round);
      // Leaves one cell for the digit that wins, or three for the wrong ones that lose.
      Enter(0, way == 1 ? 15 : 17);
      // Said before the last step, so that the kill can fall before, into or after the writing
      // which that step causes.
      say("!");
      ends[way](round);
      while (true) Play("wait 0.02");
    });
    ASSERT_EQ(game.Hear(), '!');
    // Waits from 0 to just under 60 ms.
    usleep(random() % 60'000);
    kill(game.Process, SIGKILL);
    game.HearAll();
    // Stops at the first contradiction, since the records pile up over the rounds and later ones
    // would build on it.
    ASSERT_EQ(ContradictionsOfNextStart(), "") << round;
  }
}

TEST_F(GameHistoryTest, AWinOnAFullDiskIsStoredWhenThereIsRoom) {
  for (const bool isDay : {false, true}) {
    const std::string said =
        InItsOwn([&](const auto& say) {
          isDay ? OpenDay() : Begin(0);
          Enter(0, 17);
          {
            // There is room again when this goes at the end of the block, so the win itself
            // happens entirely on the full disk.
            const engine::FullDisk full(1000);
            Enter(17, 18);
            Play("wait 3");
            // A level already won must not be offered for resuming, even while its win can't be
            // stored.
            say(Service<puzzle::ISaveManager>().LoadLevelProgress(puzzle::GameMode::Killer)
                    ? "it comes back"
                    : "");
          }
          Play("wait 6");
          say(Contradictions());
        }).HearAll();
    EXPECT_EQ(said, "");
    EXPECT_EQ(ContradictionsOfNextStart(), "");
  }
}

// What the readers keep elsewhere would have room. All else that the player does is kept.
TEST_F(GameHistoryTest, AWinThatOnlyTheDatabaseRefusesIsWonAgain) {
  const std::string said =
      InItsOwn([&](const auto& say) {
        Begin(0);
        Enter(0, 17);
        Play("wait 2");
        // Lasts until the lambda returns, after App().End(), so this process gets no chance to
        // store the win later.
        const engine::FullDisk full(20'000);
        Enter(17, 18);
        engine::Preferences::Get().SetInteger("volume", 3);
        for (int i = 0; i < 3; ++i) Play("real 0.1"), Play("wait 1");
        say(std::to_string(Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels));
        App().End();
      }).HearAll();
  // The running game counts the win although the database refused it.
  EXPECT_EQ(said, "1");
  EXPECT_EQ(ContradictionsOfNextStart(), "");
  EXPECT_EQ(Next([] { return std::to_string(engine::Preferences::Get().GetInteger("volume")); }),
            "3");
  // Without --level the game has to lead back to the same level with its last cell still empty, so
  // that one digit wins it.
  InItsOwn([&](const auto&) {
    Start("phone");
    Play("until cell_0_0");
    Play("wait 1");
    Enter(17, 18);
    Play("wait 3");
    App().End();
  }).HearAll();
  // It is 1 and not 2, because the refused win left no trace in the total.
  EXPECT_EQ(
      Next([] {
        return std::to_string(Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels);
      }),
      "1");
}

TEST_F(GameHistoryTest, ADatabaseThatOpensLateLosesNothing) {
  // Stores a first win, which also makes the db.sqlite that is locked below.
  InItsOwn([&](const auto&) {
    Begin(0);
    Enter(0, 18);
    Play("wait 3");
    App().End();
  }).HearAll();
  const std::string said = InItsOwn([&](const auto& say) {
                             auto other = std::make_unique<puzzle::DbConnection>(File("db.sqlite"));
                             // Locks the database before the game starts and holds it until this
                             // connection is reset.
                             other->RunScript("PRAGMA locking_mode=EXCLUSIVE; BEGIN EXCLUSIVE");
                             Begin(1);
                             // Had the game got in despite the lock, the rest would prove nothing
                             // about a late opening.
                             if (Service<puzzle::DbProvider>().Initialized()) say("it is open");
                             Enter(0, 18);
                             Play("wait 3");
                             other.reset();
                             Play("wait 20");
                             say(Contradictions());
                             App().End();
                           }).HearAll();
  EXPECT_EQ(said, "");
  EXPECT_EQ(ContradictionsOfNextStart(), "");
}

TEST_F(GameHistoryTest, ASecondChanceTakesTheLossBackWhereverItIs) {
  // The values also serve as numbers: each is the level to begin and, plus 1, the games finished
  // by then. The loop has to keep their order.
  enum Full { Never, AfterTheLoss, AtTheLoss };
  for (const Full when : {Never, AfterTheLoss, AtTheLoss}) {
    SCOPED_TRACE(when);
    const std::string said = InItsOwn([&](const auto& say) {
                               Begin(when);
                               Enter(0, 5);
                               {
                                 // The optional lets the disk fill up at either moment, and frees
                                 // it at the end of the block in both cases.
                                 std::optional<engine::FullDisk> full;
                                 if (when == AtTheLoss) full.emplace(1000);
                                 Enter(15, 18, 1);
                                 Play("wait 2");
                                 if (when == AfterTheLoss) full.emplace(1000);
                                 Play("key Return");
                                 Play("wait 3");
                               }
                               Play("wait 8");
                               // The three wrong cells are put right, then the ten empty ones are
                               // filled: with the first five that makes 18.
                               Enter(15, 18);
                               Enter(5, 15);
                               Play("wait 4");
                               say(Contradictions());
                               App().End();
                             }).HearAll();
    EXPECT_EQ(said, "");
    // Each round adds one finished game, which gives 1, 2 and 3. A loss that stayed beside its win
    // would make it 2 after the first round.
    EXPECT_EQ(
        Next([] {
          return std::to_string(Service<stats::StatsManager>().Data().DataCollapsed.GamesFinished);
        }),
        std::to_string(when + 1));
  }
}

TEST_F(GameHistoryTest, OnAFullDiskASecondChanceLeavesTheLossBefore) {
  const std::string said = InItsOwn([&](const auto& say) {
                             OpenDay();
                             {
                               const engine::FullDisk full(1000);
                               Enter(15, 18, 1);
                               Play("wait 2");
                               // Not OpenDay, since the game has to run on with the first loss
                               // still waiting for room.
                               BeginDay();
                               Enter(15, 18, 1);
                               Play("wait 2");
                               Play("key Return");
                               Play("wait 3");
                             }
                             Play("wait 8");
                             say(Contradictions());
                             App().End();
                           }).HearAll();
  EXPECT_EQ(said, "");
  EXPECT_EQ(ContradictionsOfNextStart(), "");
  // Of two losses the second chance takes back only the latter, so one finished game remains.
  EXPECT_EQ(
      Next([] {
        return std::to_string(Service<stats::StatsManager>().Data().DataCollapsed.GamesFinished);
      }),
      "1");
}

TEST_F(GameHistoryTest, WhatIsDamagedIsMadeAnew) {
  for (int level = 0; level < 4; ++level)
    InItsOwn([&](const auto&) {
      level == 3 ? OpenDay() : Begin(level);
      Enter(0, 18);
      Play("wait 3");
      App().End();
    }).HearAll();
  const auto damage = [&](const std::string& name, const auto& change) {
    std::string text = *engine::ReadText(File(name));
    change(text);
    engine::WriteWhole(File(name), text);
    // The calendar's other days were never played.
    const std::string found = ContradictionsOfNextStart();
    // The days that OpenDay only marked can't be made anew from the history, so the month may be
    // missing. The text is cut there, which drops the awards line after it too; without such a
    // line find gives npos and the whole text is compared.
    EXPECT_EQ(found.substr(0, found.find("full months")), "") << name;
  };
  // Flips the lowest bit of one byte at a time; the file has to hold at least 301 bytes for the
  // last place.
  for (const std::size_t at : {2, 108, 123, 127, 132, 135, 300})
    damage("stats_data", [&](std::string& text) { text[at] ^= 1; });
  // Without its last three characters the text is no longer complete JSON.
  damage("preferences.json", [](std::string& text) { text.resize(text.size() - 3); });
}

}  // namespace
}  // namespace app
