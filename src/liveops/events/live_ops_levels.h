#pragma once
#include <string>
#include <vector>

#include "engine/base/type_info.h"

namespace engine {
class Node;
}

namespace liveops {

// The levels of an event as its package of levels has them, with short names.
struct LiveOpsSequenceLevel {
  int S = 0;  // the stage, from 0
  int D = 0;  // the difficulty, from 1: Easy, Medium, Hard, Expert, Fast, Giant, Evil
  std::string Id;

  using Described =
      engine::Fields<&LiveOpsSequenceLevel::S, &LiveOpsSequenceLevel::D, &LiveOpsSequenceLevel::Id>;
};

// What comes with the completed level of that count.
struct LiveOpsSequenceReward {
  std::string Award;
  std::string type;  // "award", or a LiveOpsRewardType
  int level = 0;
  int value = 0;  // which of the event's awards, from 0; or how many

  using Described = engine::Fields<&LiveOpsSequenceReward::Award, &LiveOpsSequenceReward::type,
                                   &LiveOpsSequenceReward::level, &LiveOpsSequenceReward::value>;
};

struct LiveOpsSequence {
  std::vector<LiveOpsSequenceLevel> Levels;
  std::vector<LiveOpsSequenceReward> Rewards;

  using Described = engine::Fields<&LiveOpsSequence::Levels, &LiveOpsSequence::Rewards>;
};

enum class LiveOpsLevelState { Locked, Unlocked, Played, Complete };

// The same as a map shows it.
enum class MapLevelStateType { Hidden, Locked, Current, Done };
constexpr MapLevelStateType ToMapType(LiveOpsLevelState state) {
  if (state == LiveOpsLevelState::Complete) return MapLevelStateType::Done;
  return state == LiveOpsLevelState::Locked ? MapLevelStateType::Locked
                                            : MapLevelStateType::Current;
}

// A level, and how far the player is with it.
struct LiveOpsLevel {
  int Stage = 0;
  int Difficulty = 0;  // from 1
  int LevelNum = 0;    // its place in the event, from 1
  LiveOpsLevelState State = LiveOpsLevelState::Unlocked;
  float Progress = 0;  // 0 to 1
  std::string LevelId;
  std::string ProgressData;

  using Described =
      engine::Fields<&LiveOpsLevel::Stage, &LiveOpsLevel::Difficulty, &LiveOpsLevel::LevelNum,
                     &LiveOpsLevel::State, &LiveOpsLevel::Progress, &LiveOpsLevel::LevelId,
                     &LiveOpsLevel::ProgressData>;
};

int CountSolved(const std::vector<LiveOpsLevel>& levels);

// All levels of an event, in their order. Maps and postcards are kept apart.
struct LiveOpsStageBasedProgress {
  std::string Version;  // of the package of levels that it was made from
  std::vector<LiveOpsLevel> Levels;
  std::vector<LiveOpsSequenceReward> Rewards;

  // Takes over what another copy is further with. True when anything changed.
  bool Merge(const LiveOpsStageBasedProgress& other);

  using Described =
      engine::Fields<&LiveOpsStageBasedProgress::Version, &LiveOpsStageBasedProgress::Levels,
                     &LiveOpsStageBasedProgress::Rewards>;
};
struct MapProgress : LiveOpsStageBasedProgress {
  using Described = engine::Extends<LiveOpsStageBasedProgress>;
};
struct LiveOpsPostcardLevelsProgress : LiveOpsStageBasedProgress {
  using Described = engine::Extends<LiveOpsStageBasedProgress>;
};

// A level that the player wants to play.
struct PlayRequestData {
  int LevelPackId = 0;
  std::string LevelId;
  int LevelNum = 0;
  int Difficulty = 0;  // from 1
  float LevelProgress = 0;
  engine::Node* PlayButton = nullptr;  // on tablets a question opens beside it
};

}  // namespace liveops
