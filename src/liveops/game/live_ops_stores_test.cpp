// What events keep in the player's data.
#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "liveops/events/live_ops_event_progress.h"
#include "liveops/game/live_ops_level_locker.h"
#include "liveops/game/sudoku_live_ops_progress_collection.h"
#include "puzzle/session/test_levels.h"

namespace liveops {
namespace {

class LiveOpsStoresTest : public testing::Test {
 protected:
  // Makes a locker for this one call, so what it locks reaches later calls only through the
  // provider.
  void Lock(int eventId, int eventLevelId, int levelId) {
    puzzle::KillerLevelConfig level;
    level.Mode = puzzle::GameMode::Killer;
    level.Difficulty = puzzle::LevelDifficulty::Hard;
    level.LevelId = levelId;
    LiveOpsLevelLocker(provider, levels).LockLevel(eventId, eventLevelId, level);
  }
  // As another start of the game finds it; 0 where there is none.
  int Locked(int eventId, int eventLevelId) {
    const auto level =
        LiveOpsLevelLocker(provider, levels).TryGetLockedLevel(eventId, eventLevelId);
    return level ? level->LevelId : 0;
  }

  core::JsonProvider json;
  engine::Preferences preferences;
  // Declared after json and preferences, as it is built from both and must be destroyed before
  // them.
  core::PrefsDataProvider provider{&json, preferences};
  puzzle::NineLevels levels;
};

TEST_F(LiveOpsStoresTest, PuzzlesAreLockedForTheLastEvent) {
  Lock(5, 1, 4);
  Lock(5, 2, 5);
  EXPECT_EQ(Locked(5, 1), 4);
  // Locking a level again replaces its puzzle, and the other level of the same event keeps its
  // own.
  Lock(5, 1, 6);
  EXPECT_EQ(Locked(5, 1), 6);
  EXPECT_EQ(Locked(5, 2), 5);
  Lock(7, 1, 10);
  // The lock itself was stored, but the levels here have no puzzle 10, so the lookup gives null
  // and Locked turns that into 0.
  EXPECT_EQ(Locked(7, 1), 0) << "there is no such puzzle any more";
  // Puzzle 5 does exist; this 0 comes from the lock for event 7, which removed those of event 5.
  EXPECT_EQ(Locked(5, 2), 0);
}

TEST_F(LiveOpsStoresTest, EveryEventHasARecordOfEachType) {
  // Optional, so that emplace can build the collection anew from the same provider, as after a
  // restart.
  std::optional<SudokuLiveOpsProgressCollection> all(provider);
  all->SetProgress(7, MapProgress{{.Version = "a"}});
  all->SetProgress(7, LiveOpsEventProgress{.EventId = "7"});
  all->SetProgress(8, MapProgress{{.Version = "b"}});
  all.emplace(provider);
  EXPECT_EQ(all->GetProgress<MapProgress>(7)->Version, "a");
  EXPECT_EQ(all->GetProgress<LiveOpsEventProgress>(7)->EventId, "7");
  // A type that was never set for this event gives an empty result, even though the event has
  // records of other types.
  EXPECT_FALSE(all->GetProgress<LiveOpsPostcardLevelsProgress>(7));
  EXPECT_TRUE(all->DeleteProgress<MapProgress>(7));
  // The second deletion finds nothing and says so.
  EXPECT_FALSE(all->DeleteProgress<MapProgress>(7));
  // Built anew once more, to show that the deletion was stored and touched neither the event's
  // other record nor event 8.
  all.emplace(provider);
  EXPECT_FALSE(all->GetProgress<MapProgress>(7));
  EXPECT_TRUE(all->GetProgress<LiveOpsEventProgress>(7));
  EXPECT_EQ(all->GetProgress<MapProgress>(8)->Version, "b");
}

}  // namespace
}  // namespace liveops
