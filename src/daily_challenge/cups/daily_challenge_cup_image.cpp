#include "daily_challenge/cups/daily_challenge_cup_image.h"

#include "core/container/project_context.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"

namespace daily_challenge {

using Cup = DailyChallengeCupImage;

void Cup::LoadCupSprite(const engine::DateTime& month, bool) {
  _month = month;
  const auto show = [self = engine::Ref(this)](const engine::Sprite& sprite,
                                               const engine::DateTime& date) {
    if (!self || date != self->_month) return;
    self->_image->SetSprite(sprite);
    self->CupImageStateChanged.Raise(true);
  };
  core::Service<DailyChallengeResourceManager>().LoadQpkCupSprite(
      month, show, [](bool) {}, false);
}

void Cup::ClearCupSprite() { _image->SetSprite({}); }

}  // namespace daily_challenge
