/*
 * Checks how parameters become an id and a kind, with a table row for each mix of good and bad
 * values.
 */
#include "liveops/events/live_ops_deeplink.h"

#include <gtest/gtest.h>

namespace liveops {
namespace {

TEST(LiveOpsDeeplink, NamesAnEventOrAKind) {
  const struct {
    const char* Parameters;
    std::optional<int> Id;
    std::optional<LiveOpsDeeplinkType> Type;
  } cases[] = {
      {"eventid=12&eventtype=themed", 12, LiveOpsDeeplinkType::themed},
      {"eventid=twelve&eventtype=2", {}, LiveOpsDeeplinkType::universal},
      {"eventid=99999999999&eventtype=9", {}, {}},
      {"eventid&eventtype", {}, {}},
  };
  // The link itself must parse even when its values do not: bad ones show up only as an empty id
  // or kind.
  for (const auto& [parameters, id, type] : cases) {
    const auto link = LiveOpsDeeplink::Parse("o://liveops?" + std::string(parameters));
    ASSERT_TRUE(link) << parameters;
    EXPECT_EQ(link->EventId(), id) << parameters;
    EXPECT_EQ(link->EventType(), type) << parameters;
  }
}

}  // namespace
}  // namespace liveops
