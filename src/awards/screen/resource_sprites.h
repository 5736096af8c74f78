#pragma once
#include "awards/contract/i_award_sprites.h"
#include "awards/contract/i_sprite_service.h"

namespace awards {

// For awards whose picture is a resource of its own, as all cups are.
class ResourceSprites : public IAwardSprites {
 public:
  explicit ResourceSprites(ISpriteService& sprites) : _sprites(sprites) {}

  void GetAwardSpriteAsync(const AwardMeta& award,
                           std::function<void(const engine::Sprite&)> callback) override {
    const auto fail = [self = engine::Ref(this), type = award.award_type, id = award.id, callback] {
      if (self) self->AwardLoadFail.Raise(type, id);
      callback({});
    };
    _sprites.ProvideTolmSprite(award.resource_id, callback, fail, true);
  }

 private:
  ISpriteService& _sprites;
};

}  // namespace awards
