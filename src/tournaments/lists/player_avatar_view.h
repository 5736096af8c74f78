#pragma once
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/template_component.h"

namespace tournaments {

// The picture of a player in his row. A game that has such pictures derives its own view; this one
// is an empty place.
class PlayerAvatarView : public engine::Component {
 public:
  virtual void SetAvatar(const engine::Sprite&) {}
  virtual void Init(int /*stage*/) {}
};
inline const bool PlayerAvatarViewKnown = engine::Know<PlayerAvatarView>();

}  // namespace tournaments
