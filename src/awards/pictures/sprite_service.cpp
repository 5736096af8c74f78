/*
 * Turns resources of the content service into sprites and shares each among all who ask while it
 * is in use. A request is answered from _loaded if the sprite still lives, else it joins or opens
 * an entry in _pending, and Load asks for the file. Bundles are opened right in OnPath and
 * packages on a worker; both ways end in Finish, which tells the waiters or goes on to Fail.
 */
#include "awards/pictures/sprite_service.h"

#include "awards/pictures/pvr_sprite.h"
#include "core/packages/asset_bundle.h"
#include "core/util/main_thread_dispatcher.h"

namespace awards {

using engine::Sprite;

void SpriteService::ProvideTolmSprite(const std::string& resourceId, OnSprite onSuccess,
                                      std::function<void()> onFailed) {
  if (resourceId.empty()) return onFailed ? onFailed() : void();
  // The map holds weak pointers, so a sprite that nobody keeps any more fails to lock here and is
  // loaded again.
  if (const auto loaded = _loaded.find(resourceId); loaded != _loaded.end())
    if (const Sprite sprite(loaded->second.lock()); sprite) return onSuccess(sprite);
  // Must be asked before the next line, which creates the entry.
  const bool isNew = !_pending.contains(resourceId);
  TolmSpriteRequest& request = _pending[resourceId];
  request.OnSuccess.push_back(std::move(onSuccess));
  if (onFailed) request.OnFailed.push_back(std::move(onFailed));
  if (isNew) Load(resourceId);
}

void SpriteService::CacheTolmSprite(const std::string& resourceId) {
  // An entry without waiters marks the fetch as under way; a caller who comes before it ends joins
  // it instead of starting another.
  if (!resourceId.empty() && _pending.try_emplace(resourceId).second) Load(resourceId);
}

void SpriteService::Load(const std::string& id) {
  const engine::Ref self(this);
  const auto onPath = [=](const std::string& path) {
    if (self) self->OnPath(id, path);
  };
  const auto onFailed = [=] {
    if (self) self->Fail(id);
  };
  _content.GetResourcePath(id, {onPath, onFailed, onPath}, 0);
}

void SpriteService::OnPath(const std::string& id, const std::string& path) {
  const auto request = _pending.find(id);
  if (request == _pending.end()) return;
  // The resource was only to be fetched, so it isn't opened, and damage in it shows when somebody
  // asks for the picture.
  if (request->second.OnSuccess.empty()) {
    _pending.erase(request);
    return;
  }
  auto bundle = core::AssetBundle::Open(std::filesystem::path(path));
  if (!bundle) return ReadOnWorker(id, path);
  const auto picture = bundle->Load("Sprite");
  Finish(id, picture ? Sprite::FromFileContent(*picture) : Sprite());
}

// Packages hold pictures for graphics chips, which take a while to read.
void SpriteService::ReadOnWorker(const std::string& id, const std::string& path) {
  _worker.Do([self = engine::Ref(this), id, path] {
    const auto pixels = ReadPvrPicture(path, "texture");
    core::MainThreadDispatcher::EnqueueStatic([=] {
      if (self) self->Finish(id, ToSprite(pixels));
    });
  });
}

void SpriteService::Finish(const std::string& id, const Sprite& sprite) {
  if (!sprite) {
    // Forgotten before the waiters hear of it, so one who asks again from its callback gets a new
    // copy.
    _content.InvalidateResource(id);
    return Fail(id);
  }
  _loaded[id] = sprite.Content();
  // The entry is out of the map before the calls, as a callback may ask for the same id and change
  // _pending.
  const auto request = _pending.extract(id);
  if (request)
    for (const OnSprite& tell : request.mapped().OnSuccess) tell(sprite);
}

void SpriteService::Fail(const std::string& id) {
  const auto request = _pending.extract(id);
  if (request)
    for (const auto& tell : request.mapped().OnFailed) tell();
}

}  // namespace awards
