#pragma once
// For tests: a player whose files of an earlier edition lie in his folder.
#include <chrono>
#include <random>

#include "app/test_game.h"
#include "app/test_process.h"
#include "awards/store/awards_manager.h"
#include "core/util/text_extensions.h"
#include "migration/migration_manager.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/save/db_provider.h"
#include "stats/record/stats_manager.h"

namespace app {

class ImportTest : public testing::Test, protected TestGame {
 protected:
  std::filesystem::path DataFolder() const { return Folder() / "data/data"; }

  // What the next start of the game says, once everything is there.
  template <class Answer>
  std::string Next(const Answer& answer) {
    return InItsOwn([&](const auto& say) {
             Begin();
             say(answer());
             App().End();
           })
        .HearAll();
  }
  void Begin() {
    Start("phone");
    while (core::Service<migration::MigrationManager>().IsStarted()) Play("real 0.002");
    Play("wait 2");
  }

  // A level is played, from its first cell on.
  void PlayLevel(int level, int cells) {
    InItsOwn([&](const auto&) {
      Start("phone", {"--level", "killer:easy:" + std::to_string(level)});
      Play("until cell_0_0");
      Play("wait 2");
      Enter(0, cells);
      Play("wait 3");
      App().End();
    }).HearAll();
  }

  // The rows of a table, with all or some of its columns.
  static std::string Rows(const std::string& table, std::vector<std::string> columns = {}) {
    return core::Service<puzzle::DbProvider>().Ask([&](puzzle::DbConnection& db) {
      if (columns.empty()) {
        auto names = db.Select("SELECT name FROM pragma_table_info(?)", table);
        while (names.Next()) columns.push_back(names.Text(0));
      }
      std::string text = table + "\n";
      auto rows = db.Select(
          ("SELECT quote(" + core::Joined(columns, ") || ' ' || quote(") + ") FROM " + table)
              .c_str());
      while (rows.Next()) text += rows.Text(0) + "\n";
      return text;
    });
  }
  // All that is known of the games, in the database and made of it.
  static std::string Everything() {
    std::string text;
    for (const char* table :
         {"started_levels", "completed_levels", "statistics", "dc_completed_levels",
          "dc_statistics", "excluded_levels", "saved_progress", "dc_saved_progress",
          "liveops_saved_progress", "game_history", "level_totals", "cups", "season_medal",
          "imported_games"})
      text += Rows(table);
    const auto& totals = core::Service<puzzle::GameProfileManager>().Data();
    const auto& statistics = core::Service<stats::StatsManager>().Data();
    for (const int number :
         {totals.TotalFinishedLevels, totals.TotalFinishedDcLevels, totals.TotalFinishedMainLevels,
          core::Service<puzzle::UnlockDifficultyController>().GetSolvedCont(
              puzzle::LevelDifficulty::Easy),
          int(statistics.DataCollapsed.GamesStarted), int(statistics.DataCollapsed.GamesWon),
          int(statistics.DataCollapsed.BestWinStreak), int(statistics.EarnedDcCups.size())})
      text += std::to_string(number) + " ";
    // Each from where it is the same at any time.
    for (const auto& [key, from] : {std::pair("DailyChallenge_Data", "Months"),
                                    {"LiveOps.CommonProgress", "FinishedEvents"},
                                    {"SudokuDcDifficultyLocker", ""},
                                    {"trends_win_streak_record", ""},
                                    {"Settings", ""}}) {
      const std::string record = engine::Preferences::Get().GetText(key);
      text += "\n" + record.substr(std::min(record.find(from), record.size()));
    }
    text += "\n";
    for (const auto* award : core::Service<awards::AwardsManager>().GetCollectedEventAwards())
      text += award->id + " ";
    return text;
  }
};

// The game is killed while it brings them over.
class KilledImportTest : public ImportTest {
 protected:
  KilledImportTest() { std::filesystem::copy(DataFolder(), _own); }
  virtual void LeaveOldFiles() const = 0;

  // However often that happens, in the end everything is there once; also a medal.
  void KillAndCompare(const std::string& medal) {
    PutOldFiles();
    const double whole = StartAndKill();
    // The first half is that of every start.
    std::uniform_real_distribution moment(whole / 2, whole);
    std::mt19937 random(3 + testing::UnitTest::GetInstance()->random_seed());
    for (const bool hasPlayed : {false, true}) {
      if (hasPlayed) PlaySomeLevels();
      PutOldFiles();
      const std::string expected = Next(Everything);
      ASSERT_NE(expected.find(medal), std::string::npos);
      for (int round = 0; round < 8; ++round) {
        PutOldFiles();
        for (int kills = 0; kills < 2; ++kills) StartAndKill(moment(random));
        ASSERT_EQ(Next(Everything), expected) << round;
      }
    }
  }

 private:
  // They lie beside what he has here, and nothing was imported yet.
  void PutOldFiles() const {
    std::filesystem::remove_all(DataFolder());
    std::filesystem::copy(_own, DataFolder(), std::filesystem::copy_options::recursive);
    LeaveOldFiles();
  }
  void PlaySomeLevels() {
    std::filesystem::remove_all(DataFolder());
    std::filesystem::rename(_own, DataFolder());
    for (const int level : {1, 2}) PlayLevel(level, 18);
    Next([] { return std::string(); });  // which does not lead back into a level any more
    std::filesystem::rename(DataFolder(), _own);
  }

  // The game starts, and is killed after so many microseconds, or when all is there; says how many.
  double StartAndKill(std::optional<double> after = {}) {
    const GameProcess game = InItsOwn([&](const auto& say) {
      say("1");
      Begin();
      say("2");
      while (true) Play("real 0.01");
    });
    EXPECT_EQ(game.Hear(), '1');
    const auto began = std::chrono::steady_clock::now();
    if (after)
      usleep(static_cast<unsigned>(*after));
    else
      game.Hear();
    const std::chrono::duration<double, std::micro> duration =
        std::chrono::steady_clock::now() - began;
    kill(game.Process, SIGKILL);
    game.HearAll();
    return duration.count();
  }

  const std::filesystem::path _own = Folder() / "own";
};

}  // namespace app
