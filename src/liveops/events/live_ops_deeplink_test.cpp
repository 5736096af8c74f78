#include "liveops/events/live_ops_deeplink.h"

#include <gtest/gtest.h>

namespace liveops {
namespace {

TEST(LiveOpsDeeplink, IsTakenApart) {
  const struct {
    const char *Link, *Target;  // nothing for what is no link
    std::map<std::string, std::optional<std::string>> Parameters;
  } cases[] = {
      {"OrvaneCageGrid://LiveOps?EventId=12", "liveops", {{"eventid", "12"}}},
      {"orvanecagegrid://universal", "universal", {}},
      {"o://x?a&b=&=c&d=1", "x", {{"a", {}}, {"b", {}}, {"d", "1"}}},
      {"o://x?a=1?2=3", "x", {{"a", "1?2=3"}}},
      {"o://x?a=1&a=2", "", {}},
      {"a?b:o://x", "", {}},
      {"https://liveops", "", {}},
      {"liveops", "", {}},
      {"o://", "", {}},
      {"://x", "", {}},
      {"", "", {}},
  };
  for (const auto& [text, target, parameters] : cases) {
    const auto link = LiveOpsDeeplink::Parse(text);
    EXPECT_EQ(link ? link->Target : "", target) << text;
    EXPECT_EQ(link.value_or(LiveOpsDeeplink()).Parameters, parameters) << text;
  }
}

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
  for (const auto& [parameters, id, type] : cases) {
    const auto link = LiveOpsDeeplink::Parse("o://liveops?" + std::string(parameters));
    ASSERT_TRUE(link) << parameters;
    EXPECT_EQ(link->EventId(), id) << parameters;
    EXPECT_EQ(link->EventType(), type) << parameters;
  }
}

}  // namespace
}  // namespace liveops
