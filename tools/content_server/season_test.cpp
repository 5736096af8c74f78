/*
 * Plays four weekly events in a row from the built content, moving the clock seven days on for
 * each, and checks that every level can be won and the awards are granted.
 */
#include "liveops/events/test_live_ops_events.h"

namespace content_server {
namespace {

using namespace liveops;

// What decides over events, and the season as the build has made it.
class SeasonTest : public LiveOpsEventsTest {
 protected:
  SeasonTest() {
    settings.Url = "game://events";
    web = &engine::Node::Make("web", &world.Persistent().Root()).Add<core::WebRequestProvider>();
  }
};

TEST_F(SeasonTest, EveryWeekCanBeWon) {
  const auto start = DateTime::FromParts(2026, 12, 21, 7, 0, 0, engine::DateTimeKind::Local);
  for (int week = 0; week < 4; ++week) {
    engine::Clock::Get().SetWall(start.AddDays(7 * week));
    SCOPED_TRACE(week);
    game.Segment = week;
    week == 0 ? Open() : NewSession();
    // Waits at most 600 frames for "ready "; if it never comes, the assertion on the event below
    // ends the test.
    for (int i = 0; i < 600 && Take(uiAdapter.Told) != "ready "; ++i) Frame();
    const LiveOpsEvent* event = controller->CurrentEvent();
    ASSERT_TRUE(event && event->IsInitialized());
    EXPECT_EQ(event->StartDate(), start.AddDays(7 * week));
    EXPECT_EQ(event->SegmentId(), week);
    granted.clear();
    for (const LiveOpsLevel& level : controller->GetAllLevels()) {
      // Checked just before the level is won, so winning one level has to have opened the next.
      EXPECT_EQ(controller->GetLevel(level.LevelId)->State, LiveOpsLevelState::Unlocked);
      Win(level.LevelId);
    }
    EXPECT_EQ(event->State(), LiveOpsEventState::Won);
    // Counts one '/' for each award granted; the list was cleared above, so earlier weeks don't
    // add to it.
    EXPECT_EQ(std::ranges::count(granted, '/'), event->Config().custom_awards->awards->size());
    GoToStartScreen();
    EXPECT_EQ(Current(), "none");
  }
}

}  // namespace
}  // namespace content_server
