/*
 * Checks how an event is read from JSON, judged, turned into conditions and updated, together with
 * the number form of dates and the comparison of version times. The event tests start from Read,
 * which builds one complete event and alters a single member, so a failing row points at that
 * member. Tables keep each input beside its expected result.
 */
#include "liveops/content/live_ops_config.h"

#include <gtest/gtest.h>

#include "engine/base/json.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/content/live_ops_utils.h"

namespace liveops {
namespace {

using engine::DateTime;

// An event with a member changed, or left out for an empty text.
LiveOpsEventConfig Read(const std::string& name = "", const std::string& value = "") {
  // The values are raw JSON, so texts carry their own quotes. 604800 seconds are seven days.
  std::map<std::string, std::string> members{
      {"id", "1017"},
      {"duration", "604800"},
      {"seasonal_type", "\"postcard\""},
      {"analytics_id", "\"week\""},
      {"local_prefix", "\"valley\""},
      {"resource_pack", R"({"id":1,"updated_at":"2026-05-01T07:00:00Z"})"},
      {"localization", R"({"id":2})"},
      {"level_pack", R"({"id":3})"},
      {"conditions", R"({"start_date":"2026-05-18T07:00:00Z"})"},
  };
  // This replaces a default or adds a member such as banner_pack. An empty value stays in the map
  // and is skipped below, while "null" is written out as JSON.
  if (!name.empty()) members[name] = value;
  std::string text;
  // The text is empty just until the first member is written, so a skipped member leaves no stray
  // comma.
  for (const auto& [member, content] : members)
    if (!content.empty())
      text += std::string(text.empty() ? "{" : ",") + "\"" + member + "\":" + content;
  const auto event = engine::FromJson<LiveOpsEventConfig>(text + "}");
  // A text that can't be read fails the test here, and the caller goes on with a default event
  // instead of an empty optional.
  EXPECT_TRUE(event) << name;
  return event.value_or(LiveOpsEventConfig());
}

TEST(LiveOpsConfig, TellsWhatIsWrongWithAnEvent) {
  EXPECT_EQ(Read().Problem(), "");
  // Problem names the member at fault. A duration_min of 604801 is one second more than the
  // duration, while 604800 equals it and passes. The types are 0 and 1, so 2 is none of them.
  // Conditions may be left out altogether, but a start_date that is given has to be a real day:
  // February 30 fails, and a date without an hour passes.
  const struct {
    const char *Name, *Value, *Problem;
  } cases[] = {
      {"id", "0", "id"},
      {"duration", "0", "duration"},
      {"duration_min", "604801", "duration"},
      {"duration_min", "604800", ""},
      {"seasonal_type", "2", "seasonal_type"},
      {"seasonal_type", "0", ""},
      {"analytics_id", "", "analytics_id"},
      {"local_prefix", "null", "local_prefix"},
      {"resource_pack", "null", "resource_pack"},
      {"localization", "", "localization"},
      {"level_pack", "", "level_pack"},
      {"banner_pack", R"({"updated_at":"yesterday"})", "updated_at"},
      {"conditions", "", ""},
      {"conditions", R"({"start_date":""})", "start_date"},
      {"conditions", R"({"start_date":"soon"})", "start_date"},
      {"conditions", R"({"start_date":"2026-02-30T07:00:00Z"})", "start_date"},
      {"conditions", R"({"start_date":"2026-05-18"})", ""},
  };
  for (const auto& [name, value, problem] : cases)
    EXPECT_EQ(Read(name, value).Problem(), problem) << name << ": " << value;
}

TEST(LiveOpsConfig, ItsHourIsThePlayersOwn) {
  // The text ends in Z, yet 7 stays 7 and the kind is Local: the hour isn't shifted from UTC.
  const auto date = Read().GetStartDate();
  ASSERT_TRUE(date);
  EXPECT_EQ(*date, DateTime::FromParts(2026, 5, 18, 7));
  EXPECT_EQ(date->Kind, engine::DateTimeKind::Local);
}

TEST(LiveOpsConfig, AConditionMayBeSwitchedOff) {
  const auto event = Read("conditions", R"({"levels_need":"0","after_completing_tutorial":"False",
      "sessions_since_install":"3","days_since_install":"99999999999","foo":"1"})");
  // "0" and "False" ask for nothing, and "foo" is no known condition, so neither kind shows up
  // here. The number that is too large for an int still counts as real, though its value in the
  // meta is 0.
  std::string real;
  for (const LiveOpsCondition& condition : event.GetConditions())
    if (condition.IsReal) real += std::string(engine::EnumName(condition.ConditionType)) + " ";
  EXPECT_EQ(real, "days_since_install sessions_since_install ");
  const LiveopsEventConditionsMeta meta = event.GetConditionsMeta();
  EXPECT_EQ(meta.sessions_since_install, 3);
  EXPECT_EQ(meta.days_since_install, 0);  // no such number
  EXPECT_FALSE(meta.after_completing_tutorial);
  EXPECT_TRUE(Read("conditions", R"({"after_completing_tutorial":"TRUE"})")
                  .GetConditionsMeta()
                  .after_completing_tutorial);
}

TEST(LiveOpsConfig, ARunningEventTakesNewPackagesOnly) {
  // Here the event has a banner and the newer one has none, so losing the banner shows that the
  // packages were taken.
  LiveOpsEventConfig event = Read("banner_pack", R"({"id":4,"updated_at":"2026-05-01T07:00:00Z"})");
  LiveOpsEventConfig newer = Read("level_pack", R"({"id":5,"updated_at":"2026-05-02T07:00:00Z"})");
  newer.duration = 1;
  event.Update(newer);
  EXPECT_TRUE(event.banner_pack);  // it says that it is the same
  // Until now both had an empty updated_at and counted as the same version. Once it differs, the
  // packages are replaced, a missing one included, while the duration of 1 is not taken over.
  newer.updated_at = "2";
  event.Update(newer);
  EXPECT_FALSE(event.banner_pack);
  EXPECT_EQ(event.level_pack->id, 5);
  EXPECT_EQ(event.duration, 604800);
}

TEST(LiveOpsConfig, TheOrderOfEventsIsNoChange) {
  LiveOpsEventConfig first = Read(), second = Read("id", "2");
  const LiveOpsConfig config{{first, second}};
  EXPECT_TRUE(LiveOpsConfig::Equals(config, {{second, first}}));
  EXPECT_FALSE(LiveOpsConfig::Equals(config, {{first}}));
  // The ids still match, so the version alone makes the difference.
  second.updated_at = "x";
  EXPECT_FALSE(LiveOpsConfig::Equals(config, {{second, first}}));
}

TEST(LiveOpsConfig, AwardsAreFoundByTheirPlace) {
  // The index is the place in the list and not the id: place 1 holds id 2. A missing in_pack_type
  // keeps its default.
  const auto event = Read("custom_awards", R"({"awards":[{"id":1},{"id":2}]})");
  EXPECT_EQ(event.custom_awards->in_pack_type, core::QpkTextureType::ETC);
  EXPECT_EQ(event.GetAward(1)->id, 2);
  // -1 and 2 lie just outside the two awards.
  for (const int index : {-1, 2, 1 << 30}) EXPECT_EQ(event.GetAward(index), nullptr);
  EXPECT_EQ(Read().GetAward(0), nullptr);
}

TEST(LiveOpsTimeManager, WritesDatesAsNumbers) {
  // The digits are year, month, day, hour, minute and second in a row. 2024 has a February 29 and
  // 2023 has none, so the same day is refused below for 2023.
  const DateTime date = DateTime::FromParts(2024, 2, 29, 23, 59, 58);
  EXPECT_EQ(LiveOpsTimeManager::ToLiveOpsLong(date), 20240229235958);
  EXPECT_EQ(LiveOpsTimeManager::TryFromLiveopsLong(20240229235958), date);
  for (const std::int64_t number : {0L, 20230229000000L, -20240229235958L})
    EXPECT_EQ(LiveOpsTimeManager::TryFromLiveopsLong(number), std::nullopt) << number;
}

TEST(LiveOpsUtils, ComparesVersions) {
  const std::string first = "2026-05-01T07:00:00Z", second = "2026-05-01T07:00:01Z";
  // 1 means that the second version is newer, -1 that it is older. An empty version is older than
  // a date, and a malformed one gives no result, so it can't pass for newer.
  const struct {
    std::string Old, New;
    std::optional<int> Result;
  } cases[] = {
      {"", "", 0},
      {"", first, 1},
      {first, "", -1},
      {first, second, 1},
      {second, first, -1},
      {first, first, 0},
      {first, "2", std::nullopt},
      {"x", first, std::nullopt},
      {first, "2026-05-01 07:00:00Z", std::nullopt},
  };
  for (const auto& [older, newer, result] : cases)
    EXPECT_EQ(LiveOpsUtils::TimeVersionCompare(older, newer), result) << older << ", " << newer;
}

}  // namespace
}  // namespace liveops
