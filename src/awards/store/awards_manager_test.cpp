#include "awards/store/awards_manager.h"

#include "awards/store/test_awards.h"
#include "puzzle/progress/game_constants.h"

namespace awards {
namespace {

// Has to be the same text as the key in the manager's own file, or the tests that damage or delete
// the record would miss it.
constexpr const char* DataKey = "AwardsManager.Data";

class AwardsManagerTest : public testing::Test, public engine::Trackable, protected TestAwards {
 protected:
  // Other months have no picture here, which is why the expected text for a February cup ends in a
  // blank.
  AwardsManagerTest() { months.Pictures = {{3, "cups/03"}, {4, "cups/04"}}; }

  // "4/30 Locked cups/04"
  std::string Cup(std::size_t index = 0) {
    const auto& cups = manager->Data().MedalsChallenges;
    // Lets a test state that there is no further cup without reading past the list.
    if (index >= cups.size()) return "none";
    const AwardChallenge& cup = cups[index];
    return std::to_string(cup.CurrentValue) + "/" + std::to_string(cup.RequiredValue) + " " +
           engine::EnumName(cup.state) + " " + cup.resource_id;
  }
  void Medals(const std::string& expected) {
    std::string medals;
    // Medals come in the order of the record, with a blank after the last one too, so expected
    // texts end in a blank.
    for (const AwardEvent& medal : manager->Data().MedalsEvents)
      medals += medal.id + " " + engine::EnumName(medal.state) + " ";
    EXPECT_EQ(medals, expected);
  }
};

TEST_F(AwardsManagerTest, AFullMonthWinsItsCup) {
  const struct {
    int Year, Month, Days;
    const char* Cup;
  } cases[] = {{2026, 4, 1, "1/30 Locked cups/04"},
               {2026, 4, 30, "30/30 Accepted cups/04"},
               {2026, 4, 31, "30/30 Accepted cups/04"},
               {2027, 2, 28, "28/28 Accepted "},
               {2028, 2, 28, "28/29 Locked "}};
  for (const auto& [year, month, days, cup] : cases) {
    // Without this the cup of the case before would still be there, and an accepted one takes no
    // new progress.
    provider.DeleteAll();
    Begin();
    months.OnProgressChanged.Raise({year, month, days});
    EXPECT_EQ(Cup(), cup);
    EXPECT_EQ(Cup(1), "none");
  }
  // Looks at the last case, February 2028.
  EXPECT_EQ(manager->Data().MedalsChallenges[0].id, "0228");
}

TEST_F(AwardsManagerTest, WhatWasWonIsNeverLost) {
  const struct {
    const char* Disaster;
    std::function<void()> Happens;
  } cases[] = {
      {"the record is damaged", [this] { preferences.SetText(DataKey, "{\"MedalsCh"); }},
      {"the record is gone", [this] { provider.Delete(DataKey); }},
      {"the catalogue drops the month", [this] { months.Pictures.clear(); }},
      {"the days are lost, and count anew",
       [this] {
         // From now on 2 days of April are reported instead of 30; the accepted cup must not
         // follow.
         months.Months = {{2026, 4, 2}};
       }},
      {"the version is nonsense",
       [this] {
         // Reads as version 0.0, so each step of the upgrade runs over a record that is up to date
         // already.
         manager->Data().VersionStr = "new";
         manager->Save();
       }},
  };
  for (const auto& [disaster, happens] : cases) {
    SCOPED_TRACE(disaster);
    provider.DeleteAll();
    months.Months = {{2026, 4, 30}};
    months.Pictures = {{4, "cups/04"}};
    events.Legacy = {TestEvents::Medal("7")};
    Begin();
    happens();
    // Where the record is lost, its migration flags are lost with it, so this start asks the
    // adapters for the old awards once more.
    Begin();
    months.OnContentUpdated.Raise();
    EXPECT_EQ(Cup(), "30/30 Accepted cups/04");
    Medals("7 Accepted ");
  }
}

TEST_F(AwardsManagerTest, ACupOfAWrongClockGoesWithIt) {
  engine::Clock::Get().Hold(engine::DateTime::FromParts(2027, 4, 2));
  // March has one solved day and April none. That difference decides which cup outlives the
  // corrected clock.
  months.Months = {{2027, 3, 1}, {2027, 4, 0}};
  Begin();
  EXPECT_EQ(Cup(1), "0/30 Locked cups/04");
  engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 5, 19));
  months.Months = {};
  Begin();
  EXPECT_EQ(Cup(), "1/31 Locked cups/03") << "what was played stays";
  EXPECT_EQ(Cup(1), "none");
}

TEST_F(AwardsManagerTest, ADamagedRecordIsSetAside) {
  // The text breaks off in the middle, so it cannot be read as a record; it has to turn up
  // unchanged under the second key.
  preferences.SetText(DataKey, "{\"MedalsCh");
  Begin();
  EXPECT_EQ(provider.GetValue<std::string>(DataKey + std::string(".damaged")), "{\"MedalsCh");
}

