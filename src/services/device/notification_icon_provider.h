#pragma once
#include <stdexcept>

#include "core/util/text_extensions.h"
#include "puzzle/contract/level_meta_info.h"

namespace services {

// Which picture stands beside the game's reminders.
struct NotificationIconProvider {
  // Every kind of sudoku has its own, such as "ic_killer". Others are an exception.
  static std::string GetNotificationIconName(
      puzzle::GameMode mode = puzzle::GameModeHelper::CurrentGameMode) {
    if (mode < puzzle::GameMode::Classic || mode > puzzle::GameMode::EvenOdd)
      throw std::out_of_range("CurrentGameMode");
    return "ic_" + core::ToLower(engine::EnumName(mode));
  }
};

}  // namespace services
