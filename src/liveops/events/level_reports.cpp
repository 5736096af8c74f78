/*
 * Carries the game's level signals to the present event and to the level reports. The constructor
 * subscribes a handler to each of four signals; a handler takes a shared hold of the present event
 * and does nothing when there is none. It changes the event first and reports second, with
 * Describe gathering what a report says of a level. Bare progress changes the event without a
 * report.
 */
#include "liveops/events/level_reports.h"

#include <algorithm>
#include <cmath>

#include "core/util/text_format.h"
#include "liveops/events/live_ops_analytics.h"
#include "liveops/events/live_ops_constants.h"
#include "liveops/events/live_ops_stage_based_event.h"

namespace liveops {
namespace {

using Steps = LiveOpsConstants::OnBoarding;

// Where it stands on the event's screen: column and row, from 1.
std::string LocationOf(const LiveOpsEvent& event, const LiveOpsLevel* level) {
  if (!level) return "0,0";
  if (event.EventType() == LiveOpsEventType::map) return core::Format("1,{0}", level->LevelNum);
  const auto levels = event.Implementation().GetLevels(level->Stage);
  const auto found = std::ranges::find(levels, level->LevelId, &LiveOpsLevel::LevelId);
  const int index = static_cast<int>(found - levels.begin());
  // Levels of a stage fill the rows of a near-square grid, whose width is the rounded square root
  // of their number: 9 levels give 3, and index 5 then gives "3,2"; 12 levels also give 3, in four
  // rows. The width is at least 1, or an empty list would lead to a division by zero below.
  const int side =
      std::max(1, static_cast<int>(std::lrint(std::sqrt(static_cast<double>(levels.size())))));
  return core::Format("{0},{1}", index % side + 1, index / side + 1);
}

LiveOpsAnalytics::Level Describe(const LiveOpsEvent& event, const std::string& levelId, int stage) {
  const LiveOpsLevel* level = event.Implementation().GetLevel(levelId);
  // A level the event does not know is still reported, with -1 for number and difficulty and "0,0"
  // for its place. Stage -1 leaves the id as it is; stage 2 turns "a" into "a_2".
  return {.Number = level ? level->LevelNum : -1,
          .LevelId = stage == -1 ? levelId : core::Format("{0}_{1}", levelId, stage),
          .Difficulty = level ? level->Difficulty : -1,
          .Location = LocationOf(event, level),
          .Segment = event.SegmentId()};
}

}  // namespace

// Keeps a reference to current, which must therefore outlive this object.
LevelReports::LevelReports(ILiveOpsAppStateSender& game, const PresentEvent& current)
    : _current(current) {
  game.LiveOpsLevelStarted.Add<&LevelReports::OnStarted>(this);
  game.LiveOpsLevelProgressChanged.Add<&LevelReports::OnProgress>(this);
  game.LiveOpsLevelComplete.Add<&LevelReports::OnComplete>(this);
  game.LiveOpsLevelFailed.Add<&LevelReports::OnFailed>(this);
}

// The event may end with what it hears, so it is held until all is told.

void LevelReports::OnStarted(const std::string& levelId, int stage) {
  const auto event = _current.Shared();
  if (!event) return;
  event->AddOnBoardingStep(Steps::GameStart);
  LiveOpsAnalytics::LiveOpsLevelStart(event->Config(), Describe(*event, levelId, stage));
}

void LevelReports::OnProgress(const std::string& levelId, float progress) {
  if (const auto event = _current.Shared()) event->SetLevelProgress(levelId, progress);
}

void LevelReports::OnComplete(const std::string& levelId, float progress, int seconds,
                              const Boosters& boosters, int stage) {
  const auto event = _current.Shared();
  if (!event) return;
  event->AddOnBoardingStep(Steps::GameFinish);
  if (progress < 1)
    event->SetLevelProgress(levelId, progress);
  else
    event->SetLevelComplete(levelId);
  LiveOpsAnalytics::LiveOpsLevelFinish(event->Config(), Describe(*event, levelId, stage), seconds,
                                       boosters);
}

void LevelReports::OnFailed(const std::string& levelId, float progress, int seconds, int stage) {
  const auto event = _current.Shared();
  if (!event) return;
  event->SetLevelProgress(levelId, progress);
  LiveOpsAnalytics::LiveOpsLevelLose(event->Config(), Describe(*event, levelId, stage), seconds);
  // Comes after the report, which thus describes the event as it was before this update.
  event->UpdateState(false);
}

}  // namespace liveops
