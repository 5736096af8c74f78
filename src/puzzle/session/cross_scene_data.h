#pragma once
#include <memory>
#include <string>

#include "puzzle/contract/level_meta_info.h"
#include "puzzle/model/level_data.h"

namespace puzzle {

// What one scene leaves for the next: above all the level that is to be played. Each start writes
// what it needs and leaves the rest.
class CrossSceneData {
 public:
  std::shared_ptr<const LevelConfig> Config;
  std::shared_ptr<LevelData> Data;  // a saved state to go on with; null for a new level

  bool IsShownCrossPromoOnStart = false;
  bool GameStartedFromCalendar = false;  // the day's level was: back leads there again
  std::string StartingGameWindowId;      // the window that started the level
  bool IsPause = false;                  // the level opens paused
  std::string From;                      // what the game screen was opened from

  // The kind of level, and that of the one last started by the player.
  const std::shared_ptr<const ILevelMetaInfo>& LevelMetaInfo() const { return _levelMetaInfo; }
  void SetLevelMetaInfo(std::shared_ptr<const ILevelMetaInfo> meta) {
    _levelMetaInfo = std::move(meta);
    FirstLevelType = ToGameType(_levelMetaInfo.get());
  }
  GameType FirstLevelType = GameType::Default;

 private:
  std::shared_ptr<const ILevelMetaInfo> _levelMetaInfo;
};

}  // namespace puzzle
