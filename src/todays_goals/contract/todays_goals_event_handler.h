#pragma once
#include "engine/base/event.h"

namespace todays_goals {

// What a goal can be about. Sent by name.
enum class TodaysGoalsEvents {
  tg_any_lvls,
  tg_regular_lvls,
  tg_dc_lvls,
  tg_liveops_lvls,
  tg_fill_blocks,
  tg_fill_h_line,
  tg_fill_v_line,
  tg_fill_square_3x3,
  tg_use_hints,
  tg_lvls_nohints,
};

// Tells the goals what has happened, when there are any.
struct TodaysGoalsEventHandler {
  static inline engine::Event<TodaysGoalsEvents, int> OnTriggerEvent;

  static void TriggerCustomEvent(TodaysGoalsEvents event, int count) {
    OnTriggerEvent.Raise(event, count);
  }
};

}  // namespace todays_goals
