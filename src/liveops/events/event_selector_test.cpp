/*
 * Plays whole sessions against a list of events and a clock that can be set, and checks which
 * event is the present one and how the others ended. List adds an event, Open, Close and Restart
 * begin and end the game, SetTime moves the clock and Pass lets time go by. What happened is read
 * back as short texts: Current with its id and state, ended with the events that are over. Tables
 * of cases call Forget before each row, so that no progress of one row decides the next. Take
 * empties the text that it returns, so the next check sees only what came later.
 */
#include "liveops/events/event_selector.h"

#include "liveops/events/test_live_ops_events.h"

namespace liveops {
namespace {

using LiveOpsSelectionTest = LiveOpsEventsTest;

// The choice --------------------------------------------------------------------------------------

TEST_F(LiveOpsSelectionTest, TheMostImportantConditionDecides) {
  using Conditions = std::map<std::string, std::string>;
  // The dates lie around the 4th, the day on which the game is opened here. An event with none
  // counts as much as the best condition does, and so does off, whose conditions ask for nothing:
  // both win against level.
  const Conditions none, level = {{"levels_need", "2"}},
                         session = {{"sessions_since_install", "1"}},
                         tooMany = {{"levels_need", "9"}, {"sessions_since_install", "1"}},
                         today = {{"start_date", DateText(Local(4, 7))}},
                         yesterday = {{"start_date", DateText(Local(3, 7))}},
                         tomorrow = {{"start_date", DateText(Local(5, 7))}},
                         off = {{"levels_need", "0"}, {"after_completing_tutorial", "False"}};
  // An event's id is its place in the row. The selector walks its list from the end and changes
  // its mind only for a better one, so of two equal events the later wins: {none, none} gives 2.
  // Of two with only a date the earlier day wins wherever it stands, hence both orders of today
  // and yesterday.
  const struct {
    std::vector<Conditions> Events;
    const char* Current;
  } cases[] = {
      {{none, none}, "2"},       {{none, level}, "1"},      {{level, today}, "1"},
      {{session, level}, "2"},   {{today, yesterday}, "2"}, {{yesterday, today}, "1"},
      {{tomorrow, today}, "2"},  {{off, level}, "1"},       {{tooMany, today}, "2"},
      {{tomorrow, tooMany}, ""},
  };
  // Enough for levels_need 2 but not for 9. So tooMany is never ready, although its other
  // condition is met, and in the last row nobody is.
  game.Levels = 5;
  for (const auto& [events, current] : cases) {
    Forget();
    list.content.clear();
    for (const Conditions& conditions : events)
      List(static_cast<int>(list.content.size()) + 1).conditions = conditions;
    Open();
    EXPECT_EQ(Current(), *current ? std::string(current) + " Started" : "none")
        << &events - &cases[0].Events;
  }
}

// A broken entry must not take the good one between its neighbours with it. The reports come in
// the order of the list, one for each broken entry.
TEST_F(LiveOpsSelectionTest, WhatIsWrongIsReportedAndLeftOut) {
  List(1).duration = 0;
  List(2);
  List(3).conditions["start_date"] = "soon";
  Open();
  EXPECT_EQ(Current(), "2 Started");
  EXPECT_EQ(Reports("liveops_validation_error"),
            R"("reason":3,"message":"duration"}"reason":3,"message":"start_date"})");
}

// One event of today stands before 4998 that were over in 2020, with ids 2 to 4999. The lowest int
// as duration_min goes to the limit: the selector counts a negative one as 0 before it subtracts,
// as the difference would not fit into an int.
TEST_F(LiveOpsSelectionTest, ThousandsOfEventsAreNoTrouble) {
  List(1, Local(4, 7)).duration_min = std::numeric_limits<int>::min();
  // A copy, not a reference: push_back may move the elements of the list while the loop still
  // works with this one.
  LiveOpsEventConfig old = list.content[0];
  old.conditions["start_date"] = "2020-01-01T00:00:00Z";
  for (old.id = 2; old.id < 5000; ++old.id) list.content.push_back(old);
  Open();
  EXPECT_EQ(Current(), "1 Started");
}

// New players -------------------------------------------------------------------------------------

TEST_F(LiveOpsSelectionTest, NewPlayersGetLessOfAnEventThatBeganBefore) {
  // Ten days ago, for twelve days, or for nine.
  List(1, Local(4 - 10, 7)).duration = 12 * Day;
  // Begun on day -6, the event lasts until day 6 for an old player. A new one gets 12 - 3 = 9
  // days, so for him it ended on day 3 at 7:00, before he even installed the game at 12:00.
  list.content[0].duration_min = 3 * Day;
  game.Installed = Local(3, 12);
  Open();
  EXPECT_EQ(Current(), "none");
  EXPECT_EQ(ended, "1 Missed ");
  SetTime(5);
  // By now he counts as an old player, for whom the event would run until day 6. ForgetEarlyEnds
  // still takes off the three days, finds the ninth day past and leaves the event finished.
  game.Installed = Local(4 - 15);
  Restart();
  EXPECT_EQ(Current(), "none") << "what was missed does not come again";
  Forget();
  SetTime(4, 12);
  game.Installed = Local(4 - 15);
  Open();
  EXPECT_EQ(Current(), "1 Started");
}

// Event 1 is the one for new players, event 2 an ordinary one that is always ready. While event 1
// is still possible but lacks its levels, nothing is chosen at all, as in the first row. Too many
// days or sessions only let event 2 pass, while an earlier loss or an old player ends event 1 for
// good as Missed.
TEST_F(LiveOpsSelectionTest, TheEventForNewPlayersGoesFirstOrNever) {
  const struct {
    int DaysHere, Sessions, Levels;
    const char *Finished, *Current, *Ended;
  } cases[] = {
      {1, 1, 0, "Idle", "none", ""},  // nothing comes before it
      {1, 1, 3, "Idle", "1 Started", ""},
      {1, 1, 3, "Missed", "1 Started", ""},
      {4, 1, 3, "Idle", "2 Started", ""},
      {1, 6, 3, "Idle", "2 Started", ""},
      {1, 1, 3, "Lost", "2 Started", "1 Missed "},
      {15, 1, 3, "Idle", "2 Started", "1 Missed "},
  };
  // Whoever is asked first: what decides is known before.
  for (const bool isListedFirst : {true, false}) {
    // Listed last, the event for new players is looked at first. Listed first, its turn comes when
    // event 2 is already the best so far, and it must still go before it.
    list.content.clear();
    List(isListedFirst ? 1 : 2);
    List(isListedFirst ? 2 : 1);
    for (LiveOpsEventConfig& event : list.content) {
      event.start_event = event.id == 1;
      event.conditions =
          event.id == 1 ? std::map<std::string, std::string>{{"max_days_after_install", "3"},
                                                             {"max_sessions_after_install", "5"},
                                                             {"levels_need", "3"}}
                        : std::map<std::string, std::string>{{"start_date", DateText(Local(1, 7))}};
    }
    for (const auto& [days, sessions, levels, finished, current, endedNow] : cases) {
      Forget();
      game.Installed = Local(4 - days, 12);
      game.Sessions = sessions;
      game.Levels = levels;
      const auto state = *engine::EnumFrom<LiveOpsEventState>(finished);
      // An end of event 9, which is not in the list, is stored before Open, so that it is known
      // when the choice is made. With Idle nothing is stored.
      if (state != LiveOpsEventState::Idle)
        provider.SetValue(LiveOpsCommonProgress::Key,
                          LiveOpsCommonProgress{.InstallDateLong = 20260504000000,
                                                .ModuleVersion = LiveOpsSettings::Version,
                                                .FinishedEvents = {{9, 0, state}}});
      Open();
      EXPECT_EQ(Current(), current) << days << " " << sessions << " " << finished;
      EXPECT_EQ(Take(ended), endedNow) << days << " " << finished;
      EXPECT_EQ(controller->GetStartEventState(),
                std::string_view(endedNow) != ""           ? LiveOpsEventState::Missed
                : std::string_view(current) == "1 Started" ? LiveOpsEventState::Started
                                                           : LiveOpsEventState::Idle);
    }
  }
}

// Time --------------------------------------------------------------------------------------------

TEST_F(LiveOpsSelectionTest, WhoHasSeenAnEventKeepsItForTwoDays) {
  // The event runs from day 4 to day 11 at 7:00. Unseen, it is lost an hour later. Seen, it is
  // still there after 47 hours, on day 13 at 6:00, and gone after 49.
  const struct {
    bool IsSeen;
    int HoursAfterEnd;
    const char *Current, *Ended;
  } cases[] = {{false, -1, "1 Started", ""},
               {false, 1, "none", "1 Lost "},
               {true, 47, "1 Started", ""},
               {true, 49, "none", "1 Lost "}};
  List(1, Local(4, 7));
  for (const auto& [isSeen, hours, current, endedNow] : cases) {
    Forget();
    SetTime(4, 12);
    Open();
    if (isSeen) GoToStartScreen();
    Close();
    SetTime(11, 7 + hours);
    Open();
    EXPECT_EQ(Current(), current) << hours;
    EXPECT_EQ(Take(ended), endedNow) << hours;
  }
}

// The third level is begun before the end and won after it. The event must neither end nor make
// way for event 2 in between, or the win and its rewards would be lost.
TEST_F(LiveOpsSelectionTest, ALevelThatIsOpenAtTheEndStillCounts) {
  List(1, Local(4, 7));
  List(2, Local(11, 7));
  Open();
  GoToStartScreen();
  Win("a");
  Win("b");
  game.LiveOpsLevelStarted.Raise("c", 1);
  Pass(7 * Day);
  EXPECT_EQ(Current(), "1 Started");
  Win("c");
  EXPECT_EQ(Current(), "1 Won");
  EXPECT_EQ(granted, "1/10 1/11 ");
  GoToStartScreen();
  EXPECT_EQ(Current(), "2 Started");
}

TEST_F(LiveOpsSelectionTest, WhoseLastChanceIsUsedUpHasLost) {
  List(1, Local(4, 7));
  Open();
  GoToStartScreen();
  Win("a");
  Win("b");
  Pass(7 * Day);
  game.LiveOpsLevelFailed.Raise("c", 0.5f, 60, 1);
  EXPECT_EQ(Current(), "1 Started");
  // The same failure is told twice. Only with this value set does it end the event, so the first
  // one shows that a failure after the end is not enough by itself.
  controller->CurrentEvent()->SetCustomValue(LiveOpsEventProgress::LastLevel);
  game.LiveOpsLevelFailed.Raise("c", 0.5f, 60, 1);
  EXPECT_EQ(Current(), "1 Lost");
}

TEST_F(LiveOpsSelectionTest, NobodyStaysOnTheScreenOfAnEventThatIsLongOver) {
  List(1, Local(4, 7));
  Open();
  EXPECT_EQ(Take(uiAdapter.Told), "ready ");
  EXPECT_TRUE(controller->OpenLiveOpsEventScreen(LiveOpsScreenPlacement::Banner));
  EXPECT_EQ(ui::Diary::Take(), "screen g_event_banner_active");
  // One hour before the two days after the end are over. Pass(1) leads to 6:00:01, where the
  // screen stays, and Pass(3600) to 7:00:01, where it must have closed by itself.
  SetTime(13, 6);
  Pass(1);
  EXPECT_NE(manager->GetTop(), nullptr);
  Pass(3600);
  EXPECT_EQ(manager->GetTop(), nullptr);
  EXPECT_EQ(uiAdapter.Told, "start ");
}

// The events begin on days 4, 11, 18 and 25 and follow each other without a gap. On day 26 the one
// that was played is Lost, those that came and went unseen are Missed, and the fourth is running.
TEST_F(LiveOpsSelectionTest, WhoWasAwayForWeeksFindsThePresentEvent) {
  for (int week = 0; week < 4; ++week) List(1 + week, Local(4 + 7 * week, 7));
  Open();
  GoToStartScreen();
  Win("a");
  Close();
  SetTime(26);
  Open();
  EXPECT_EQ(ended, "1 Lost 2 Missed 3 Missed ");
  EXPECT_EQ(Current(), "4 Started");
}

TEST_F(LiveOpsSelectionTest, AGameThatStaysOpenForWeeksHearsOfNewEvents) {
  List(1, Local(4, 7));
  Open();
  for (int week = 1; week < 4; ++week) {
    // The running event is no longer in the new list. It goes on until its week is over, and only
    // then does the new one take its place.
    list.content.clear();
    List(1 + week, Local(4 + 7 * week, 7));
    Publish();
    Pass(7 * Day);
    GoToStartScreen();
    EXPECT_EQ(Current(), std::to_string(1 + week) + " Started");
  }
}

TEST_F(LiveOpsSelectionTest, AClockThatIsSetChangesNothingThatHasBegun) {
  List(1, Local(4, 7));
  List(2, Local(11, 7));
  List(3, Local(18, 7));
  Open();
  SetTime(11, 8);
  Pass(1);
  GoToStartScreen();
  EXPECT_EQ(Take(ended), "1 Missed ");
  Win("a");
  // Event 2 began on day 11. Even on day 1 that is only 10 days ahead, less than the 14 from which
  // Restore would leave it out, so it also survives the restart.
  for (const int day : {1, 5, 12}) {
    SetTime(day);
    Pass(1);
    EXPECT_EQ(Current(), "2 Started") << day;
    Restart();
    EXPECT_EQ(Current(), "2 Started") << day;
    NewSession();
  }
  EXPECT_EQ(controller->CurrentEvent()->FinishDate(), Local(18, 7));
  EXPECT_EQ(ended, "");
  // Its end comes when the clock says so, however long that took.
  SetTime(18, 6);
  Pass(1);
  GoToStartScreen();
  EXPECT_EQ(Current(), "2 Started");
  SetTime(18, 7);
  Pass(1);
  GoToStartScreen();
  EXPECT_EQ(Current(), "3 Started");
}

TEST_F(LiveOpsSelectionTest, AStartWithTheClockYearsAheadCostsNoEvent) {
  // 200 weeks after the 4th, far beyond the 14 days that a start may lie ahead.
  constexpr int YearsAhead = 4 + 7 * 200;
  List(1, Local(4, 7));
  List(2, Local(YearsAhead, 7));
  for (const bool hasPlayedBefore : {false, true}) {
    Forget();
    SetTime(4, 12);
    // Event 1 must come back both with a record of its own and without one, as it was never begun
    // when this is skipped.
    if (hasPlayedBefore) Restart();
    Close();
    SetTime(YearsAhead, 12);
    Open();
    EXPECT_EQ(Current(), "2 Started");
    Win("a");
    Close();
    // Event 2 now begins far ahead and is passed over, so there is no present event and
    // ForgetEarlyEnds may reopen event 1, whose week is not over yet.
    SetTime(5);
    Open();
    EXPECT_EQ(Current(), "1 Started") << hasPlayedBefore;
    Close();
    SetTime(YearsAhead, 13);
    Open();
    EXPECT_EQ(Current() + " " + Levels(), "2 Started CUL") << "it goes on when its time has come";
  }
}

TEST_F(LiveOpsSelectionTest, AStartWithTheClockYearsBehindCostsNothing) {
  List(1);  // it comes on any day
  Open();
  Win("a");
  // On day -2000 the start of the event lies more than 14 days ahead, so it is passed over. On day
  // 5 it must go on with the level that was won.
  for (const int day : {-2000, 5}) {
    Close();
    SetTime(day);
    Open();
  }
  EXPECT_EQ(Current() + " " + Levels(), "1 Started CUL");
}

TEST_F(LiveOpsSelectionTest, WhatTheDiskHasDamagedIsDownloadedAgain) {
  List(1, Local(4, 7));
  Open();
  Win("a");
  const std::pair<const char*, const char*> packages[] = {{"ResourcePack/1", "/screens1"},
                                                          {"LevelsPack/1.qpk", "/levels1"},
                                                          {"Localization/1", "/texts1"}};
  for (const auto& [name, url] : packages) {
    Close();
    const auto file = folder.Path / "LiveOps" / name;
    engine::Bytes content = engine::ReadBytes(file).value();
    // The length and the first half stay as they were, so neither a look at the size nor at the
    // beginning of the file would notice the damage.
    for (std::size_t at = content.size() / 2; at < content.size(); ++at) content[at] ^= 0x55;
    engine::WriteWhole(file, content);
    // Forgets the earlier downloads, so that the address found below was asked for after the
    // damage.
    Take(service.Asked);
    Open();
    EXPECT_EQ(Levels(), "CUL") << name;
    EXPECT_TRUE(controller->CurrentEvent()->IsInitialized()) << name;
    EXPECT_NE(service.Asked.find(url), std::string::npos) << service.Asked;
  }
}

// Without its screens event 1 stays Idle. Its week is over on day 11, but it makes way only with
// the next session, not in the middle of this one.
TEST_F(LiveOpsSelectionTest, AnEventThatNeverArrivesMakesWay) {
  List(1, Local(4, 7));
  List(2, Local(11, 7));
  service.Files.erase("/screens1");
  Open();
  EXPECT_EQ(Current(), "1 Idle");
  SetTime(11, 8);
  Pass(1);
  EXPECT_EQ(Current(), "1 Idle");
  NewSession();
  EXPECT_EQ(ended, "1 Missed ");
  EXPECT_EQ(Current(), "2 Started");
}

TEST_F(LiveOpsSelectionTest, WhoeverIsAskedAboutThePlayerKnowsTheEvent) {
  List(1, Local(4, 7));
  List(2, Local(11, 7));
  std::string asked;
  // Set before Open, as the first question already comes in there. The new event must be the
  // present one by then: an id of 0 or of the event before would show up in the text.
  game.OnSegmentAsked = [&] { asked += std::to_string(controller->CurrentEventId()) + " "; };
  Open();
  SetTime(11, 8);
  Pass(1);
  GoToStartScreen();
  EXPECT_EQ(asked, "1 2 ");
}

// Newer lists -------------------------------------------------------------------------------------

TEST_F(LiveOpsSelectionTest, ARunningEventStaysAsItBegan) {
  List(1, Local(4, 7));
  List(2, Local(6, 7)).conditions["levels_need"] = "1";
  Open();
  GoToStartScreen();
  Win("a");
  // It is shorter now, another event is more important, and there are more levels.
  LiveOpsSequence longer = Sequence();
  longer.Levels.push_back({1, 1, "d"});
  ServeLevels(1, longer);
  // The new entry would end the event on day 5, three days before the clock set below. Event 2 is
  // ready by then and has a better condition, but SelectEvent chooses only when there is no
  // present event.
  LiveOpsEventConfig& newer = list.content[0];
  newer.updated_at = "2";
  newer.duration = Day;
  newer.level_pack->updated_at = "2026-05-02T00:00:00Z";
  game.Levels = 1;
  SetTime(8);
  Publish();
  NewSession();
  EXPECT_EQ(Current(), "1 Started");
  EXPECT_EQ(Levels(), "CUL") << "in the middle of a game";
  Restart();
  EXPECT_EQ(Current(), "1 Started");
  // Day 4 and the seven days it began with: the shorter duration is not taken over. The fourth
  // level is, but only after a restart.
  EXPECT_EQ(controller->CurrentEvent()->FinishDate(), Local(11, 7));
  EXPECT_EQ(Levels(), "CULU");
  // Not even when its entry is wrong, or gone.
  list.content[0].updated_at = "3";
  list.content[0].duration = 0;
  Publish();
  NewSession();
  EXPECT_EQ(Current(), "1 Started");
  // Reported once: KeepCurrent checks the entry, and AddCandidate leaves the present event out
  // before it would check again.
  EXPECT_EQ(Reports("liveops_validation_error"), R"("reason":3,"message":"duration"})");
  list.content.erase(list.content.begin());
  Publish();
  NewSession();
  EXPECT_EQ(Current(), "1 Started");
  EXPECT_EQ(ended, "");
}

TEST_F(LiveOpsSelectionTest, ALinkBringsBackOnlyWhatHasBegun) {
  List(1);
  List(2);
  // Event 1 has not begun, so the link changes nothing: of two events without conditions the later
  // one is chosen.
  Open("orvanecagegrid://liveops?eventid=1");
  EXPECT_EQ(Current(), "2 Started");
  Forget();
  Open("orvanecagegrid://liveops?eventid=2");
  EXPECT_EQ(Current(), "2 Started");
  const std::pair<const char*, bool> links[] = {
      {"orvanecagegrid://liveops", true},
      {"orvanecagegrid://liveops?eventid=2", true},
      {"orvanecagegrid://liveops?eventid=1", false},
      {"orvanecagegrid://liveops?eventtype=any", true},
      {"orvanecagegrid://universal?eventtype=themed", true},
      {"orvanecagegrid://liveops?eventtype=universal", false},
      {"orvanecagegrid://awards", false},
      {"https://liveops", false},
  };
  for (const auto& [link, isOpened] : links)
    EXPECT_EQ(controller->OpenLiveOpsScreenFromDeeplink(link), isOpened) << link;

  // Until the player has been told, it is still there.
  controller->CurrentEvent()->SetCustomValue(LiveOpsEventProgress::WasInitialized);
  // At the very moment of its end the event is still the present one, but the link that opened it
  // just before does so no longer.
  engine::Clock::Get().SetWall(controller->CurrentEvent()->FinishDate());
  Frames(3);
  EXPECT_EQ(Current(), "2 Started");
  EXPECT_FALSE(controller->OpenLiveOpsScreenFromDeeplink("orvanecagegrid://liveops"));
}

}  // namespace
}  // namespace liveops
