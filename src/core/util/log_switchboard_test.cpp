/*
 * Checks the logging switches, the list of declared tags and the log that gathers text.
 */
#include "core/util/log_switchboard.h"
#include "engine/base/log.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "core/util/lumo_logger.h"

namespace {

TEST(LogSwitchboard, StaysOffForPlayersWhateverTheSwitchesSay) {
  core::ELog::SetLog("[test]", true);
  EXPECT_TRUE(core::ELog::GetCurrent().IsLogEnabled("[test]"));
  EXPECT_FALSE(core::ELog::IsLog("[test]"));
}

TEST(LogSwitchboard, ListsEveryTagOnce) {
  const core::ELogAttribute first{"[test-b]", "[test-a]"};
  const core::ELogAttribute second{"[test-b]"};
  // The old entry must vanish, since the list is replaced.
  std::vector<std::string> tags{"old"};
  core::ELog::UpdateLogTags(tags);
  // The set of tags is shared by the whole program, so tags declared elsewhere are left out of the
  // comparison.
  std::erase_if(tags, [](const std::string& tag) { return !tag.starts_with("[test-"); });
  EXPECT_EQ(tags, (std::vector<std::string>{"[test-a]", "[test-b]"}));
}

TEST(StringBuilderLog, PutsTheGravestLinesFirst) {
  // Lines are logged in a different order from the one expected, which follows LogType.
  core::StringBuilderLog log;
  EXPECT_EQ(log.GetLog(), "");
  log.Log("started");
  log.LogAssert("odd");
  log.LogWarning("slow");
  log.LogError("lost");
  log.LogException(std::runtime_error("broken"));
  EXPECT_EQ(log.GetLog(), "runtime_error: broken\nlost\nodd\nslow\nstarted\n");
  EXPECT_EQ(log.GetLog(core::LogType::Warning), "slow\n");
  // 5 is one past the last kind.
  EXPECT_THROW(log.GetLog(static_cast<core::LogType>(5)), std::out_of_range);
}

}  // namespace
