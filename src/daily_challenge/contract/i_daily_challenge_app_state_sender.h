#pragma once
#include "engine/base/event.h"

namespace daily_challenge {

// What the daily challenges hear of the game, and ask of it.
class IDailyChallengeAppStateSender {
 public:
  virtual ~IDailyChallengeAppStateSender() = default;

  engine::Event<> SessionChanged;  // a new session of the player has begun
};

}  // namespace daily_challenge
