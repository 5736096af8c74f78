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
    told.clear();
    adapter.Handle(17, item);
    EXPECT_EQ(told, expected) << item.Data;
  }
}

TEST_F(SudokuAwardsAdapterEventsTest, MedalsOfAnEarlierEditionAreBroughtAlong) {
  const struct {
    const char *Medal, *Id, *Title, *Picture;
  } cases[] = {
      {"RIO_GOLD", "4161", "liveops_awards_events_rio", "medals/harbour_3"},
      {"TUTORIAL_GOLD", "4162", "tutor_title", "medals/valley_3"},
      {"SUMMERTIME_2021_BRONZE", "4310", "liveops_awards_events_summertime2021",
       "medals/harbour_1"},
      {"rio_gold", nullptr},
      {"halloween2020_1", "4869", "liveops_awards_events_halloween_2020", "medals/observatory_3"},
      {"halloween2020_3", "4867", "liveops_awards_events_halloween_2020", "medals/observatory_1"},
      {"mapunivers_2", "4903", "liveops_awards_events_mapunivers", "medals/valley_2"},
      {"movietime_2022_1", "4931", "liveops_awards_events_movietime", "medals/observatory_3"},
      {"halloween2020_x", nullptr},
      {"halloween2020_4", nullptr},
      {"halloween2020", nullptr},
      {"_1", nullptr}};
  for (const auto& [medal, id, title, picture] : cases) {
    db.DoCommand([&](puzzle::DbConnection& connection) {
      connection.RunScript("DELETE FROM season_medal");
      connection.Execute("INSERT INTO season_medal VALUES (1699963200, 12, ?)",
                         std::string_view(medal));
    });
    const auto medals = adapter.Migrate();
    ASSERT_EQ(medals.size(), id ? 1u : 0u) << medal;
    if (!id) continue;
    EXPECT_EQ(medals[0].id, id) << medal;
    EXPECT_EQ(medals[0].localization_key, title);
    EXPECT_EQ(medals[0].resource_id, picture);
    EXPECT_EQ(medals[0].EventId, 12);
    EXPECT_EQ(medals[0].received_timestamp / 1'000'000, 20231114);
    EXPECT_FALSE(medals[0].IsUnwatched());
  }
}

TEST_F(SudokuAwardsAdapterEventsTest, AMedalNeedsATime) {
  db.DoCommand([](puzzle::DbConnection& connection) {
    connection.RunScript(
        "INSERT INTO season_medal VALUES ('soon', 12, 'RIO_SILVER'),"
        " (99999999999999, 14, 'RIO_BRONZE')");
  });
  EXPECT_TRUE(adapter.Migrate().empty());
}

}  // namespace
}  // namespace awards
