#pragma once
#include "engine/base/event.h"

namespace awards {

// The cups and medals that the player has won. This class itself has none, and no screen for them.
class IAwardsManager : public engine::Trackable {
 public:
  engine::Event<> UnwatchedCountChanged;
  virtual int GetTotalUnwatched() const { return 0; }  // won, and not looked at yet

  virtual bool HasScreen() const { return false; }
  // Opens it over the present window: a pop-up on tablets, a page that rises from below on phones.
  virtual void OpenScreen() {}
};

}  // namespace awards
