/*
 * Writes seconds as clock text, rounding before the split so that 59.5 gives 01:00, not 00:60.
 */
#include "board/status_bar/timer_text.h"

#include "core/util/text_format.h"
#include "puzzle/progress/game_helpers.h"

namespace board {

std::string TimerText(float seconds) {
  const int whole = static_cast<int>(puzzle::TimeUtil::RoundToSeconds(seconds));
  return core::Format("{0:00}:{1:00}", whole / 60, whole % 60);
}

}  // namespace board
