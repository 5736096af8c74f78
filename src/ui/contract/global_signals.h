#pragma once
#include "core/util/signal.h"
#include "puzzle/contract/level_meta_info.h"

namespace ui {

// The places that the tab bar leads to.
enum class TabBarButtonType {
  Empty,
  Main,
  DailyChallenge,
  Statistic,
  CustomButton1,
  CustomButton2,
  CustomButton3,
};

// What the whole game may want to hear. One of them lives in the project's container.
struct GlobalSignals {
  core::Signal<puzzle::LevelResolvedData> LevelResolved;  // a level was won
  core::Signal<TabBarButtonType> MainTabChanged;          // the player has gone to another tab
};

}  // namespace ui
