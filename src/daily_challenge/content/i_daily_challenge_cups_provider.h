#pragma once
#include <functional>
#include <string>

#include "engine/base/event.h"
#include "engine/draw/pictures/sprite.h"

namespace daily_challenge {

// Has the pictures of the months' cups, by their content ids. Before it is inited it answers
// nothing at all.
class IDailyChallengeCupsProvider {
 public:
  virtual ~IDailyChallengeCupsProvider() = default;

  virtual bool Inited() const = 0;
  engine::Event<> OnInited;

  // Fetches a picture that will be wanted.
  virtual void CacheCupSprite(const std::string& tolmId) = 0;
  // Calls one of the two.
  virtual void ProvideCupSprite(const std::string& cupTolmResourceID,
                                std::function<void(const engine::Sprite&)> callback,
                                std::function<void()> onFailed) = 0;
};

}  // namespace daily_challenge
