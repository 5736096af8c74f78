/*
 * Plays whole events through the controller and the game's signals, and checks levels, rewards,
 * saved progress, reports and reminders. The fixture it derives from supplies the game, the event
 * list, the clock and the collection. A test lists an event with List, starts with Open, and then
 * acts by raising signals or calling Win; Restart and NewSession show what lasts. Loops over cases
 * call Forget and clear the list, so that each case starts afresh.
 */
#include "liveops/events/live_ops_event.h"

#include "liveops/events/test_live_ops_events.h"

namespace liveops {
namespace {

class LiveOpsEventTest : public LiveOpsEventsTest {
 protected:
  void WinAll(const std::string& levels) {
    // Each letter is the id of a level: "ab" wins a, then b.
    for (const char level : levels) Win({level});
  }
  // A newer version of the levels of event 1.
  void Renew(const LiveOpsSequence& sequence) {
    ServeLevels(1, sequence);
    // The first call makes version 2 and the date 2026-05-02. The "0" in front leaves room for one
    // digit, so versions go up to 9.
    const int day = ++_version;
    list.content[0].updated_at = std::to_string(day);
    list.content[0].level_pack->updated_at = "2026-05-0" + std::to_string(day) + "T00:00:00Z";
    Publish();
  }

 private:
  int _version = 1;
};

// Levels ------------------------------------------------------------------------------------------

TEST_F(LiveOpsEventTest, OnAMapOneLevelOpensTheNext) {
  List(1);
  Open();
  // Levels() gives one letter for each level. Later progress on a won level does not take the win
  // back, a second win opens nothing more, and an unknown id is ignored.
  const std::pair<std::function<void()>, const char*> steps[] = {
      {[&] { game.LiveOpsLevelProgressChanged.Raise("a", 0.5f); }, "PLL"},
      {[&] { game.LiveOpsLevelFailed.Raise("a", 0, 60, 0); }, "PLL"},
      {[&] { Win("a"); }, "CUL"},
      {[&] { game.LiveOpsLevelProgressChanged.Raise("a", 0.5f); }, "CUL"},
      {[&] { Win("a"); }, "CUL"},
      {[&] { game.LiveOpsLevelProgressChanged.Raise("nobody", 1); }, "CUL"},
      {[&] { Win("b"); }, "CCU"},
  };
  for (const auto& [act, levels] : steps) {
    act();
    EXPECT_EQ(Levels(), levels);
  }
  EXPECT_EQ(granted, "1/10 ");
  EXPECT_EQ(controller->GetCountOfLevelsToPlay(), 1);
  // Winning a moved this to 1; winning b while c is still open does not move it on.
  EXPECT_EQ(controller->CurrentEvent()->Progress().EventStage, 1);
  EXPECT_EQ(Reports("liveops_stage_finish"), R"("stage":1,"segment_id":0})");
}

TEST_F(LiveOpsEventTest, APostcardIsUncoveredInAnyOrder) {
  List(1).seasonal_type = LiveOpsEventType::postcard;
  Open();
  EXPECT_EQ(Levels(), "UUU");
  Win("c");
  EXPECT_EQ(Levels(), "UUC");
  // c stands last in the list, yet as the first one won it finishes stage 1.
  EXPECT_EQ(Reports("liveops_stage_finish"), R"("stage":1,"segment_id":0})");
  WinAll("ab");
  EXPECT_EQ(Current(), "1 Won");
  EXPECT_EQ(granted, "1/10 1/11 ");
}

TEST_F(LiveOpsEventTest, NewLevelsLeaveWhatWasPlayed) {
  List(1);
  Open();
  WinAll("a");
  LiveOpsSequence longer = Sequence();
  longer.Levels.insert(longer.Levels.begin(), {0, 1, "z"});
  Renew(longer);
  NewSession();
  // Once validate_levels is set, the pack is no longer among those that may be updated, so newer
  // levels wait for the restart.
  EXPECT_EQ(Levels(), "CUL") << "what is in use stays";
  Restart();
  // Progress follows the level's id and not its place: a is still won although it has moved from
  // first to second.
  EXPECT_EQ(Levels(), "UCUL");
  EXPECT_EQ(controller->GetLevelNumber("a"), 2);
  WinAll("z");
  EXPECT_EQ(Levels(), "CCUL") << "the next one has been solved already";
  WinAll("bc");
  EXPECT_EQ(Current(), "1 Won");
}

TEST_F(LiveOpsEventTest, EachPlayerHasTheLevelsForHim) {
  const std::string own =
      R"({"Levels": [{"S": 0, "D": 1, "Id": "own"}], "Rewards": [{"level": 9}]})";
  const std::string all = engine::ToJson(Sequence());
  const auto with = [](int stage, bool hasRewards = true) {
    LiveOpsSequence sequence = Sequence();
    sequence.Levels[1].S = stage;
    if (!hasRewards) sequence.Rewards.clear();
    return engine::ToJson(sequence);
  };
  LiveOpsSequence endless = Sequence(), priceless = Sequence();
  endless.Levels.resize(100'000);
  priceless.Rewards[0].value = std::numeric_limits<int>::max();
  // A sequence of the player's own is found by its full name, so LiveOpsSequence_2 is not one for
  // segment 23. Without it the common one is used and the segment becomes 0, as it does for -5.
  // With neither, the segment stays 3 and the report names both. The rest are refused for their
  // content: broken JSON, no rewards, a stage of -1 or 2000000000, 100000 levels, a reward value
  // at the int limit.
  const struct {
    int Segment;
    std::map<std::string, std::string> Sequences;
    const char *Levels, *Problem;
    int Used;
  } cases[] = {
      {23, {{"LiveOpsSequence_23", own}, {"LiveOpsSequence", all}}, "U", "", 23},
      {23, {{"LiveOpsSequence_2", own}, {"LiveOpsSequence", all}}, "ULL", "", 0},
      {-5, {{"LiveOpsSequence", all}}, "ULL", "", 0},
      {3, {{"LiveOpsSequence_2", own}}, "", "no_segment_3_and_0", 3},
      {0, {{"LiveOpsSequence", "<html>"}}, "", "LiveOpsSequence_parsing", 0},
      {0, {{"LiveOpsSequence", with(0, false)}}, "", "LiveOpsSequence", 0},
      {0, {{"LiveOpsSequence", with(-1)}}, "", "LiveOpsSequence", 0},
      {0, {{"LiveOpsSequence", with(2'000'000'000)}}, "", "LiveOpsSequence", 0},
      {0, {{"LiveOpsSequence", engine::ToJson(endless)}}, "", "LiveOpsSequence", 0},
      {0, {{"LiveOpsSequence", engine::ToJson(priceless)}}, "", "LiveOpsSequence", 0},
  };
  for (const auto& [segment, sequences, levels, problem, used] : cases) {
    Forget();
    list.content.clear();
    List(1);
    ServeLevels(1, sequences);
    game.Segment = segment;
    Open();
    EXPECT_EQ(Levels(), levels) << problem;
    EXPECT_EQ(controller->CurrentSegment(), used);
    EXPECT_EQ(controller->CurrentEvent()->IsInitialized(), std::string(problem).empty());
    EXPECT_EQ(Reports("liveops_validation_error"),
              *problem ? R"("reason":4,"message":")" + std::string(problem) + "\"}" : "");
  }
}

TEST_F(LiveOpsEventTest, TheGameIsAskedOnceAboutEachPack) {
  List(1);
  game.LevelProblem = "too new";
  Open();
  Restart();
  EXPECT_FALSE(controller->CurrentEvent()->IsInitialized());
  EXPECT_FALSE(controller->OpenLiveOpsEventScreen(LiveOpsScreenPlacement::Banner));
  // The restart finds the answer under the pack's key in the saved progress, so the game is not
  // asked a second time.
  EXPECT_EQ(game.Validations, 1);
  game.LevelProblem.reset();
  Renew(Sequence());
  Restart();
  EXPECT_TRUE(controller->CurrentEvent()->IsInitialized());
  EXPECT_EQ(game.Validations, 2);
}

// Rewards -----------------------------------------------------------------------------------------

TEST_F(LiveOpsEventTest, RewardsTellWhatTheyLookLike) {
  LiveOpsSequence sequence = Sequence();
  sequence.Rewards.push_back({.Award = {}, .type = "HINT", .level = 3, .value = 2});
  // This unknown type gives no item, so there are three below and not four.
  sequence.Rewards.push_back({.Award = {}, .type = "sweets", .level = 3, .value = 2});
  sequence.Rewards.push_back({.Award = {}, .type = "award", .level = 3, .value = 7});
  for (const LiveOpsEventType type : {LiveOpsEventType::map, LiveOpsEventType::postcard}) {
    Forget();
    list.content.clear();
    List(1).seasonal_type = type;
    ServeLevels(1, sequence);
    Open();
    WinAll("abc");
    LiveOpsEvent& event = *controller->CurrentEvent();
    ASSERT_TRUE(event.Progress().NotVisitedReward);
    const std::vector<LiveOpsRewardItem> items = *event.Progress().NotVisitedReward;
    ASSERT_EQ(items.size(), 3);
    const bool isMap = type == LiveOpsEventType::map;
    EXPECT_EQ(items[0].Type, isMap ? LiveOpsRewardType::Medal : LiveOpsRewardType::Postcard);
    const auto look = json.FromJson<LiveOpsGraphicReward>(items[0].Data);
    EXPECT_EQ(look.Name, "silver");
    EXPECT_EQ(look.RewardValue, RewardValue::Silver);
    EXPECT_EQ(look.FrameStyle, isMap ? 0 : 2);
    EXPECT_EQ(look.PackId, 901);
    EXPECT_EQ(look.LocalPrefix, "_1");
    // On a map the later medal names the earlier one, 10, as to be hidden; on a postcard both
    // stay.
    EXPECT_EQ(look.IdsToHide, isMap ? std::vector{10} : std::vector<int>());
    EXPECT_EQ(items[1].Type, LiveOpsRewardType::Hint);
    EXPECT_EQ(items[1].Data, "2");
    EXPECT_EQ(items[2].Id, -1);
    EXPECT_EQ(json.FromJson<LiveOpsGraphicReward>(items[2].Data).Name, "7");

    EXPECT_TRUE(event.VisitReward());
    // A reward already visited and a value already set must not cause another write.
    const int writes = collection.Writes;
    EXPECT_FALSE(event.VisitReward());
    EXPECT_FALSE(event.SetCustomValue(LiveOpsEventProgress::HasDoneLevels));
    EXPECT_EQ(collection.Writes, writes);
  }
}

// Conditions --------------------------------------------------------------------------------------

TEST_F(LiveOpsEventTest, AnEventWaitsForAllItsConditions) {
  const std::function<void()> session = [&] { NewSession(); },
                              level =
                                  [&] {
                                    ++game.Levels;
                                    game.NotLiveOpsLevelComplete.Raise();
                                  },
                              tutorial = [&] { game.TutorialComplete.Raise(); },
                              day = [&] { Pass(Day); };
  // Opening is the first session, so sessions_since_install 3 takes two more. Levels still add up
  // with a session between them. An unknown condition holds nothing up. The install was on the 3rd
  // at 20:00 and days turn at 07:00, so by noon on the 6th three have begun, though only 64 hours
  // have passed.
  const struct {
    std::map<std::string, std::string> Conditions;
    std::vector<std::function<void()>> Steps;  // it begins with the last one
  } cases[] = {
      {{{"start_date", DateText(Local(5, 7))}}, {day}},
      {{{"start_date", DateText(Local(6, 7))}}, {day, day}},
      {{{"sessions_since_install", "3"}}, {session, session}},
      {{{"levels_need", "2"}}, {level, session, level}},
      {{{"after_completing_tutorial", "true"}}, {session, tutorial}},
      {{{"days_since_install", "3"}}, {day, day}},  // since yesterday, at seven in the morning
      {{{"levels_need", "1"}, {"after_completing_tutorial", "true"}, {"unknown", "5"}},
       {tutorial, session, level}},
  };
  for (const auto& [conditions, steps] : cases) {
    Forget();
    list.content.clear();
    SetTime(4, 12);
    game = {};
    game.Installed = Local(3, 20);
    List(1).conditions = conditions;
    Open();
    // Before each step the event must still be absent, so one that starts too early fails as well.
    for (const auto& step : steps) {
      EXPECT_EQ(Current(), "none") << conditions.begin()->first;
      step();
    }
    EXPECT_EQ(Current(), "1 Started") << conditions.begin()->first;
  }
}

// Reports and reminders ---------------------------------------------------------------------------

TEST_F(LiveOpsEventTest, GamesAreReportedWithTheirPlace) {
  LiveOpsSequence sequence = Sequence();
  // Adds d to k, eight levels, which makes g the seventh: level_num 7 below.
  for (char id = 'd'; id <= 'k'; ++id) sequence.Levels.push_back({1, 4, {id}});
  for (const LiveOpsEventType type : {LiveOpsEventType::map, LiveOpsEventType::postcard}) {
    Forget();
    list.content.clear();
    List(1).seasonal_type = type;
    ServeLevels(1, sequence);
    Open();
    const bool isMap = type == LiveOpsEventType::map;
    for (const char* level : {"g", "g"}) game.LiveOpsLevelStarted.Raise(level, 1);
    const std::string loc = isMap ? "1,7" : "2,2";  // the fifth of nine
    const std::string start =
        R"("level_num":7,"level_id":"g_1","difficulty_level":4,"segment_id":0,)"
        R"("loc":")" +
        loc + "\"}";
    // Both starts are reported, and the id carries the signal's 1 as "g_1"; the finish report has
    // the bare id.
    EXPECT_EQ(Reports("liveops_level_start"), start + start);
    game.LiveOpsLevelComplete.Raise("g", 0.5f, 60, {{"hint", 2}}, -1);
    EXPECT_EQ(Reports("liveops_level_finish"),
              R"("level_num":7,"level_id":"g","difficulty_level":4,"time_1s":60,"loc":")" + loc +
                  R"(","boosters":"{\"hint\":2}","segment_id":0})");
    // The game ended at 0.5, short of 1, so the level is played and not won.
    EXPECT_EQ(controller->GetLevel("g")->State, LiveOpsLevelState::Played);
    // There were two starts, but each step is reported once, as AddOnBoardingStep turns repeats
    // away.
    EXPECT_EQ(Reports("liveops_onboarding"), R"("step":"4","total_steps":6,"segment_id":0})"
                                             R"("step":"5","total_steps":6,"segment_id":0})");
  }
}

TEST_F(LiveOpsEventTest, APlayerWhoIsAwayIsReminded) {
  List(1, Local(4, 7));
  SetTime(4, 8);
  Open();
  const auto reminders = [this] {
    notifications.NotificationsRequest.Raise();
    std::string days;
    for (const NotificationData& reminder : notifications.Last) {
      EXPECT_EQ(reminder.TimeToShow.Hour() * 60 + reminder.TimeToShow.Minute(), 18 * 60 + 58);
      // An entry is day:priority, so "4:5" is the 4th with priority 5.
      days +=
          std::to_string(reminder.TimeToShow.Day()) + ":" + std::to_string(reminder.Priority) + " ";
    }
    return days;
  };
  EXPECT_EQ(reminders(), "4:5 5:3 8:2 6:1 ");
  Win("a");
  controller->CurrentEvent()->SetCustomValue(LiveOpsEventProgress::GeScreen);
  // After a win and with GeScreen set, the reminder for the 4th gives way to one for the 10th.
  EXPECT_EQ(reminders(), "10:4 5:3 8:2 6:1 ");
  SetTime(8, 20);
  // At 20:00 on the 8th, 18:58 has passed on the 5th, 6th and 8th, and the 10th alone is left.
  EXPECT_EQ(reminders(), "10:4 ");
}

}  // namespace
}  // namespace liveops
