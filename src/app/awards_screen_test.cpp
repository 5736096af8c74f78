/*
 * Plays the awards screen in the running game, on every device that the suite is given. Tests put
 * cups and medals straight into the manager's data, open the screen by its button and then read
 * what it shows: texts, counts, places and heights. Awards are added while the screen is closed,
 * and switches are set before a new start, so that both are there when it opens. The second
 * fixture leaves the start to its tests, which look at awards made by hand, at the style of cups
 * and at cups from an older table.
 */
#include "app/test_game.h"
#include "awards/store/awards_manager.h"
#include "daily_challenge/progress/daily_challenge_calendar_data_controller.h"
#include "engine/testing/node_report.h"
#include "puzzle/save/db_provider.h"

namespace app {
namespace {

using namespace awards;

class AwardsScreenTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  AwardsScreenTest() { Start(GetParam()); }

  static AwardsManagerData& Data() { return core::Service<AwardsManager>().Data(); }
  // The id joins year and month, as 202507 for July 2025. A cup that is won stands at 30 of 30 and
  // any other at 7 of 30, whatever the length of its month, which gives the text "7 of 30 days".
  static void AddCup(int year, int month, bool isWon) {
    AwardChallenge cup;
    cup.id = std::to_string(year * 100 + month);
    cup.award_type = AwardType::Challenge;
    cup.state = isWon ? AwardState::Accepted : AwardState::Locked;
    cup.resource_id = "cups/05";
    cup.RequiredValue = 30;
    cup.CurrentValue = isWon ? 30 : 7;
    cup.Year = year;
    cup.Month = month;
    Data().MedalsChallenges.push_back(cup);
  }
  // The picture's name serves as the id too, so two medals with one picture would share an id. A
  // name such as cups/none makes a medal whose picture is missing.
  static void AddMedal(const std::string& picture) {
    AwardEvent medal;
    medal.id = picture;
    medal.award_type = AwardType::Event;
    medal.state = AwardState::Accepted;
    medal.received_timestamp = 20251105120000;
    medal.resource_id = picture;
    Data().MedalsEvents.push_back(medal);
  }
};
INSTANTIATE_TEST_SUITE_P(Devices, AwardsScreenTest, EveryDevice, DeviceName);

TEST_P(AwardsScreenTest, YearsStandBelowOneAnother) {
  Data().MedalsChallenges.clear();
  Do({"tap _awardsButton", "wait 0.5"});
  EXPECT_NE(Play("text _challengesPage").find("Room for cups"), std::string::npos);
  Do({"key Escape", "wait 0.5", "gone AwardsScreenView"});
  // Added out of order, so that the sequence found below can only come from the screen.
  for (const int month : {2, 12, 5, 1, 7}) AddCup(2025, month, month == 7);
  AddCup(2026, 1, false);
  Do({"tap _awardsButton", "wait 0.5"});
  const std::string texts = Play("text _challengesPage");
  // Each search starts where the last text was found, so order matters: the second January counts
  // only behind February, not the one under 2026. Once a text is missing, before is npos and the
  // later ones fail as well.
  std::size_t before = 0;
  for (const char* text : {"2026", "January", "7 of 30 days", "2025", "December", "July", "May",
                           "February", "January"}) {
    before = texts.find(text, before);
    EXPECT_NE(before, std::string::npos) << text << " is missing in " << texts;
  }
}

TEST_P(AwardsScreenTest, ACupLeadsToItsMonth) {
  Data().MedalsChallenges.clear();
  AddCup(2025, 12, false);
  Do({"tap _awardsButton", "wait 0.5", "tap ChallengeCellView", "gone AwardsScreenView",
      "until DailyChallengeCalendarWindow"});
  const auto& months = core::Service<daily_challenge::DailyChallengeCalendarDataController>();
  EXPECT_EQ(
      months.GetMonthsData()[static_cast<std::size_t>(months.OpeningMonthIndex)].Month.Month(), 12);
  // From there the way leads back to it.
  core::Service<IAwardsManager>().OpenScreen();
  Do({"until AwardsScreenView", "wait 0.5", "key Escape", "gone AwardsScreenView",
      "until DailyChallengeCalendarWindow"});
}

TEST_P(AwardsScreenTest, WhatIsNewCountsUntilItsPageIsSeen) {
  AddMedal("cups/05");
  Do({"tap _awardsButton", "wait 0.5"});
  EXPECT_EQ(Play("text _eventsTab/_badge"), "1");
  // Opening the screen shows the cups first and so leaves the medal counted; only its own tab
  // clears it.
  EXPECT_EQ(core::Service<AwardsManager>().GetTotalUnwatched(), 1);
  Do({"tap _eventsTab", "wait 0.5"});
  EXPECT_EQ(core::Service<AwardsManager>().GetTotalUnwatched(), 0);
  EXPECT_TRUE(engine::Driver::IsFailure(Play("text _eventsTab/_badge")));
}

// Only of the page that is open, and only once.
TEST_P(AwardsScreenTest, AToastTellsOfMissingPictures) {
  AddMedal("cups/none");
  Do({"tap _awardsButton", "wait 0.5", "real 0.3", "wait 0.5"});
  EXPECT_TRUE(engine::Driver::IsFailure(Play("text _toast")));
  Do({"tap _eventsTab", "until _toast"});
  // A turned tablet must still show the toast; phones are not turned here.
  if (GetParam() != std::string("phone")) Do({"turn", "until _toast"});
  Do({"wait 6", "gone _toast"});
  Do({"tap _challengesTab", "wait 0.5", "tap _eventsTab", "real 0.3", "wait 0.5"});
  EXPECT_TRUE(engine::Driver::IsFailure(Play("text _toast")));
  if (GetParam() == std::string("phone")) return;
  Do({"turn", "wait 0.5", "real 0.3", "wait 0.5"});
  EXPECT_TRUE(engine::Driver::IsFailure(Play("text _toast"))) << "it is still the same visit";
  const std::string events = Play("events");
  // Found once and not again behind it: neither changing tabs nor turning the device counts as
  // another opening.
  const auto opened = events.find("g_awards_open");
  EXPECT_NE(opened, std::string::npos);
  EXPECT_EQ(events.find("g_awards_open", opened + 1), std::string::npos);
}

TEST_P(AwardsScreenTest, PagesArePulledWhereThatIsSwitchedOn) {
  const std::string shelf = "drag _challengesPage ", medals = "drag _eventsPage ";
  Do({"tap _awardsButton", "wait 0.5", shelf + "-200 0 0.2", "wait 0.5"});
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tree _eventsPage/_content"))) << "as shipped";

  SetGroups(R"("ab_onbrd_new":"")", "", R"("awards_swipes":"on")");
  Start(GetParam());
  AddMedal("cups/05");
  Do({"tap _awardsButton", "wait 0.5", shelf + "-200 0 0.2", "wait 0.5"});
  // A medal stops counting once its page is seen, so a count of 0 tells that the pull has turned
  // the page.
  const bool isTurned = core::Service<AwardsManager>().GetTotalUnwatched() == 0;
  EXPECT_EQ(isTurned, GetParam() != std::string("tablet")) << "on its side it has room for tabs";
  if (!isTurned) return;
  // The first pull is too short and the second leads past the last page, so neither brings the
  // cups back.
  Do({medals + "20 0 0.2", "wait 0.5", medals + "-200 0 0.2", "wait 0.5"});
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap ChallengeCellView"))) << "the medals stay";
  Do({medals + "200 0 0.2", "wait 0.5", "tap ChallengeCellView", "gone AwardsScreenView"});
}

// Pages that are switched by tabs stand in the same place; one without awards is pulled as well.
TEST_P(AwardsScreenTest, AnEmptyPageIsInItsPlace) {
  const auto placeOf = [this](const char* page) {
    return engine::FindShown(App().World(), page)->WorldBounds().X;
  };
  Do({"tap _awardsButton", "wait 0.5"});
  const float place = placeOf("_challengesPage");
  Do({"tap _eventsTab", "wait 0.5"});
  EXPECT_EQ(placeOf("_eventsPage"), place);
  if (GetParam() == std::string("tablet")) return;

  SetGroups(R"("ab_onbrd_new":"")", "", R"("awards_swipes":"on")");
  Start(GetParam());
  Do({"tap _awardsButton", "wait 0.5", "drag _challengesPage -200 0 0.2", "wait 0.5"});
  EXPECT_EQ(placeOf("_eventsPage"), place);
  // Twice as far down as aside, 200 against 100, so it does not turn the page.
  Do({"drag _eventsPage 100 200 0.2", "wait 0.5"});
  EXPECT_EQ(placeOf("_eventsPage"), place) << "pulled down, not aside";
  Do({"drag _eventsPage 200 0 0.2", "wait 0.5"});
  EXPECT_EQ(placeOf("_challengesPage"), place);
}

// On phones they always fill the screen.
TEST_P(AwardsScreenTest, OnTabletsTheyCanBeAPanel) {
  SetGroups(R"("ab_onbrd_new":"")", "", R"("awards_panel":"on")");
  Start(GetParam());
  Data().MedalsChallenges.clear();
  AddCup(2026, 1, false);
  Do({"tap _awardsButton", "wait 1"});
  if (GetParam() == std::string("phone")) return Do({"tap _backButton", "gone AwardsScreenView"});
  const auto height = [this] { return engine::FindShown(App().World(), "_island")->Size().Y; };
  const float oneShelf = height();
  Do({"tap _eventsTab", "wait 0.5"});
  EXPECT_GT(height(), oneShelf) << "without awards, what stands there is in the middle";
  Do({"tap _challengesTab", "wait 0.5", "key Escape", "wait 0.5"});
  for (const int month : {1, 2, 3, 4, 5, 6, 7, 8, 9}) AddCup(2025, month, false);
  AddMedal("cups/05");
  // A tenth of a second after the tab changes the panel is still growing, so its height is below
  // two shelves; half a second later it is as high as its parent and can grow no further.
  Do({"tap _awardsButton", "wait 0.5", "tap _eventsTab", "wait 0.5", "tap _challengesTab",
      "wait 0.1"});
  EXPECT_LT(height(), 2 * oneShelf) << "it grows";
  Do({"wait 0.5"});
  const float full = height();
  EXPECT_EQ(full, engine::FindShown(App().World(), "_island")->Parent()->Size().Y) << "and scrolls";
  Do({"turn", "wait 0.5"});
  EXPECT_NE(height(), full);
  Do({"tap _doneButton", "gone AwardsWindowContentInnerTablet"});
}

// Starts nothing by itself, as each test here chooses its own options or switches first.
struct AwardsInTheGameTest : testing::Test, TestGame {};

TEST_F(AwardsInTheGameTest, OneIsMadeByHand) {
  Start("phone");
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _openButton")));
  Start("phone", {"--debug", ""});
  Do({"tap _openButton", "wait 0.5", "tap _createButton", "wait 0.5", "tap _awardsButton",
      "wait 0.5", "tap _eventsTab", "wait 0.5"});
  EXPECT_NE(Play("text _eventsPage").find("Valley"), std::string::npos);
  Do({"key Escape", "wait 0.5", "tap _openButton", "wait 0.5", "tap _clearButton", "wait 0.5",
      "tap _awardsButton", "wait 0.5"});
  EXPECT_EQ(Play("text _eventsPage").find("Valley"), std::string::npos);
}

TEST_F(AwardsInTheGameTest, CupsAreFlatWhereThatIsSwitchedOn) {
  for (const std::string style : {"off", "on"}) {
    SetGroups(R"("ab_onbrd_new":"")", "", R"("flat_cups":")" + style + "\"");
    Start("phone");
    const auto cup = [] {
      return core::Service<IAwardsAdapterChallenges>().GetCupAssetIdForMonth(
          engine::DateTime::FromParts(2026, 1, 1));
    };
    // The id can be empty at first, so it is asked for again, up to 500 times with 0.01 between;
    // after that the comparison below fails instead of the test hanging.
    for (int wait = 0; wait < 500 && cup().empty(); ++wait) Play("real 0.01");
    EXPECT_EQ(cup(), style == "on" ? "cups/01_flat" : "cups/01");
  }
}

TEST_F(AwardsInTheGameTest, CupsOfAnEarlierEditionAreKnownByTheirMonths) {
  Start("phone");
  // Both numbers come back as months, November and December 2023, while the text between them is
  // passed over and does not stop what follows.
  core::Service<puzzle::DbProvider>().DoCommand([](puzzle::DbConnection& db) {
    db.RunScript("INSERT INTO cups VALUES (1699963200), ('soon'), (1702555200)");
  });
  std::string months;
  for (const auto& month : core::Service<IAwardsAdapterChallenges>().Migrate())
    months += std::to_string(month.Month) + "/" + std::to_string(month.Year) + " ";
  EXPECT_EQ(months, "11/2023 12/2023 ");
}

}  // namespace
}  // namespace app
