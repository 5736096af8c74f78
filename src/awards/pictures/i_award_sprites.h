#pragma once
#include <functional>

#include "awards/contract/award.h"
#include "engine/base/event.h"
#include "engine/draw/pictures/sprite.h"

namespace awards {

// The pictures of cups and medals.
class IAwardSprites : public engine::Trackable {
 public:
  engine::Event<const std::string&> AwardLoaded;               // its picture can be had now
  engine::Event<AwardType, const std::string&> AwardLoadFail;  // and now it can't

  // Answers at once when the picture is there; with an empty one when it can't be had.
  virtual void GetAwardSpriteAsync(const AwardMeta& award,
                                   std::function<void(const engine::Sprite&)> callback) = 0;
};

}  // namespace awards
