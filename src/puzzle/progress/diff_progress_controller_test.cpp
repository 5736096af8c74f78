/*
 * Plays whole levels through a real controller and looks at what it shows and stores. The fixture
 * sets up a phone and a project with just the services the controller asks for, and Win carries a
 * level from Subscribe to Unsubscribe with a chosen time and number of mistakes. The tests cover
 * the switched-off state, both ways of counting, the streak, tablets and the bytes of the file. A
 * last test checks the lists of time limits by themselves.
 */
#include "puzzle/progress/diff_progress_controller.h"

#include "core/storage/prefs_data_provider.h"
#include "engine/device/device_profile.h"
#include "puzzle/progress/packages_fixture.h"
#include "puzzle/save/save_fixture.h"

namespace puzzle {
namespace {

struct ProgressProject : core::ProjectContext {
  core::JsonProvider json;
  engine::Preferences preferences;
  // Takes the addresses of the two members above, so it must be declared after them.
  core::PrefsDataProvider data{&json, preferences};

  void InitContainer() override {
    Bind<GlobalSettings>(std::make_unique<GlobalSettings>());
    // The profile has to show a finished level; otherwise IsActive stays false and no win in these
    // tests would count.
    Bind<GameProfileManager>(std::make_unique<GameProfileManager>(data)).SetData({1, 0, 1, 0});
    // Bound before the save manager, which is built from it.
    auto& db = Bind<DbProvider>(
        std::make_unique<DbProvider>(SqliteMigrationTool(SqliteMigrationToolSettings::Load())));
    Bind<ISaveManager>(std::make_unique<SaveManager>(db));
  }
};

class DiffProgressTest : public SaveFixture {
 protected:
  // The controller member is built before this body runs. That works because its constructor
  // passes None, which asks for neither the device nor a service.
  DiffProgressTest() {
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("phone"));
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<ProgressProject>(); };
    // Without the game's own lists of time limits, which arrive at any moment.
    engine::Folders::Get().Content = File().parent_path() / "none";
  }
  // The device profile is shared by the whole process, so the phone must not stay chosen for the
  // tests that follow.
  ~DiffProgressTest() override {
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  }

  static std::filesystem::path DataFile() { return File().parent_path() / "dp.dat"; }

  struct Outcome {
    float Time = 60;
    int Mistakes = 0;
  };
  // Plays a level of Hard to its end.
  void Win(int id, Outcome outcome) {
    Level level = NewLevel(id, LevelDifficulty::Hard);
    controller.Subscribe(level.Model, GameType::Default);
    // Time and mistakes have to be set before the cells are played: the stars are counted inside
    // the change that resolves the board.
    level.Data->Statistics.TimePlayed = outcome.Time;
    level.Data->Statistics.AllMistakes = outcome.Mistakes;
    for (int cell = 0; cell < 81; ++cell) level.Play(cell);
    controller.Unsubscribe();
  }
  std::string Hard() {
    const auto [level, progress, goal] = controller.GetLevelAndProgress(LevelDifficulty::Hard);
    return std::to_string(level) + ": " + std::to_string(progress) + "/" + std::to_string(goal);
  }

  LevelEventsProvider events;
  DiffProgressController controller{events};
};

TEST_F(DiffProgressTest, SwitchedOffItAnswersLikeAnEmptyStore) {
  // Content that is no valid store. It must be the same at the end, which shows that playing a
  // level didn't write the file.
  engine::WriteWhole(DataFile(), "not to be read");
  Win(1, {});
  EXPECT_FALSE(DiffProgressController::IsEnabled() || controller.NeedShowProgressIcon() ||
               controller.NeedShowStarsOnWinScreen());
  // The goal is 0 because the None type has none.
  EXPECT_EQ(Hard(), "1: 0/0");
  EXPECT_EQ(controller.Streak() + controller.LastResolvedLevelStars(), 0);
  KillerLevelConfig level;
  level.Difficulty = LevelDifficulty::Hard;
  // No time limit manager exists in this state, so this is the default for Hard.
  EXPECT_EQ(controller.GetTimeLimitForLevel(level), 15);
  EXPECT_EQ(engine::ReadText(DataFile()), "not to be read");
}

TEST_F(DiffProgressTest, StarsRaiseTheLevelOfADifficulty) {
  controller.Initialize(DiffProgressType::Stars_1);
  // The rows build on each other. The first is exactly at the limit of 15 minutes and gets 3
  // stars, one second more costs a star, and a late win with mistakes gets 1. Level 3 then
  // improves from 1 star to 2, which adds 1, and the 3 stars of level 4 bring 7 to the goal of 10.
  const struct {
    const char* Story;
    int Id;
    Outcome Result;
    const char* Progress;
    int Streak;
  } wins[] = {
      {"in time and without mistakes", 1, {15 * 60, 0}, "1: 3/10", 1},
      {"too late", 2, {15 * 60 + 1, 0}, "1: 5/10", 2},
      {"too late and with mistakes", 3, {9999, 2}, "1: 6/10", 3},
      {"the same level, better", 3, {60, 1}, "1: 7/10", 3},
      {"the same level, worse", 3, {9999, 1}, "1: 7/10", 3},
      {"over the goal", 4, {60, 0}, "2: 0/15", 4},
      {"towards the next one", 5, {60, 0}, "2: 3/15", 5},
  };
  for (const auto& [story, id, result, progress, streak] : wins) {
    Win(id, result);
    EXPECT_EQ(Hard(), progress) << story;
    EXPECT_EQ(controller.Streak(), streak) << story;
  }
  EXPECT_TRUE(controller.NeedShowStarsOnWinScreen());
  EXPECT_EQ(DiffProgressAnalytics::LastLevelStars, 3);
  EXPECT_EQ(DiffProgressAnalytics::DiffLevel, 2);

  // A second controller reads the same file, as after a restart. Building it lowers the shared
  // flag, and Initialize raises it again.
  DiffProgressController next(events);
  next.Initialize(DiffProgressType::Stars_1);
  EXPECT_EQ(next.Streak(), 5) << "it is kept";
  EXPECT_TRUE(next.NeedShowProgressForDifficulty(LevelDifficulty::Hard));
}

