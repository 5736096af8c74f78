/*
 * Plays the goals and secret levels through simulated days: each test sets the clock, opens the
 * module or steps a frame, lets the game win levels, and compares states, goals, level ids and
 * analytics as text. Segments, goals and reminders come first, then the packs, then downloads and
 * their failures, and last progress from other installations. Steps within a test build on the
 * stored state that earlier ones left, so their order matters.
 */
#include "engine/device/notifier.h"
#include "todays_goals/goals/game_events.h"
#include "todays_goals/goals/test_todays_goals.h"
#include "todays_goals/goals/todays_goals_notification_controller.h"
#include "ui/localization/test_languages.h"

namespace todays_goals {
namespace {

// What the player wins on each day, and where he stands when it begins.
TEST_F(TodaysGoalsTest, SegmentsRiseAndFallInThreeWeeks) {
  // Unlike a day with 0 wins, a missed day leaves no activity entry and no digit, so 21 days give
  // 20 digits.
  constexpr int Missed = -1;
  const int won[] = {3, 9, 8, 0, 0, 0, 1, 0, 0, Missed, 0, 0, 7, 7, 7, 7, 7, 7, 7, 7, 7};
  std::string segments;
  for (int day = 1; day <= 21; ++day) {
    if (won[day - 1] == Missed) continue;
    SetTime(day, 9);
    if (day % 3 == 1)  // on other days the game just goes on
      Open();
    Frame();
    segments += std::to_string(Segment());
    EXPECT_EQ(State(), "Goals") << day;
    game.Win(won[day - 1]);
  }
  // Day 3 begins with 12 levels in 2 days, 6 a day, which is segment 2; day 5 with 20 in 4, 5 a
  // day, which is segment 1. The next change waits a week from day 5: on day 12 the seven days
  // before hold 1 level in 6 days played, rounded up to 1 a day, so the segment falls to 0. On day
  // 19 they hold 42 in 7, 6 a day, and it rises to 2 at once.
  EXPECT_EQ(segments, "01221111110000000222");
  const std::string events = Events("tdg_segment_get");
  EXPECT_TRUE(events.starts_with(R"("new_seg":"1","old_seg":"","recalc_count":0,)")) << events;
  // The five changes fall on days 2, 3, 5, 12 and 19. Names count from 1, so this last one goes
  // from index 0 to 2.
  EXPECT_TRUE(events.ends_with("\"new_seg\":\"3\",\"old_seg\":\"1\",\"recalc_count\":5,\n"))
      << events;
  SetTime(32, 9);
  Frame();
  // Days 25 to 31 have no activity, which fits segment 0, but a fall is one step at a time, from 2
  // to 1.
  EXPECT_EQ(Segment(), 1) << "he was away for ten days";
}

TEST_F(TodaysGoalsTest, AClockThatWasYearsAheadIsForgotten) {
  for (int day = 4001; day <= 4008; ++day) {
    SetTime(day, 9);
    Open();
    game.Win(9);
  }
  std::string segments;
  for (int day = 1; day <= 4; ++day) {
    SetTime(day, 9);
    Frame();
    EXPECT_EQ(State(), "Goals") << day;
    segments += std::to_string(Segment());
    game.Win(day == 2 ? 6 : 0);
  }
  // Only wins from day 1 on count. None by day 2 takes the segment from 2 one step down, 6 levels
  // in 2 days keep it at 1, and 6 in 3 days, 2 a day, bring it to 0. With the 72 levels of the
  // later years still counted, it would stay at 2.
  EXPECT_EQ(segments, "2110");
}

TEST_F(TodaysGoalsTest, AReachedGoalStaysReachedWhenTheSegmentRises) {
  Open();
  SetTime(2, 9);
  Open();
  game.Win(6);
  EXPECT_EQ(Goals(), "any_lvls 1/1, fill_blocks 0/1, use_hints 0/1, ");
  Open();
  // The first Open of day 2 left the segment unchanged and so did not store the date, which lets
  // this one calculate again: 6 levels in the one day before today's fit segment 2. The stored
  // goals still carry the old segment and its targets of 1.
  EXPECT_EQ(Segment(), 2);
  EXPECT_EQ(Goals(), "any_lvls 1/1, fill_blocks 0/1, use_hints 0/1, ");
  SetTime(3, 9);
  Frame();
  EXPECT_EQ(Goals(), "any_lvls 0/5, fill_blocks 0/5, use_hints 0/5, ");
}

TEST_F(TodaysGoalsTest, ADayLeadsFromGoalsToASecretLevel) {
  Open();
  EXPECT_EQ(State() + State(), "GoalsGoals");
  EXPECT_EQ(Events("tdg_banner_show"), "\"segment\":1,\n");
  // A count of 0 is no progress, so there is nothing to animate.
  game.EventHandled.Raise("tg_fill_blocks", 0);
  EXPECT_FALSE(Ui().Data().IsNeedAnimation);
  engine::Clock::Get().Advance(90);
  game.Reach(Ui().Data());
  EXPECT_TRUE(Ui().Data().IsNeedAnimation);
  EXPECT_EQ(Events("tdg_task_done_all"), "\"segment\":1,\"time_1s\":90,\n");
  EXPECT_EQ(State(), "SecretLevel");

  EXPECT_EQ(Play(), "10 of 1");
  game.OnLevelProgressChanged(0.5f);
  Open();
  EXPECT_EQ(State(), "SecretLevel");
  EXPECT_EQ(Ui().GetProgressForToday(), 0.5f);
  // A second request on the same day gives the same level and leaves its progress alone.
  EXPECT_EQ(Play(), "10 of 1");
  EXPECT_EQ(Ui().GetProgressForToday(), 0.5f);
  game.OnLevelCompleted(300, "secret_easy");
  EXPECT_EQ(State(), "Completed");
  // The allotted time is what SecondsLeft() gives: 11 hours from 9:00 to 20:00 are 39600 seconds,
  // less the 90 that passed above.
  EXPECT_EQ(Events("tdg_secret_level_finish"),
            "\"level_id\":\"\",\"difficulty\":\"secret_easy\",\"allotted_time\":39510,"
            "\"time_1s\":300,\"segment\":1,\n");
  SetTime(2, 9);
  Frame();
  EXPECT_EQ(State(), "Goals");
  EXPECT_EQ(Ui().GetProgressForToday(), 0);
}

TEST_F(TodaysGoalsTest, GoalsAreSeenInTheirHoursOnly) {
  times.Content["tdg_min_days"] = "1";
  times.Content["tdg_min_levels"] = "2";
  PublishGoals("2");
  Open();
  int told = 0;
  Ui().DataChanged.Add(&game, [&] { ++told; });
  // Day 1 is too early whatever was won, 7:59 lies before the opening hour, one won level is below
  // the two asked for, and at 20:00 the day's hours are over.
  const struct {
    int Day, Hour, Minute, Won;
    const char* State;
  } cases[] = {{1, 12, 0, 2, "Hidden"}, {2, 7, 59, 2, "Hidden"}, {2, 8, 0, 1, "Hidden"},
               {2, 8, 30, 2, "Goals"},  {2, 19, 59, 2, "Goals"}, {2, 20, 0, 2, "Hidden"},
               {3, 0, 0, 2, "Hidden"}};
  for (const auto& [day, hour, minute, won, state] : cases) {
    SetTime(day, hour, minute);
    Frame();
    game.Won = won;
    EXPECT_EQ(State(), state) << day << " " << hour << ":" << minute;
  }
  // The hours that begin are 12, 7, 8, 19, 20 and 0; 8:30 still lies in an hour already told. Days
  // 2 and 3 add the other two.
  EXPECT_EQ(told, 6 + 2) << "each hour and each day that begins";
  settings.IsSilentMode = true;
  SetTime(3, 9);
  EXPECT_EQ(State(), "Hidden");
}

TEST_F(TodaysGoalsTest, AGoalThatCannotBeReachedIsReplaced) {
  // The first of the three tasks for day 1. With tg_use_hints unavailable as well, tg_any_lvls is
  // the one choice left, so the random pick is certain.
  tasks.Tasks[0] = {.Id = "tg_dc_lvls", .HasAlt = true, .Alt = {"tg_use_hints", "tg_any_lvls"}};
  PublishGoals("2");
  game.Unavailable = {"tg_dc_lvls", "tg_use_hints"};
  Open();
  EXPECT_EQ(Goals(), "any_lvls 0/1 alt, fill_blocks 0/1, use_hints 0/1, ");
  game.Unavailable = {};
  Open();
  EXPECT_EQ(Goals(), "any_lvls 0/1 alt, fill_blocks 0/1, use_hints 0/1, ") << "all day";
  // Day 32 is the first of the next month, so task 0 is due again, and this time it can be reached
  // itself.
  SetTime(32, 9);
  Frame();
  EXPECT_EQ(Goals(), "dc_lvls 0/1, fill_blocks 0/1, use_hints 0/1, ");
}

TEST_F(TodaysGoalsTest, EveryKindOfGameIsCountedOnItsDay) {
  Open();
  puzzle::UserProfileManager player(provider);
  GameEvents events(game, module->Levels(), player);
  std::string told;
  game.ActivityChanged.Add(&events, [&](int) { told += "active "; });
  game.EventHandled.Add(&events, [&](const std::string& id, int) { told += id.substr(3) + " "; });
  using enum puzzle::GameType;
  using Event = puzzle::GameRecord::Event;
  const engine::DateTime now = engine::Clock::Get().Now();
  const struct {
    puzzle::GameRecord Game;
    const char* Told;
  } cases[] = {
      {{.What = Event::Won, .Type = Default, .Time = now}, "active any_lvls regular_lvls "},
      {{.What = Event::Won, .Type = DailyChallenge, .Time = now}, "active any_lvls dc_lvls "},
      {{.What = Event::Won, .Type = LiveOps, .Time = now}, "active any_lvls liveops_lvls "},
      {{.What = Event::Won, .Type = SecretLevel, .Time = now}, ""},
      {{.What = Event::Lost, .Type = Default, .Time = now}, ""},
      {{.What = Event::Won, .Type = Default, .Time = now.AddDays(-1)}, ""},
  };
  for (const auto& [record, expected] : cases) {
    // With isNow set, Take leaves a secret level to the game's own report and does not complete
    // it. The order of the expected words is the order in which Take raises its events.
    events.Take({record}, true);
    EXPECT_EQ(std::exchange(told, ""), expected);
  }
  player.HintUsed();
  TodaysGoalsEventHandler::TriggerCustomEvent(TodaysGoalsEvents::tg_fill_h_line, 1);
  EXPECT_EQ(told, "use_hints fill_h_line ");
}

TEST_F(TodaysGoalsTest, WhoeverLeavesIsRemindedOfWhatTheDayStillHas) {
  // Opening at 8 for 16 hours keeps the goals open until midnight, so the empty result at 21:05
  // below comes from the reminder's own limit, not from closed goals.
  times.Content["tdg_allotted_time"] = "16";
  PublishGoals("2");
  Begin();
  const ui::TestLocalization texts(
      ui::MakeLanguages({{"en", {"um_tg_push_goals_title=Goals", "um_tg_push_level_title=Level"}}}),
      "en");
  services::NotificationsController notifications(app, 600);
  notifications.SetEnabled(true);
  const TodaysGoalsNotificationController reminders(Ui(), app, notifications, texts.Controller);
  const auto scheduled = [] {
    std::string all;
    for (const auto& reminder : engine::Notifier::Get().Scheduled())
      all += reminder.Title + reminder.When.ToLocal().ToText().substr(10, 6);
    return all;
  };
  const auto remindedAt = [&](int hour, int minute) {
    SetTime(1, hour, minute);
    app.EngineFocusChanged.Raise(false);
    const std::string reminders = scheduled();
    // The returning focus clears what was scheduled; otherwise an old reminder would still show up
    // in the next check.
    app.EngineFocusChanged.Raise(true);
    return reminders;
  };
  EXPECT_EQ(remindedAt(9, 0), "");
  app.EngineFocusChanged.Raise(false);
  WaitForLevels();
  EXPECT_EQ(scheduled(), "GoalsT11:00") << "as soon as there are goals";
  app.EngineFocusChanged.Raise(true);
  // Goals open at 8, so at 7:30 there is nothing to remind of yet.
  EXPECT_EQ(remindedAt(7, 30), "");
  EXPECT_EQ(remindedAt(9, 30), "GoalsT11:00");
  game.Reach(Ui().Data());
  EXPECT_EQ(remindedAt(14, 20), "LevelT15:20");
  EXPECT_EQ(remindedAt(21, 5), "");
  Play();
  game.OnLevelCompleted(60, "secret_easy");
  EXPECT_EQ(remindedAt(14, 20), "");
}

// Secret levels ----------------------------------------------------------------------------------

TEST_F(TodaysGoalsTest, PacksArePlayedOneAfterTheOtherAndThenAnew) {
  OpenFully();
  std::string levels;
  for (int day = 1; day <= 6; ++day) {
    SetTime(day, 9);
    Frame();
    std::string level = Play();
    if (level == "tg_download_error") {  // the pack was left, and comes again
      WaitForLevels();
      level = Play();
    }
    levels += level.substr(0, 3);
  }
  // Day 4 moves on to pack 2 after the three levels of pack 1. Day 5 finds no third pack and
  // returns to pack 1, which was deleted when it was left.
  EXPECT_EQ(levels, "10 11 12 20 10 11 ");
  EXPECT_TRUE(module->GetTodaysGoalsData()->LevelsProviderData.WasLooped);
}

TEST_F(TodaysGoalsTest, NoLevelIsLostWithoutAConnection) {
  OpenFully();
  for (const char* expected : {"10", "11", "12"}) {
    EXPECT_EQ(Play().substr(0, 2), expected);
    engine::Clock::Get().SetWall(engine::Clock::Get().UtcNow().AddDays(1));
    Frame();
  }
  service.Answer("/api/v1/tdg-content", TestHost::Status("500 No"));
  // With the files gone and the service failing, the fourth day has no pack to read.
  // SelectActualPackage then returns before it moves anything, so the place after level 12 is
  // kept.
  std::filesystem::remove_all(folder.Path / "Orvane");
  engine::SetNetworkReachable(false);
  for (int press = 0; press < 3; ++press) EXPECT_EQ(Play(), "tg_no_internet");
  EXPECT_EQ(Events("tdg_no_content"),
            std::string("\"reason\":\"no_internet\",\n") +
                "\"reason\":\"no_internet\",\n\"reason\":\"no_internet\",\n");
  engine::SetNetworkReachable(true);
  PublishLevels({{"10", "11", "12"}, {"20"}}, "2");
  OpenFully();
  // The three failed presses used up no level: pack 1 is downloaded again, found to be finished,
  // and pack 2 follows.
  EXPECT_EQ(Play(), "20 of 2");
}

TEST_F(TodaysGoalsTest, OnePackIsEnoughToBeginWith) {
  // Pack 2 never arrives whole, so the levels have to begin with pack 1 alone.
  first.Answer("/a/levels/2.qpk", TestHost::Good("damaged"));
  Open();
  EXPECT_EQ(Play(), "10 of 1");
}

TEST_F(TodaysGoalsTest, WhatIsDamagedIsDownloadedAnew) {
  OpenFully();
  for (const char* pack : {"goals.qpk", "levels/1.qpk"}) {
    Damage(pack);
    OpenFully();
    EXPECT_EQ(Play(), "10 of 1") << pack;
  }
  // The damage goes unnoticed while pack 1 lasts. Day 4 needs pack 2, fails to read it and deletes
  // it, and the download that follows brings level 20 on the same day.
  Damage("levels/2.qpk");
  std::string levels;
  for (int day = 2; day <= 4; ++day) {
    SetTime(day, 9);
    Frame();
    levels += Play() + ", ";
  }
  WaitForLevels();
  EXPECT_EQ(levels + Play(), "11 of 1, 12 of 1, tg_download_error, 20 of 2");
}

TEST_F(TodaysGoalsTest, PacksCanBeLookedInto) {
  Begin();
  std::string came;
  module->ActualPackDownloaded.Add(this, [&](const TodaysGoalsBackendContent* pack, int actual) {
    came += std::to_string(pack->sequence) + " of " + std::to_string(actual) + ", ";
  });
  EXPECT_EQ(module->GetPackId(1), "");
  EXPECT_FALSE(module->IsActualPackDownloaded());
  EXPECT_FALSE(module->GetActualPackageContentModel());
  WaitForLevels();
  EXPECT_EQ(came, "1 of 1, 2 of 1, ");
  EXPECT_TRUE(module->IsActualPackDownloaded());
  EXPECT_EQ(module->GetActualPackageContentModel()->url, "/levels/1.qpk");
  EXPECT_EQ(module->GetResourceString(module->GetPackId(2), "Content"), R"({"Content":["20"]})");
  EXPECT_FALSE(module->GetResourceBytes(module->GetPackId(2), "Preview"));
  EXPECT_FALSE(module->GetResourceBytes(module->GetPackId(3), "Content"));
}

// Content ----------------------------------------------------------------------------------------

TEST_F(TodaysGoalsTest, NewContentWaitsForAnotherDay) {
  OpenFully();
  const std::string before = Goals();
  for (TodaysGoalsSegment& segment : balance.Segments) segment.Tasks["tg_any_lvls"] = 7;
  PublishGoals("2026-05-01T10:00:00");
  PublishLevels({{"30"}, {"40"}}, "2");
  OpenFully();
  Open();
  // The stored goals of the day carry their own copy of the segment, so the new target of 7 does
  // not reach them.
  EXPECT_EQ(Goals(), before);
  EXPECT_EQ(Play(), "10 of 1");
  SetTime(2, 9);
  Open();
  EXPECT_EQ(Goals(), "any_lvls 0/7, fill_blocks 0/1, use_hints 0/1, ");
  // Index 0 was given in the old pack 1. The new pack 1 has a single level, so index 0 + 1 is past
  // its end and pack 2 comes next.
  EXPECT_EQ(Play(), "40 of 2") << "one level of the first pack was played";
}

TEST_F(TodaysGoalsTest, AnotherPackComesOneStartLater) {
  OpenFully();
  PublishLevels({{"10"}, {"20"}, {"30"}}, "2");
  Open();
  // Gives a request for pack 3 time to show up before it is counted as absent.
  Settle();
  EXPECT_EQ(first.Count("/a/levels/3.qpk"), 0);
  OpenFully();
  EXPECT_EQ(first.Count("/a/levels/3.qpk"), 1);
}

TEST_F(TodaysGoalsTest, WhatFailsIsTriedAgainThreeTimes) {
  const TestHost::Reply hosts = TestHost::Good(R"({"content":{"cdn":[")" + second.Url() + "\",\"" +
                                               first.Url("/a") + "\"]}}");
  service.Answer("/api/v1/coord", TestHost::Status("500 No"));
  Begin();
  const auto tries = [this] {
    Settle();  // an answer that came later would count from then on
    return service.Count("/api/v1/coord");
  };
  EXPECT_EQ(tries(), 1);
  int expected = 1;
  // The wait doubles each time. One second before it ends there is no new try, and after the third
  // repeat, four tries in all, none follows even in 400 seconds.
  for (const int seconds : {30, 60, 120}) {
    Pass(seconds - 1);
    EXPECT_EQ(tries(), expected);
    Pass(1);
    Frame(0.1);
    EXPECT_EQ(tries(), ++expected);
  }
  Pass(400);
  EXPECT_EQ(tries(), expected);
  EXPECT_EQ(State(), "Hidden");
  service.Answer("/api/v1/coord", hosts);  // the first of them has nothing
  Open();
  EXPECT_EQ(State(), "Goals");
}

TEST_F(TodaysGoalsTest, ContentThatLacksSomethingIsNotUsed) {
  const auto complete = std::pair(balance, tasks);
  // Among these, 92 tasks are one short of the 93 that three goals a day need in a month of 31
  // days.
  const std::function<void()> faults[] = {
      [&] { balance.Segments[0].IsDefault = false; },
      [&] { balance.Segments[1].Tasks.erase("tg_use_hints"); },
      [&] { tasks.Tasks[5].Alt = {"tg_dc_lvls"}; },
      [&] { tasks.Tasks.resize(92); },
      [&] { tasks.Tasks.resize(10'000, tasks.Tasks[0]); },
  };
  for (const auto& spoil : faults) {
    // Restored before each fault, so that every case tests one fault alone.
    std::tie(balance, tasks) = complete;
    spoil();
    preferences.DeleteAll();
    std::filesystem::remove_all(folder.Path / "Orvane");
    PublishGoals("2");
    Begin();
    std::string event;
    Wait([&] { return !(event += Events("tdg_content_error")).empty(); });
    EXPECT_EQ(event, "\"id\":\"\",\"content\":\"balance\",\n");
    Settle();
    EXPECT_FALSE(Ui().IsInitialized());
    game.Win(1);  // is counted all the same
  }
}

TEST_F(TodaysGoalsTest, WhatWasDownloadedCanBeRemoved) {
  OpenFully();
  PublishGoals("2");
  PublishLevels({{"30"}, {"40"}}, "2");
  OpenFully();
  const auto files = [this] {
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder.Path / "Orvane"))
      count += file.is_regular_file();
    return count;
  };
  // A goals file and two packs, once for the old content and once for the new.
  Wait([&] { return files() == 6; });  // what is in use, and what waits
  TodaysGoalsCacheManager::RemoveCachedData(provider);
  EXPECT_EQ(files(), 0);
  OpenFully();
  EXPECT_EQ(Play(), "30 of 1");
}

TEST_F(TodaysGoalsTest, TheServiceIsToldWhoAsks) {
  OpenFully();
  const std::string coord = service.LastHead("/api/v1/coord");
  const std::string list = service.LastHead("/api/v1/tdg-content");
  for (const char* line : {"x-lumo-kaid: 100345\r", "x-lumo-kuid: player\r", "x-lumo-offset: 1\r",
                           "x-lumo-limit: 2\r", "x-lumo-module-version: 1.2.8\r"})
    EXPECT_NE(list.find(line), list.npos) << line;
  EXPECT_EQ(list.find("If-None-Match"), list.npos);
  // The first start has no stored tag to send; from the second on, the list and the balance are
  // asked for with one.
  OpenFully();
  for (const char* path : {"/api/v1/tdg-content", "/api/v1/tdg-balance"})
    EXPECT_NE(service.LastHead(path).find("If-None-Match: 1\r"), std::string::npos) << path;
  EXPECT_EQ(service.LastHead("/api/v1/coord"), coord) << "has no tag";
}

// Other installations ----------------------------------------------------------------------------

TEST_F(TodaysGoalsTest, ProgressFromElsewhereIsTakenWhereItIsFurther) {
  OpenFully();
  game.Reach(Ui().Data());
  Play();
  game.OnLevelProgressChanged(0.5f);
  TodaysGoalsSyncData other = *module->GetTodaysGoalsData();
  // Makes this a fresh installation, while other keeps the half-played level of the former one.
  preferences.DeleteAll();
  OpenFully();
  EXPECT_EQ(State(), "Goals");
  module->SyncData(other, true);
  EXPECT_EQ(State(), "SecretLevel");
  EXPECT_EQ(Ui().GetProgressForToday(), 0.5f);
  game.OnLevelCompleted(60, "secret_easy");
  // The same older progress comes a second time and must not undo the completion.
  module->SyncData(other, true);
  EXPECT_EQ(State(), "Completed");
}

TEST_F(TodaysGoalsTest, ProgressFromElsewhereMayLeadToPacksThatAreNotListedYet) {
  OpenFully();
  TodaysGoalsSyncData other = *module->GetTodaysGoalsData();
  other.LevelsProviderData.ActualSequence = 7;
  other.LevelsProviderData.ActualLevelIndex = 0;
  PublishLevels({{"70", "71"}, {"80"}}, "2", 7);
  module->SyncData(other, false);
  EXPECT_EQ(Play(), "tg_download_error");
  WaitForLevels();
  // Both the pack and the index came from elsewhere: index 0 was already given there, so the next
  // level is the second of pack 7.
  EXPECT_EQ(Play(), "71 of 7");
}

}  // namespace
}  // namespace todays_goals
