#pragma once
#include <cmath>
#include <string>

#include "puzzle/contract/level_meta_info.h"

namespace liveops {

// A level of an event. It may take several games in a row.
struct LiveOpsLevelInfo : puzzle::ILevelMetaInfo {
  int EventId = 0;
  std::string LOLevelId;
  int LOLevelNum = 0;  // its place in the event, from 1
  int Stage = 0;
  int GLevelsCount = 1;       // the games that it takes
  float LOLevelProgress = 0;  // 0 to 1, when this game began

  puzzle::GameType GameType() const override { return puzzle::GameType::LiveOps; }

  // How far the level is when this game is so far; both 0 to 1.
  float CalcNewLOLevelProgress(float gameProgress) const {
    const float completed = std::floor(LOLevelProgress * float(GLevelsCount));
    return (completed + gameProgress) / float(GLevelsCount);
  }
};

}  // namespace liveops
