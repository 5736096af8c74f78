#pragma once
#include <map>
#include <vector>

#include "awards/pictures/i_sprite_service.h"
#include "core/tolm/resources_provider.h"
#include "engine/base/worker.h"

namespace awards {

// A resource that turns out to be no picture is forgotten, so that the next request fetches it
// anew.
class SpriteService : public engine::Trackable, public ISpriteService {
 public:
  explicit SpriteService(core::ResourcesProvider& content) : _content(content) {}

  void ProvideTolmSprite(const std::string& resourceId, OnSprite onSuccess,
                         std::function<void()> onFailed) override;
  void CacheTolmSprite(const std::string& resourceId) override;

 private:
  // Those who wait for a resource. Nobody waits for one that is only fetched.
  struct TolmSpriteRequest {
    std::vector<OnSprite> OnSuccess;
    std::vector<std::function<void()>> OnFailed;
  };

  void Load(const std::string& id);
  void OnPath(const std::string& id, const std::string& path);
  void ReadOnWorker(const std::string& id, const std::string& path);
  void Finish(const std::string& id, const engine::Sprite& sprite);
  void Fail(const std::string& id);

  core::ResourcesProvider& _content;
  std::map<std::string, std::weak_ptr<engine::SpriteContent>> _loaded;
  std::map<std::string, TolmSpriteRequest> _pending;
  engine::Worker _worker;
};

}  // namespace awards
