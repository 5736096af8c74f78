#pragma once
#include "awards/pictures/award_graphics_loader.h"
#include "awards/pictures/i_award_sprites.h"
#include "awards/pictures/i_sprite_service.h"
#include "engine/base/worker.h"

namespace awards {

// Some awards have a picture of their own, a resource; those of events lie in packages.
class AwardSprites : public IAwardSprites {
 public:
  AwardSprites(ISpriteService& resources, GraphicsPackages& packages, AwardGraphicsLoader& loader);

  using Callback = std::function<void(const engine::Sprite&)>;
  void GetAwardSpriteAsync(const AwardMeta& award, Callback callback) override;

 private:
  void OnLoaded(const std::string& id);
  void OnFailed(const std::string& id);
  void Read(const std::string& id, const GraphicsPackages::Place& place);
  void Answer(const std::string& id, const engine::Sprite& sprite);

  ISpriteService& _resources;
  GraphicsPackages& _packages;
  AwardGraphicsLoader& _loader;
  // Those who wait for pictures out of packages, by the awards' ids.
  std::map<std::string, std::vector<Callback>> _pending;
  engine::Worker _worker;
};

}  // namespace awards