TEST_F(AwardsManagerTest, WhatIsNewCountsUntilItsPageIsSeen) {
  months.Months = {{2026, 3, 31}, {2026, 4, 29}};
  Begin();
  int changes = 0;
  manager->UnwatchedCountChanged.Add(this, [&] { ++changes; });
  EXPECT_EQ(manager->GetTotalUnwatched(), 0);  // won before there was a cupboard
  months.OnProgressChanged.Raise({2026, 4, 30});
  events.OnEventAwardsChanged.Raise({TestEvents::Medal("7"), TestEvents::Medal("8")});
  EXPECT_EQ(manager->GetUnwatchedCountByTab(AwardsTabType::Challenges), 1);
  EXPECT_EQ(manager->GetUnwatchedCountByTab(AwardsTabType::Events), 2);
  manager->SetTabWatched(AwardsTabType::Events);
  // The second call finds nothing unseen and must not raise the event again.
  manager->SetTabWatched(AwardsTabType::Events);
  EXPECT_EQ(manager->GetTotalUnwatched(), 1);
  // The April cup takes the total from 0 to 1, the two medals together from 1 to 3, and the look
  // at the events' page from 3 back to 1.
  EXPECT_EQ(changes, 3);
  // Takes effect with the next Begin. The April cup is still unseen then, but is no longer
  // counted.
  settings.ShowNewAwardsBadges = false;
  Begin();
  EXPECT_EQ(manager->GetTotalUnwatched(), 0);
}

TEST_F(AwardsManagerTest, AnEventsAwardMayBeHiddenByABetterOne) {
  Begin();
  events.OnEventAwardChanged.Raise(TestEvents::Medal("7", 20260501120000));
  manager->SetTabWatched(AwardsTabType::Events);
  // The later time is there to be ignored: a known award keeps the time at which it was won.
  AwardEvent hidden = TestEvents::Medal("7", 20260502120000);
  hidden.state = AwardState::Hidden;
  AwardEvent unknown = hidden;
  unknown.id = "6";
  events.OnEventAwardsChanged.Raise({hidden, unknown});
  Medals("7 Hidden 6 Hidden ");
  EXPECT_EQ(manager->Data().MedalsEvents[0].received_timestamp, 20260501120000);
  EXPECT_EQ(manager->GetTotalUnwatched(), 0);
  EXPECT_TRUE(manager->GetCollectedEventAwards().empty());

  AwardEvent open = TestEvents::Medal("5");
  open.state = AwardState::Wait;
  events.OnEventAwardChanged.Raise(open);
  // Both hidden awards are to be synced, the waiting one is not; the full list has all three.
  EXPECT_EQ(manager->GetEventAwardsForSync().size(), 2u);
  EXPECT_EQ(manager->GetAllEventAwards().size(), 3u);
  ASSERT_TRUE(manager->IsEventAwardContains("5"));
  EXPECT_EQ(manager->IsEventAwardContains("5")->state, AwardState::Wait);
  EXPECT_FALSE(manager->IsEventAwardContains("4"));
}

TEST_F(AwardsManagerTest, WhatAnEarlierEditionBringsIsTakenEachTimeItComes) {
  const auto bring = [&](const char* id) {
    events.Legacy = {TestEvents::Medal(id)};
    Begin();
  };
  bring("1");
  // The first start has set the flag and the state key is not 0, so medal 2 is not fetched. After
  // the key is set to 0, medal 3 is taken, which turns the key back to 1 and leaves medal 4 out.
  bring("2");
  Medals("1 Accepted ");
  provider.SetValue(puzzle::PrefsConsts::AwardsMigrationState, 0);
  bring("3");
  bring("4");
  Medals("1 Accepted 3 Accepted ");
}

TEST_F(AwardsManagerTest, ARecordOfAnEarlierVersionIsBroughtUpToDate) {
  const struct {
    const char *Version, *Id, *Picture;
    AwardEventType Type;
    const char* Book;
  } cases[] = {{"", "0326", "cups/03", AwardEventType::LiveOps, "book"},
               {"1.1.9", "0326", "cups/03", AwardEventType::LiveOps, "book"},
               {"1.5.0", "0326", "", AwardEventType::None, "book"},
               {"1.10.0", "old", "", AwardEventType::None, ""}};
  // The record has no award 8, so that entry must change nothing.
  events.Local = {{"7", AwardEventType::Stickerbooks, "book"}, {"8", {}, "nobody's"}};
  for (const auto& [version, id, picture, type, book] : cases) {
    SCOPED_TRACE(version);
    provider.DeleteAll();
    AwardsManagerData data;
    data.VersionStr = version;
    // Keeps the import of old awards out of the way, so that what changes comes from the upgrade.
    data.IsChallengesMigrated = data.IsEventsMigrated = true;
    // The first two versions pass both steps. 1.5.0 gets the new id and the book but no picture
    // and no type, and 1.10.0 is later than 1.6 and stays untouched.
    data.MedalsChallenges.resize(1);
    data.MedalsChallenges[0].id = "old";
    data.MedalsChallenges[0].Year = 2026;
    data.MedalsChallenges[0].Month = 3;
    data.MedalsEvents.resize(2);
    data.MedalsEvents[1].id = "7";
    provider.SetValue(DataKey, data);
    Begin();
    EXPECT_EQ(manager->Data().MedalsChallenges[0].id, id);
    EXPECT_EQ(manager->Data().MedalsChallenges[0].resource_id, picture);
    EXPECT_EQ(manager->Data().MedalsEvents[0].EventType, type);
    EXPECT_EQ(manager->Data().MedalsEvents[1].resource_id, book);
    EXPECT_EQ(provider.GetValue<AwardsManagerData>(DataKey).VersionStr, AwardsManager::Version);
  }
}

}  // namespace
}  // namespace awards
