#pragma once
#include <functional>

#include "engine/base/date_time.h"
#include "engine/draw/pictures/sprite.h"

namespace daily_challenge {

// Has pictures of the days' levels, for a calendar that shows them. They are square. A game may do
// without.
class IDailyChallengeLevelPreviewProvider {
 public:
  virtual ~IDailyChallengeLevelPreviewProvider() = default;

  // Answers now or later, or never when there is none.
  virtual void GetCalendarDayLevelPreview(
      const engine::DateTime& day, std::function<void(const engine::Sprite&)> onComplete) = 0;
  // The same as large as on the win screen, from where it flies home.
  virtual void GetWinScreenLevelPreview(const engine::DateTime& day,
                                        std::function<void(const engine::Sprite&)> onComplete) = 0;
};

}  // namespace daily_challenge
