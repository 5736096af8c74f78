/*
 * Runs MakeGoals on the real content and reads the results back through the answers, as a player's
 * game would. Answer parses a JSON answer, and Read opens the package that an answer leads to and
 * parses one resource of it. One test holds the balance to its rules: three reachable goals a day,
 * and targets that never fall as activity rises. The other checks that the packs of secret levels
 * are numbered without gaps and repeat nothing.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "core/packages/qpk_package_parser.h"
#include "engine/base/json.h"
#include "engine/device/test_folder.h"
#include "making.h"
#include "source_folder.h"
#include "todays_goals/content/todays_goals_content.h"
#include "todays_goals/contract/todays_goals_event_handler.h"
#include "todays_goals/goals/todays_goals_balance.h"

namespace {

using Task = todays_goals::TodaysGoalsTask;
using Segment = todays_goals::TodaysGoalsSegment;
using Pack = todays_goals::TodaysGoalsBackendContent;
using Packs = todays_goals::TodaysGoalsBackendContentModel;
using Levels = todays_goals::TodaysGoalsLevelsPackContentModel;

// What players get: made, and read again.
class GoalsContentTest : public testing::Test {
 protected:
  GoalsContentTest() {
    // Works on a copy, because MakeGoals deletes the "balance" folder in its target.
    std::filesystem::copy(CAGEGRID_ROOT "/content/online/goals", folder.Path,
                          std::filesystem::copy_options::recursive);
    online_content::MakeGoals(CAGEGRID_ROOT "/content/levels", folder.Path);
  }
  template <class Record>
  Record Answer(const std::string& name) {
    return engine::FromJson<Record>(engine::ReadText(folder.Path / "api/v1" / name).value())
        .value();
  }
  template <class Record>
  Record Read(const Pack& pack, const std::string& name) {
    core::QPKPackageParser package;
    EXPECT_TRUE(package.Initialize(folder.Path / pack.url));
    return engine::FromJson<Record>(engine::ToText(package.ResourceBytes(name).value())).value();
  }

  engine::TestFolder folder;
};

TEST_F(GoalsContentTest, EveryDayHasThreeGoalsThatCanBeReached) {
  const Pack pack = Answer<Pack>("tdg-balance");
  const std::vector<Task> tasks = Read<todays_goals::TodaysGoalsTasks>(pack, "Sequence").Tasks;
  // Three goals in a row belong to one day, and the longest month has 31 days, so 93 in all. Day 2
  // is made of tasks 3 to 5.
  ASSERT_EQ(tasks.size(), 31u * 3);
  // These two goals need something that isn't there every day, so they must bring replacements.
  const auto mayBeMissing = [](const std::string& id) {
    return id == "tg_dc_lvls" || id == "tg_liveops_lvls";
  };
  std::set<std::string> asked;
  for (std::size_t first = 0; first < tasks.size(); first += 3) {
    SCOPED_TRACE("day " + std::to_string(first / 3 + 1));
    std::set<std::string> today;
    for (std::size_t i = first; i < first + 3; ++i) today.insert(tasks[i].Id);
    // A set drops duplicates, so fewer than three means that a goal comes twice that day.
    EXPECT_EQ(today.size(), 3u);
    asked.insert(today.begin(), today.end());
    for (std::size_t i = first; i < first + 3; ++i) {
      const auto& [id, hasAlt, others, isAlt] = tasks[i];
      EXPECT_EQ(hasAlt, mayBeMissing(id)) << id;
      // A goal with replacements needs at least one that can't itself be missing. With none
      // listed, all_of is true, and the goal must then claim no replacement.
      EXPECT_EQ(hasAlt, !std::ranges::all_of(others, mayBeMissing)) << "nothing is sure";
      // A replacement that is already among the day's goals would put the same goal there twice.
      for (const std::string& other : others) EXPECT_FALSE(today.contains(other)) << other;
    }
  }

  // Every player has a target for all of it, and whoever plays more is never asked for less.
  const std::vector<Segment> segments =
      Read<todays_goals::TodaysGoalsBalance>(pack, "Balance").Segments;
  EXPECT_EQ(segments[0].MinActivity, 0);
  EXPECT_EQ(std::ranges::count(segments, true, &Segment::IsDefault), 1);
  // Lies below the first segment's 0, so that one passes the strict comparison too. Its empty
  // Tasks yield 0 for each id, which the maximum below raises to 1.
  Segment last{.MinActivity = -1};
  for (const Segment& segment : segments) {
    EXPECT_GT(segment.MinActivity, last.MinActivity);
    for (const auto event : engine::EnumValues<todays_goals::TodaysGoalsEvents>()) {
      const std::string id(engine::EnumName(event));
      EXPECT_EQ(asked.contains(id), id != "tg_use_hints") << id << ": nobody is asked to need help";
      ASSERT_TRUE(segment.Tasks.contains(id)) << id << ": nobody knows how much of it";
      EXPECT_GE(segment.Tasks.at(id), std::max(last.Tasks[id], 1)) << id;
      EXPECT_LT(segment.Tasks.at(id), 100) << id << " can't be read in its ring";
    }
    last = segment;
  }
}

TEST_F(GoalsContentTest, EverySecretLevelComesOnce) {
  const Packs packs = Answer<Packs>("tdg-content");
  std::set<std::string> levels;
  std::size_t count = 0;
  int sequence = 0;
  for (const Pack& pack : packs.content) {
    EXPECT_EQ(pack.sequence, ++sequence);
    const std::vector<std::string> ids = Read<Levels>(pack, "Content").Content;
    count += ids.size();
    levels.insert(ids.begin(), ids.end());
  }
  EXPECT_EQ(packs.max_sequence, sequence);
  // The set holds each id once, so it is smaller than the count as soon as one id is repeated,
  // within a pack or across packs.
  EXPECT_EQ(levels.size(), count);
  EXPECT_EQ(count, 400u);
}

}  // namespace
