/*
 * Rounds the played time to whole seconds through TimeUtil, leaving TimePlayed itself as it is.
 */
#include "puzzle/model/level_statistics.h"

#include "puzzle/progress/game_helpers.h"

namespace puzzle {

int LevelStatistics::Time1S() const {
  return static_cast<int>(TimeUtil::RoundToSeconds(TimePlayed));
}

}  // namespace puzzle
