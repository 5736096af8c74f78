/*
 * Finds the pictures of awards for whoever asks. Awards with a resource id, and those that are not
 * of events, go to the sprite service; the rest are looked up in the packages on the disk. Their
 * callers wait in _pending until a finished read or a failure leads to Answer. Files are read on a
 * worker, and the result goes back to the main thread before _pending is touched.
 */
#include "awards/pictures/award_sprites.h"

#include "awards/pictures/pvr_sprite.h"
#include "core/util/main_thread_dispatcher.h"

namespace awards {

using engine::Sprite;

AwardSprites::AwardSprites(ISpriteService& resources, GraphicsPackages& packages,
                           AwardGraphicsLoader& loader)
    : _resources(resources), _packages(packages), _loader(loader) {
  loader.AwardLoaded.Add<&AwardSprites::OnLoaded>(this);
  loader.AwardLoadFail.Add<&AwardSprites::OnFailed>(this);
}

void AwardSprites::GetAwardSpriteAsync(const AwardMeta& award, Callback callback) {
  if (award.award_type != AwardType::Event || !award.resource_id.empty()) {
    const auto fail = [self = engine::Ref(this), type = award.award_type, id = award.id, callback] {
      if (self) self->AwardLoadFail.Raise(type, id);
      callback({});
    };
    return _resources.ProvideTolmSprite(award.resource_id, callback, fail);
  }
  // The entry stays until Answer, so with a package at hand the first caller starts Read and a
  // second one just joins the wait.
  auto& waiting = _pending[award.id];
  waiting.push_back(std::move(callback));
  if (const auto place = _packages.GetPath(award.id)) {
    if (waiting.size() == 1) Read(award.id, *place);  // else it is being read
  } else if (!_loader.IsReachable() || !_loader.AwardInLoadOrQueue(award.id)) {
    OnFailed(award.id);
  }
}

void AwardSprites::OnLoaded(const std::string& id) {
  const auto place = _packages.GetPath(id);
  if (place && _pending.contains(id)) Read(id, *place);
  AwardLoaded.Raise(id);
}

void AwardSprites::OnFailed(const std::string& id) {
  Answer(id, {});
  AwardLoadFail.Raise(AwardType::Event, id);
}

// A package without the picture that it should have is fetched anew some time.
void AwardSprites::Read(const std::string& id, const GraphicsPackages::Place& place) {
  _worker.Do([self = engine::Ref(this), id, place] {
    const auto pixels = ReadPvrPicture(place.File, place.Hash);
    core::MainThreadDispatcher::EnqueueStatic([=] {
      if (!self) return;
      if (pixels) return self->Answer(id, ToSprite(pixels));
      // Dropped before the waiters are told, so that one who asks again from its callback is not
      // sent to the same file.
      self->_packages.Drop(place.PackageId);
      self->OnFailed(id);
    });
  });
}

void AwardSprites::Answer(const std::string& id, const Sprite& sprite) {
  // Taken out of the map first: a callback may ask for the same award again, which opens a new
  // entry.
  const auto pending = _pending.extract(id);
  if (!pending) return;
  for (const Callback& tell : pending.mapped()) tell(sprite);
}

}  // namespace awards
