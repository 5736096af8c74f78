/*
 * Checks how the earlier edition's seasons become events, by a table of awards and settings with
 * each result written as one text. Migrate() runs ToEvents on a new OldSeasons and spells out both
 * what it returns and the awards it leaves.
 */
#include "migration/ios/live_ops_migration_ios.h"

#include <gtest/gtest.h>

namespace migration {
namespace {

using liveops::LiveOpsEventState;

// What is known of events after that, "event:state", and which awards remain, "season/type".
std::string Migrate(std::vector<SeasonalAwardDTO> awards,
                    std::map<std::string, std::string, std::less<>> settings) {
  OldSeasons seasons{std::move(awards), {std::move(settings)}};
  const liveops::LiveOpsMigration events =
      seasons.ToEvents(engine::DateTime::FromParts(2021, 1, 1));
  std::string text;
  for (const auto& event : events.Common.FinishedEvents)
    text += std::to_string(event.Id) + ":" + engine::EnumName(event.State) + " ";
  text += "first " + engine::EnumName(events.Common.StartEventState);
  if (events.Common.IsOldUser) text += " old";
  if (events.Common.CurrentEventId > 0)
    text += " now " + std::to_string(events.Common.CurrentEventId);
  if (events.Event) text += " begun";
  // Read from seasons after the call, because ToEvents adds and removes awards there.
  for (const SeasonalAwardDTO& award : seasons.Awards)
    text += " " + std::to_string(award.season_id) + "/" + award.theme + std::to_string(award.type);
  return text;
}

TEST(OldSeasonsTest, EventsEndAsTheyDidThere) {
  // The fields are season, theme and type, so lost and won differ only in 3 against 1.
  const SeasonalAwardDTO lost{1, "a", 3}, won{1, "a", 1}, other{4, "b", 2}, best{4, "b", 1};
  // The same award in state 3 shows the border: at level 15 it disappears and the season goes on
  // as event 3005, at level 16 the season is won and 1/a1 joins 1/a3. State 4 is a win without a
  // new award, and state 5 leaves the result to the awards.
  const struct {
    std::vector<SeasonalAwardDTO> Awards;
    std::map<std::string, std::string, std::less<>> Settings;
    const char* Expected;
  } cases[] = {
      {{}, {}, "first Idle"},
      {{other, best}, {}, "4:Won first Missed old 4/b2 4/b1"},
      {{lost, other}, {{"season_id", "5"}}, "1:Lost 4:Lost first Lost old 1/a3 4/b2"},
      {{other}, {{"season_id", "4"}}, "1:Missed first Missed old 4/b2"},
      {{}, {{"season_id", "0"}}, "first Idle"},
      {{lost}, {{"season_id", "1"}, {"state", "2"}}, "first Idle now 3005 begun"},
      {{lost}, {{"season_id", "1"}, {"state", "3"}, {"level_id", "15"}}, "first Idle now 3005"},
      {{lost},
       {{"season_id", "1"}, {"state", "3"}, {"level_id", "16"}},
       "1:Won first Won old 1/a3 1/a1"},
      {{won}, {{"season_id", "1"}, {"state", "3"}, {"level_id", "16"}}, "1:Won first Won old 1/a1"},
      {{lost}, {{"season_id", "1"}, {"state", "4"}}, "1:Won first Won old 1/a3"},
      {{lost}, {{"season_id", "1"}, {"state", "5"}}, "1:Lost first Lost old 1/a3"},
      {{lost}, {{"season_id", "1"}}, "first Idle now 3005"},
  };
  for (const auto& [awards, settings, expected] : cases)
    EXPECT_EQ(Migrate(awards, settings), expected);
}

}  // namespace
}  // namespace migration
