/*
 * Runs the whole controller against a test service, game, clock and store, and checks what it asks
 * for, reports and records. A test lists events, opens the controller, then plays levels, moves
 * the clock or begins a new session. Progress is compared as a string with one letter for each
 * level, and analytics as the text of the reports. Restart and Forget stand for a later run, with
 * and without the earlier records.
 */
#include "liveops/events/live_ops_controller.h"

#include "core/packages/hash_value.h"
#include "liveops/events/live_ops_sync.h"
#include "liveops/events/test_live_ops_events.h"

namespace liveops {
namespace {

class LiveOpsControllerTest : public LiveOpsEventsTest {
 protected:
  // Take empties the record, so each call counts only the requests made since the one before.
  int Requests() {
    int count = 0;
    const std::string asked = Take(service.Asked), event = "/api/v1/event";
    for (auto at = asked.find(event); at != std::string::npos; at = asked.find(event, at + 1))
      ++count;
    return count;
  }
  // In the time of frames, which no jump of the clock makes shorter.
  void Play(int seconds) {
    // Four frames of a quarter of a second make one second, so Play(30) runs 120 frames and
    // delayed calls come due as they would in the game.
    for (int i = 0; i < seconds * 4; ++i) {
      engine::Clock::Get().Advance(0.25);
      engine::Clock::Get().NextFrame();
      world.Update();
      world.EndFrame();
    }
  }
};

TEST_F(LiveOpsControllerTest, TheListIsAskedForUntilThereHaveBeenEnoughTries) {
  List(1);
  service.IsAway = true;
  Open();
  EXPECT_EQ(beginnings, 1) << "without a network, too";
  EXPECT_EQ(Requests(), 1);
  // Each delay is counted from the failed try before it: nothing is asked one second early, and
  // one request goes out on time. With the one at the opening that makes five tries, after which
  // ten minutes pass without another.
  for (const int delay : {30, 60, 120, 300}) {
    Play(delay - 1);
    EXPECT_EQ(Requests(), 0) << delay;
    Play(1);
    EXPECT_EQ(Requests(), 1) << delay;
  }
  Play(600);
  EXPECT_EQ(Requests(), 0);
  // Five failed tries leave a single report.
  EXPECT_EQ(Reports("liveops_download_error"),
            R"("reason":"config_error","time_1s":0,"message":"503 "})");
  service.IsAway = false;
  // A new session starts the tries again, even after they had run out.
  NewSession();
  EXPECT_EQ(Requests(), 1);
  EXPECT_EQ(Current(), "1 Started");
  // What is here can be played without the service.
  service.IsAway = true;
  Restart();
  EXPECT_EQ(Current(), "1 Started");
  Win("a");
  EXPECT_EQ(Levels(), "CUL");
}

TEST_F(LiveOpsControllerTest, TheServiceHearsOfAnEventThatIsStillShown) {
  List(7, Local(4, 7));
  // Until the start screen has been seen the service isn't told of the event. The last two steps
  // lie on either side of the moment when a finished event is no longer shown, which comes 172'800
  // seconds, or two days, after its end.
  const std::pair<std::function<void()>, bool> steps[] = {
      {[] {}, false},
      {[&] { GoToStartScreen(); }, true},
      {[&] { SetTime(13, 6); }, true},
      {[&] { SetTime(13, 8); }, false},
  };
  Open();
  for (const auto& [act, isTold] : steps) {
    act();
    // Drops the earlier requests, so that only the one of the new session is looked at.
    Take(service.Asked);
    NewSession();
    EXPECT_EQ(service.Asked.find("cached=7") != std::string::npos, isTold) << service.Asked;
  }
}

TEST_F(LiveOpsControllerTest, TheRecordOfAnEarlierVersionIsTakenOver) {
  game.Installed = Local(1, 9);
  // The record holds another install date than the game and an older module version. The game's
  // date and the present version replace them, while the version of the first install stays. Event
  // 1 is already won in it, so event 2 becomes the current one.
  provider.SetValue(LiveOpsCommonProgress::Key,
                    LiveOpsCommonProgress{.InstallDateLong = 20260510120000,
                                          .ModuleVersion = "2.3.1",
                                          .InstallModuleVersion = "2.0.0",
                                          .FinishedEvents = {{1, 0, LiveOpsEventState::Won}}});
  List(1);
  List(2);
  Open();
  const auto record = provider.GetValue<LiveOpsCommonProgress>(LiveOpsCommonProgress::Key);
  EXPECT_EQ(record.InstallDateLong, 20260501090000);
  EXPECT_EQ(record.UpdateModuleDateLong, 20260504120000);
  EXPECT_EQ(record.ModuleVersion, "2.4.8");
  EXPECT_EQ(record.InstallModuleVersion, "2.0.0");
  EXPECT_EQ(record.CurrentEventId, 2);
}

TEST_F(LiveOpsControllerTest, EventsThatDisappearAreReported) {
  List(1, Local(4, 7));
  // Events 2 and 3 ask for nine levels and have to wait, so only event 1 is played. When the time
  // is up, event 1 completes by time and finishes once it is hidden, while event 2 is skipped
  // without ever having had a segment, hence the -1.
  List(2, Local(4, 7)).conditions["levels_need"] = "9";
  List(3).conditions["levels_need"] = "9";
  Open();
  const std::string isNew = R"("state":"new","segment_id":0})";
  EXPECT_TRUE(Reports("liveops_state").starts_with(isNew + isNew + isNew + R"("state":"wait")"));
  GoToStartScreen();
  SetTime(11, 8);
  Pass(1);
  GoToStartScreen();
  EXPECT_EQ(Reports("liveops_state"), R"("state":"completed","segment_id":0,"message":"time"})"
                                      R"("state":"finished","segment_id":0,"message":"hidden"})"
                                      R"("state":"finished","segment_id":-1,"message":"skipped"})");
  // With an empty list the two finished events are reported as disappeared, and the one still
  // waiting as unpublished.
  list.content.clear();
  Publish();
  NewSession();
  EXPECT_EQ(Reports("liveops_state"),
            R"("state":"disappeared","segment_id":0,"message":"completed"})"
            R"("state":"disappeared","segment_id":-1,"message":"completed"})"
            R"("state":"wait","segment_id":0,"message":"unpublished"})");
}

TEST_F(LiveOpsControllerTest, OthersAskAboutEvents) {
  List(1);
  List(2).conditions["levels_need"] = "9";
  Open();
  EXPECT_EQ(controller->CurrentEventAnalyticsId(), "event1");
  EXPECT_EQ(controller->GetFromLevelsPack<LiveOpsSequence>()->Levels.size(), 3);
  EXPECT_EQ(controller->GetStageLevels("a").size(), 2);
  EXPECT_EQ(controller->GetLevel(3)->LevelId, "c");
  EXPECT_EQ(controller->GetLevelNumber("x"), -1);
  EXPECT_NE(controller->GetUiTemplate<LiveOpsBannerViewBase>(), nullptr);
  EXPECT_TRUE(controller->GetCurrentLevelPackParser());
  EXPECT_TRUE(controller->GetPackFileByEventId(2, LiveOpsResourceType::LevelsPack));
  EXPECT_FALSE(controller->GetPackFileByEventId(3, LiveOpsResourceType::LevelsPack));
  const auto awards = controller->GetCustomAwardsPack(2);
  ASSERT_TRUE(awards);
  EXPECT_EQ(awards->InPackPaths.at(21), core::HashValue::Hash("silver"));

  // Custom values work for the current event and for one that is only listed. Setting the same
  // value again returns false, and an event that is not listed has none.
  for (const int id : {1, 2}) {
    EXPECT_TRUE(controller->SetCustomValue(id, "key", "value"));
    EXPECT_FALSE(controller->SetCustomValue(id, "key", "value"));
    EXPECT_EQ(controller->GetCustomValue(id, "key")->Value, "value");
  }
  EXPECT_FALSE(controller->GetCustomValue(3, "key"));

  // Without an event there is nothing to tell.
  GoToStartScreen();
  // Event 2 still waits for its levels, so no event follows, and the queries fall back to -1, an
  // empty string or a clear color.
  controller->SetEventFinished();
  EXPECT_EQ(controller->CurrentEventId(), -1);
  EXPECT_EQ(controller->GetTotalLevelsCount(), -1);
  EXPECT_EQ(controller->GetLevelString("LiveOpsSequence"), "");
  EXPECT_EQ(controller->GetMainColors().first, engine::Clear);
}

TEST_F(LiveOpsControllerTest, AnotherCopyIsTakenOverWhereItIsFurther) {
  List(1, Local(4, 7));
  Open();
  Win("a");
  Win("b");
  controller->CompleteTutorial(LiveOpsEventType::map);
  TestCollection copies;
  engine::Preferences otherPreferences;
  core::PrefsDataProvider copy(&json, otherPreferences);
  // The copy is taken with two levels won and the tutorial known. After Forget only the first
  // level is won again, so the merge has to bring back the second, the next stage and the
  // tutorial.
  controller->GetSyncData(copy, copies);
  Forget();
  Open();
  Win("a");
  EXPECT_EQ(Levels(), "CUL");
  controller->MergeSyncData(copy, copies);
  EXPECT_EQ(Levels(), "CCL");
  EXPECT_EQ(controller->CurrentEvent()->Progress().EventStage, 1);
  EXPECT_TRUE(controller->IsTutorialCompleted(LiveOpsEventType::map));
}

TEST_F(LiveOpsControllerTest, AnEarlierEditionsEventGoesOn) {
  List(1);
  Open();
  Win("a");
  // Read before Forget, which drops the records; the migration then writes them back as if they
  // came from the earlier edition.
  const auto event = collection.GetProgress<LiveOpsEventProgress>(1);
  const auto levels = collection.GetProgress<MapProgress>(1);
  Forget();
  LiveOpsMigration earlier;
  // Event 2 is listed as well, but the event that the migrated record names as current goes on,
  // with its first level still won.
  earlier.Common.CurrentEventId = 1;
  earlier.Common.InstallDateLong = 20250101000000;
  earlier.Event = event;
  earlier.Map = levels;
  earlier.MigrateToLumoLiveOps(provider, collection);
  List(2);
  Open();
  EXPECT_EQ(Current(), "1 Started");
  EXPECT_EQ(Levels(), "CUL");
}

}  // namespace
}  // namespace liveops
