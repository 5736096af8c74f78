#pragma once
#include "engine/base/event.h"

namespace daily_challenge {

// What the start screen hears of the banner of today's challenge.
class IDcBanner {
 public:
  virtual ~IDcBanner() = default;

  // Pressed: with true it opens the calendar, as today's challenge is solved; else the challenge.
  engine::Event<bool> BannerClick;
};

}  // namespace daily_challenge
