#pragma once
#include "core/container/project_context.h"

namespace board {

// Whether the game offers fast input: a number first, then the cells it goes to.
class FastModeHelper {
 public:
  virtual ~FastModeHelper() = default;

  static bool IsEnabled() {
    const auto* helper = core::FindService<FastModeHelper>();
    return helper && helper->IsFastModeEnabled();
  }

 protected:
  virtual bool IsFastModeEnabled() const = 0;
};

}  // namespace board
