// How the game's levels reach the statistics.
#include "puzzle/save/game_history.h"
#include "puzzle/save/save_manager.h"
#include "source_folder.h"
#include "stats/game/cached_event_controller.h"
#include "stats/game/stats_events_sender.h"
#include "stats/record/test_statistics.h"

namespace stats {
namespace {

using puzzle::GameRecord, puzzle::GameType, puzzle::LevelDifficulty;

// Points the assets folder at the source tree before a test body runs, so that settings can be
// loaded from there.
class StatsGameTest : public StatisticsTest {
 protected:
  StatsGameTest() { engine::Folders::Get().Assets = CAGEGRID_ROOT "/assets"; }

  // The record that the tests copy and change. Its mode is left at the default, which has to be
  // the current game mode, or Describe would leave the level out.
  const GameRecord win{.What = GameRecord::Event::Won,
                       .Difficulty = LevelDifficulty::Hard,
                       .LevelId = 57,
                       .Time = engine::DateTime::FromParts(2026, 5, 19),
                       .TimePlayed = 312,
                       .Score = 4200,
                       .AllMistakes = 1};
};

TEST_F(StatsGameTest, EveryKindOfLevelHasItsOwnReport) {
  const auto ordinary = StatsEventsSender::GetEventFinish(win);
  ASSERT_TRUE(ordinary);
  const std::string report = engine::ToJson(*ordinary);
  // Compares from "GameType" on, which leaves out what stands before it in the report. The 312
  // seconds appear as 312000 milliseconds, and the day of a daily level is null for an ordinary
  // one.
  EXPECT_EQ(report.substr(report.find(R"("GameType")")),
            R"("GameType":0,"Result":0,"LevelID":"57","Difficulty":2,"Score":4200,)"
            R"("GameTimeMs":312000,"DcDate":null,"EventId":"","Mistakes":1})");

  GameRecord day = win;
  day.Type = GameType::DailyChallenge;
  day.Day = engine::DateTime::FromParts(2026, 5, 3);
  const auto daily = StatsEventsSender::GetEventFinish(day);
  ASSERT_TRUE(daily);
  EXPECT_EQ(daily->GameType, StatsGameType::DC);
  EXPECT_EQ(daily->DcDate, day.Day);
  // Checks that the score is unset, although the record still carries 4200.
  EXPECT_FALSE(daily->Score);

  GameRecord level = win;
  level.Type = GameType::LiveOps;
  level.EventId = 17;
  level.EventLevel = "b3";
  const auto event = StatsEventsSender::GetEventFinish(level);
  ASSERT_TRUE(event);
  // Both parts in one look: event 17 and level "b3", so the number 57 of the record is not used.
  EXPECT_EQ(event->EventId + event->LevelID, "17b3");
  EXPECT_FALSE(event->Score);

  GameRecord fast = win;
  fast.Difficulty = LevelDifficulty::Fast;
  EXPECT_FALSE(StatsEventsSender::GetEventFinish(fast));
  GameRecord otherBoard = win;
  otherBoard.Mode = puzzle::GameMode::Classic;
  // The difficulty is one that counts, so the mode alone makes this level drop out.
  EXPECT_FALSE(StatsEventsSender::GetEventFinish(otherBoard));
}

struct NoEvents : awards::IAwardsAdapterEvents {};

// Follows a loss twice: once it is taken back, once the level is given up a day later. The sender
// follows the history before any loss is added, and the count is read from the manager's collapsed
// data.
TEST_F(StatsGameTest, ALossCountsWhenTheLevelIsGivenUpOnItsOwnDay) {
  puzzle::DbProvider db{puzzle::SqliteMigrationTool(puzzle::SqliteMigrationToolSettings::Load())};
  puzzle::SaveManager saves(db);
  puzzle::GameHistory history(db, saves, provider);
  NoEvents events;
  StatsEventsSender sender(Begin(), events);
  history.Follow(sender);
  CachedEventController losses(*manager, saves, history);
  const auto lost = [&] { return manager->Data().DataCollapsed.GamesFinished; };
  GameRecord loss = win;
  loss.What = GameRecord::Event::Lost;

  history.AddLoss(loss, [] {});
  EXPECT_TRUE(losses.HasEventCached());
  history.TakeLossBack(
      loss, [] {}, [] {});
  // Giving up after the loss was taken back finds nothing open, so the count stays at 0.
  losses.SendCachedEventAndClearCache();
  EXPECT_EQ(lost(), 0u);

  history.AddLoss(loss, [] {});
  EXPECT_EQ(lost(), 0u);
  // The day changes between the loss and the giving up, so that the two days can be told apart
  // below.
  NextDay();
  // The second call has no open loss left, and the count of 1 shows that it adds nothing.
  for (int time = 0; time < 2; ++time) losses.SendCachedEventAndClearCache();
  EXPECT_EQ(lost(), 1u);
  // The number is midnight UTC of 19 May 2026, the day in the record's Time.
  EXPECT_EQ(manager->Data().Data.back().StartSummaryDate, 1'779'148'800u) << "the day before";
}

// The database and the provider live through the whole test, while the objects built on them are
// made anew for each start.
TEST_F(StatsGameTest, ALossWithWhichTheGameEndedIsToldAtTheNextStart) {
  server.Link = "https://collector";
  puzzle::DbProvider db{puzzle::SqliteMigrationTool(puzzle::SqliteMigrationToolSettings::Load())};
  NoEvents events;
  // From a start to the next one: what the collector has not been told yet.
  const auto play = [&](const std::vector<GameRecord::Event>& what) {
    // Leaving the lambda destroys these objects, as the end of the game would; an open loss can
    // reach the next call only through what was stored.
    puzzle::SaveManager saves(db);
    puzzle::GameHistory history(db, saves, provider);
    StatsEventsSender sender(Begin(), events);
    history.Follow(sender);
    GameRecord game = win;
    for (const auto event : what) {
      game.What = event;
      event == GameRecord::Event::Lost ? history.AddLoss(game, [] {}) : history.Add({game}, [] {});
    }
    std::string told;
    for (const PostEvent& event : provider.GetValue<StatsCache>(StatsCache::Key).SendingEventsQueue)
      told += event.event_name + " ";
    return told;
  };
  using enum GameRecord::Event;
  // The loss is still open when the first run ends, so the start alone is in the queue.
  EXPECT_EQ(play({Started, Lost}), "g_start_stats ");
  // The next start finds a lone loss right after the counted place and reports it. The second
  // round gives the same text, so the loss is not reported again.
  for (int start = 0; start < 2; ++start) EXPECT_EQ(play({}), "g_start_stats g_finish_stats ");
}

}  // namespace
}  // namespace stats