TEST_F(DiffProgressTest, WinsRaiseItWhereNoStarsAreGiven) {
  controller.Initialize(DiffProgressType::Games);
  // The repeated win of level 1 adds nothing, so three wins make 2 of 3.
  for (const int id : {1, 1, 2}) Win(id, {});
  EXPECT_EQ(Hard(), "1: 2/3");
  Win(3, {});
  EXPECT_EQ(Hard(), "2: 0/5");
  // The streak is counted for the star types alone.
  EXPECT_EQ(controller.Streak(), 0);
}

TEST_F(DiffProgressTest, ALossOrAnAbandonedLevelEndsTheStreak) {
  controller.Initialize(DiffProgressType::Stars_2);
  Win(1, {});
  Win(2, {});
  Level lost = NewLevel(3);
  controller.Subscribe(lost.Model, GameType::Default);
  // Raised by hand while the board is unfinished, so level 3 stays recorded as started.
  events.OnLevelFinished(false, nullptr, *lost.Config, lost.Data->Statistics);
  EXPECT_EQ(controller.Streak(), 0);
  events.OnSecondChance(nullptr);
  EXPECT_EQ(controller.Streak(), 2) << "a second chance undoes the loss";
  controller.Unsubscribe();

  Level next = NewLevel(4);
  // This is where the streak ends: the start of level 4 finds level 3 still recorded and no saved
  // game for it. Unsubscribe alone left it at 2.
  controller.Subscribe(next.Model, GameType::Default);
  EXPECT_EQ(controller.Streak(), 0) << "level 3 was neither won nor saved";
}

TEST_F(DiffProgressTest, TabletsHaveNone) {
  // Overrides the phone that the fixture chose, and must come before Initialize, which looks at
  // the device.
  engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  controller.Initialize(DiffProgressType::Stars_1);
  EXPECT_FALSE(DiffProgressController::IsEnabled());
}

TEST_F(DiffProgressTest, TheFileKeepsItsForm) {
  DiffProgressStorage storage;
  storage.SaveData();
  EXPECT_EQ(std::filesystem::file_size(DataFile()), 75u);
  storage.SetStreak(4);
  storage.SetDiffProgress(LevelDifficulty::Evil, 7);
  storage.SaveData();
  const engine::Bytes bytes = *engine::ReadBytes(DataFile());
  const engine::Bytes content{4, 0, 0,   0,   0, 0, 0, 0, 0, 0, 255, 255, 0, 0, 0,
                              0, 0, 255, 255, 1, 0, 6, 0, 7, 0, 0,   0,   0, 0};
  // Bytes before the 52nd are skipped here. A change in the size or order of the stored fields
  // shows up in the rest, and would also concern files that players already have.
  EXPECT_EQ(engine::Bytes(bytes.begin() + 52, bytes.end()), content);

  // Reading must not throw, and the streak of 4 held in memory has to give way to an empty store.
  engine::WriteWhole(DataFile(), "damaged");
  storage.ReadData();
  EXPECT_EQ(storage.Streak(), 0);
}

using TimeLimitsTest = PackagesFixture;

TEST_F(TimeLimitsTest, LevelsBeyondTheListBeginItAnew) {
  Pack("Android/DiffProgress/expert.qpk", "data", "[1, 2, 3, 4, 5, 6, 7, 8, 9, 30]");
  const auto old = Installed("Android/DiffProgress/expert.qpk");
  engine::WriteWhole(old, "of an earlier game");
  // Building the manager is what removes the file under the old name; the new list then arrives
  // under the name with _v2.
  DiffProgressTimeLimitManager limits;
  EXPECT_FALSE(std::filesystem::exists(old));
  WaitFor("Android/DiffProgress/expert_v2.qpk");
  EXPECT_EQ(limits.GetTime(10, LevelDifficulty::Expert), 30);
  // The list has ten entries, so level 12 wraps around to the second one, which is 2. Level 0 lies
  // before the list and Easy has no list here, so both get the default of their difficulty.
  EXPECT_EQ(limits.GetTime(12, LevelDifficulty::Expert), 2);
  EXPECT_EQ(limits.GetTime(0, LevelDifficulty::Expert), 17);
  EXPECT_EQ(limits.GetTime(12, LevelDifficulty::Easy), 7);
}

}  // namespace
}  // namespace puzzle
