#pragma once
#include <functional>
#include <string>

#include "engine/draw/pictures/sprite.h"

namespace awards {

// Pictures from the content service, by their ids. Whoever asks for the same one gets the same; it
// is freed with its last copy.
class ISpriteService {
 public:
  using OnSprite = std::function<void(const engine::Sprite&)>;

  virtual ~ISpriteService() = default;

  // Calls one of the two, at once when the picture is there already. The resource is a bundle with
  // a sprite, or a package whose "texture" is a PVR picture.
  virtual void ProvideTolmSprite(const std::string& resourceId, OnSprite onSuccess,
                                 std::function<void()> onFailed) = 0;
  // Fetches a resource that will be wanted.
  virtual void CacheTolmSprite(const std::string& resourceId) = 0;
};

}  // namespace awards
