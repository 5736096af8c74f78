#pragma once
#include "engine/base/event.h"
#include "puzzle/contract/level_meta_info.h"

namespace puzzle {

struct LevelConfig;
struct LevelStatistics;

// Tells the whole game how a level goes. What comes with an event is the running level's own: copy
// what you keep. The kind of level may be null: an ordinary one.
class LevelEventsProvider : public engine::Trackable {
 public:
  using Meta = const ILevelMetaInfo*;
  engine::Event<Meta, const LevelConfig&> LevelStarted;  // new ones, not continued ones
  engine::Event<bool, Meta, const LevelConfig&, const LevelStatistics&> LevelFinished;
  engine::Event<Meta> SecondChance;

  void OnLevelStarted(Meta meta, const LevelConfig& config) { LevelStarted.Raise(meta, config); }
  void OnLevelFinished(bool isWin, Meta meta, const LevelConfig& config,
                       const LevelStatistics& statistics) {
    LevelFinished.Raise(isWin, meta, config, statistics);
  }
  void OnSecondChance(Meta meta) { SecondChance.Raise(meta); }
};

}  // namespace puzzle
