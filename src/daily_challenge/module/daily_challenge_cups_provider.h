/*
 * Passes each request for a cup picture straight on to the sprite service and keeps no pictures or
 * state of its own.
 */
#pragma once
#include "awards/pictures/i_sprite_service.h"
#include "daily_challenge/content/i_daily_challenge_cups_provider.h"

namespace daily_challenge {

// Cups are bundles of the content service.
class DailyChallengeCupsProvider : public IDailyChallengeCupsProvider {
 public:
  explicit DailyChallengeCupsProvider(awards::ISpriteService& sprites) : _sprites(sprites) {}

  bool Inited() const override { return true; }
  void CacheCupSprite(const std::string& tolmId) override { _sprites.CacheTolmSprite(tolmId); }
  void ProvideCupSprite(const std::string& cupTolmResourceID,
                        std::function<void(const engine::Sprite&)> callback,
                        std::function<void()> onFailed) override {
    _sprites.ProvideTolmSprite(cupTolmResourceID, std::move(callback), std::move(onFailed));
  }

 private:
  // A plain reference, so the sprite service has to outlive this object; Install binds the service
  // before it builds the provider.
  awards::ISpriteService& _sprites;
};

}  // namespace daily_challenge
