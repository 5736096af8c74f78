/*
 * Checks how rewards and stored medals turn into awards. The fixture listens to both the single
 * and the batch event of the adapter and writes what it hears into one string, so a comparison
 * fixes content and order at once. Handle is judged by that string, Migrate by the list it returns
 * for rows put in by script.
 */
#include "awards/store/sudoku_awards_adapter_events.h"

#include "core/storage/json_provider.h"
#include "puzzle/save/save_fixture.h"

namespace awards {
namespace {

using liveops::LiveOpsRewardItem, liveops::LiveOpsRewardType;

class SudokuAwardsAdapterEventsTest : public puzzle::SaveFixture, public engine::Trackable {
 protected:
  SudokuAwardsAdapterEventsTest() {
    adapter.OnEventAwardChanged.Add(this, [this](const AwardEvent& award) { Tell(award); });
    adapter.OnEventAwardsChanged.Add(this, [this](const std::vector<AwardEvent>& awards) {
      for (const AwardEvent& award : awards) Tell(award);
    });
  }

  void Tell(const AwardEvent& award) {
    told += award.id + " " + engine::EnumName(award.state) + " " + award.localization_key + " " +
            engine::EnumName(award.FrameType) + (award.IsPostcard ? " postcard\n" : " medal\n");
  }

  // The adapter keeps references to json and db, so both must be declared before it: members are
  // built in this order.
  core::JsonProvider json;
  puzzle::DbProvider db = OpenDb();
  SudokuAwardsAdapterEvents adapter{db, json};
  std::string told;
};

TEST_F(SudokuAwardsAdapterEventsTest, AnAwardIsGivenWhateverIsKnownOfItsLooks) {
  const struct {
    LiveOpsRewardItem Item;
    const char* Told;
  } cases[] = {
      {{5, LiveOpsRewardType::Medal, R"({"FrameStyle":0,"LocalPrefix":"rio","IdsToHide":[3,4]})"},
       "5 Accepted liveops_awards_events_rio None medal\n"
       "3 Hidden liveops_awards_events_rio None medal\n"
       "4 Hidden liveops_awards_events_rio None medal\n"},
      {{5, LiveOpsRewardType::Postcard, R"({"FrameStyle":2,"LocalPrefix":"ny","IdsToHide":null})"},
       "5 Accepted liveops_awards_events_ny Silver postcard\n"},
      {{5, LiveOpsRewardType::Medal, ""}, "5 Accepted liveops_awards_events_ None medal\n"},
      {{5, LiveOpsRewardType::Medal, "null"}, "5 Accepted liveops_awards_events_ None medal\n"},
      {{5, LiveOpsRewardType::Medal, R"({"FrameStyle":"x"})"},
       "5 Accepted liveops_awards_events_ None medal\n"},
  };
  for (const auto& [item, expected] : cases) {
    // The cases share one string; without this the second would also see the three lines of the
    // first.
    told.clear();
    adapter.Handle(17, item);
    EXPECT_EQ(told, expected) << item.Data;
  }
}

TEST_F(SudokuAwardsAdapterEventsTest, MedalsOfAnEarlierEditionAreBroughtAlong) {
  db.DoCommand([](puzzle::DbConnection& connection) {
    connection.RunScript(
        "INSERT INTO season_medal VALUES (1699963200, 12, 'RIO_GOLD'), ('soon', 12, 'RIO_SILVER'), "
        "(1699963200, 13, 'rio_gold'), (99999999999999, 14, 'RIO_BRONZE'), "
        "(1699963201, 15, 'TUTORIAL_GOLD')");
  });
  const auto medals = adapter.Migrate();
  // Five rows give two medals: that of event 12 with a readable time, and the tutorial one. A
  // wrong count stops the test before an index runs past the end.
  ASSERT_EQ(medals.size(), 2u);
  EXPECT_EQ(medals[0].id, "4161");
  EXPECT_EQ(medals[0].localization_key, "liveops_awards_events_rio");
  EXPECT_EQ(medals[0].EventId, 12);
  // 1699963200 is noon UTC on the 14th of November 2023; the division drops the six digits of the
  // time of day.
  EXPECT_EQ(medals[0].received_timestamp / 1'000'000, 20231114);
  EXPECT_FALSE(medals[0].IsUnwatched());
  EXPECT_EQ(medals[0].resource_id, "medals/harbour_3");
  EXPECT_EQ(medals[1].localization_key, "tutor_title");
}

}  // namespace
}  // namespace awards
