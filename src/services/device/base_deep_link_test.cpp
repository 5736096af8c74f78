/*
 * Runs links and near misses through Parse and compares target and parameters.
 */
#include "services/device/base_deep_link.h"

#include <gtest/gtest.h>

namespace services {
namespace {

TEST(BaseDeepLink, IsTakenApart) {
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
  // The rows also fix finer rules: only the first "?" divides, and a key given twice spoils the
  // whole link.
  for (const auto& [text, target, parameters] : cases) {
    const auto link = BaseDeepLink::Parse(text);
    // A refused text counts as an empty target without parameters.
    EXPECT_EQ(link ? link->Target : "", target) << text;
    EXPECT_EQ(link.value_or(BaseDeepLink()).Parameters, parameters) << text;
  }
}

}  // namespace
}  // namespace services
