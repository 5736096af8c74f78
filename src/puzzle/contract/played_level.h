#pragma once
#include <memory>

#include "puzzle/contract/level_meta_info.h"

namespace puzzle {

struct LevelConfig;
class LevelData;
class IBoardModel;

// A level that is played, whole. Whoever still has something to do with it keeps it, also when its
// board has gone: what a player earns too late goes into the saved level.
struct PlayedLevel {
  std::shared_ptr<const LevelConfig> Config;
  std::shared_ptr<const ILevelMetaInfo> Meta;  // null: an ordinary level
  std::shared_ptr<LevelData> Data;             // a new level gets it with its board
  std::shared_ptr<IBoardModel> Model;          // the rules, over all of these
};

}  // namespace puzzle
