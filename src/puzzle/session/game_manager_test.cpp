/*
 * Tests the opening of levels with frames run by hand. NewGame and Continue return before the
 * level is there, so the tests run three frames before they look at the outcome. They check it on
 * the controller handed to the callback, through the saves, and by counting rows over a connection
 * of their own.
 */
#include "puzzle/session/game_manager.h"

#include "puzzle/session/test_session.h"

namespace puzzle {
namespace {

class GameManagerTest : public SessionFixture {
 protected:
  GameManagerTest() { manager = &engine::Node::MakeRoot().Add<GameManager>(); }

  // Starts a level and waits for it.
  LevelControllerBase& Play(int id) {
    // Filled in by the callback while the frames below run, so it must stay in scope until then.
    LevelControllerBase* started = nullptr;
    manager->NewGame(NewConfig(id), std::make_shared<DefaultLevelMetaInfo>(),
                     [&](LevelControllerBase& controller) { started = &controller; });
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_TRUE(started);
    return *started;
  }
  int Count(const char* table) {
    DbConnection db(File());
    // A table name can't be bound as a parameter, so it is joined into the query.
    return int(*db.Number((std::string("SELECT count(*) FROM ") + table).c_str()));
  }

  GameManager* manager;
};

TEST_F(GameManagerTest, ANewLevelTakesThePlaceOfTheOldOne) {
  // A Ref turns empty when its target is destroyed, where a plain reference would dangle.
  const engine::Ref<LevelControllerBase> first = &Play(1);
  first->Model().SetCell({0, 0}, 1, false, false);
  EXPECT_EQ(Count("started_levels"), 0);

  LevelControllerBase& second = Play(2);
  EXPECT_FALSE(first) << "its scene has gone, and not the new one of the same name";
  EXPECT_EQ(world.Scenes().size(), 1u);
  EXPECT_EQ(second.Model().Config().LevelId, 2);
  EXPECT_EQ(Count("started_levels"), 1) << "the first one counts as lost";
  EXPECT_EQ(Count("excluded_levels"), 2) << "neither is dealt again soon";
  EXPECT_FALSE(Saves().LoadLevelProgress(GameMode::Killer)) << "nothing was done in it so far";
}

TEST_F(GameManagerTest, ASaveThatCantBeReadDoesNotHideTheNewLevel) {
  Play(1).Model().SetCell({0, 0}, 1, false, false);
  // Lets the progress reach the database before it is damaged there.
  Frame();
  DbConnection(File()).Execute("UPDATE saved_progress SET data = 'damaged'");
  Play(2).Model().SetCell({0, 0}, 1, false, false);
  Frame();
  const auto saved = Saves().LoadLevelProgress(GameMode::Killer);
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Id, 2);
}

TEST_F(GameManagerTest, ASavedLevelGoesOnAndOutlivesItsHandOver) {
  Play(1).Model().SetCell({0, 0}, 1, false, false);
  Frame();
  auto saved = Saves().LoadLevelProgress(GameMode::Killer);
  LevelControllerBase* started = nullptr;
  // The pointers are moved out of the save, so what the manager captures must keep level and data
  // alive until the controller has them.
  manager->Continue(std::move(saved->Level), std::move(saved->Data), nullptr,
                    [&](LevelControllerBase& controller) { started = &controller; });
  for (int i = 0; i < 3; ++i) Frame();
  ASSERT_TRUE(started);
  EXPECT_EQ(started->Model().GetCell(0), 1);
  started->Model().SetCell({1, 0}, 2, false, false);
  Frame();
  EXPECT_EQ(Saves().LoadLevelProgress(GameMode::Killer)->Data->Cells[1], 2);
  EXPECT_EQ(Count("started_levels"), 0);
  // The one row is from Play: continuing adds none.
  EXPECT_EQ(Count("excluded_levels"), 1);
}

TEST_F(GameManagerTest, ASavedLevelThatFailsToOpenIsSetAside) {
  Play(1).Model().SetCell({0, 0}, 1, false, false);
  Frame();
  int failures = 0;
  manager->OpeningFailed.Add(manager, [&] { ++failures; });
  auto saved = Saves().LoadLevelProgress(GameMode::Killer);
  manager->Continue(std::move(saved->Level), std::move(saved->Data), nullptr,
                    [&](LevelControllerBase& controller) {
                      // The entry gives the failing level something new to save, which must not
                      // undo its being set aside.
                      controller.Model().SetCell({1, 0}, 2, false, false);
                      throw std::runtime_error("the window fails");
                    });
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_EQ(failures, 1);
  EXPECT_FALSE(Saves().LoadLevelProgress(GameMode::Killer)) << "it would fail at every start";
  EXPECT_EQ(Count("saved_progress"), 1) << "nothing is thrown away";

  // With no scene built there is no controller: this time the load itself fails, and the empty
  // callback is not reached.
  world.BuildScene = [](const std::string&, engine::Node&) { return false; };
  manager->NewGame(NewConfig(2), nullptr, {});
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_EQ(failures, 2);
}

TEST_F(GameManagerTest, NothingOpensOnTheWayToTheMenu) {
  bool isStarted = false;
  manager->NewGame(NewConfig(), nullptr, [&](LevelControllerBase&) { isStarted = true; });
  // Raised before a frame has run, so the load is stopped on its way and the callback stays
  // uncalled.
  Service<app::ISleepController>().OnLoadMenu.Raise();
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_FALSE(isStarted);
}

}  // namespace
}  // namespace puzzle
