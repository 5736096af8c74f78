/*
 * Shows an award's picture, a pulsing placeholder while it is slow to come, or an icon when it
 * can't be had. Show and AwardLoaded both lead to Request, whose answer ends in OnSprite. The
 * counter _request ties an answer to its request: Clear and each new Request raise it, so late
 * answers are dropped.
 */
#include "awards/screen/award_picture.h"

#include "awards/pictures/i_award_sprites.h"
#include "core/container/project_context.h"

namespace awards {

namespace {

constexpr float Patience = 0.3f;  // seconds; what comes sooner needs nothing in its place
// One way of the pulse: from 1 down to 0.4, then as long back.
constexpr float Breath = 0.8f;    // seconds

}  // namespace

void AwardPicture::OnCreate() {
  core::Service<IAwardSprites>().AwardLoaded.Add<&AwardPicture::OnAwardLoaded>(this);
}

void AwardPicture::Show(const AwardMeta& award) {
  // The same award is asked for again if its picture isn't shown, as after a failure.
  if (IsShown() && award.resource_id == _award.resource_id && award.id == _award.id) return;
  Clear();
  _award = award;
  Request();
}

void AwardPicture::Clear() {
  ++_request;
  _wait.Kill();
  _award = {};
  SetSprite({});
  _skeleton->Owner().SetActive(false);
  _noWifiIcon->SetActive(false);
}

void AwardPicture::Request() {
  const int request = ++_request;
  _wait.Kill();
  // Started before the picture is asked for, because the answer may come within that call and
  // OnSprite must find the pulse to stop it.
  _wait = FadeTo(*_skeleton, 0.4f, Breath)
              .From(1)
              .Delay(Patience)
              .Ease(engine::Ease::InOutSine)
              .Loops(-1, engine::Tween::Loop::YoYo)
              .OnStart([this] {
                _noWifiIcon->SetActive(false);
                _skeleton->Owner().SetActive(true);
              });
  core::Service<IAwardSprites>().GetAwardSpriteAsync(
      _award, [self = engine::Ref(this), request](const engine::Sprite& sprite) {
        if (self && self->_request == request) self->OnSprite(sprite);
      });
}

void AwardPicture::SetSprite(const engine::Sprite& sprite) {
  _icon->SetSprite(sprite);
  _icon->Owner().SetActive(static_cast<bool>(sprite));
  if (_rim) _rim->SetActive(_hasRim && sprite);
}

void AwardPicture::OnSprite(const engine::Sprite& sprite) {
  _wait.Kill();
  SetSprite(sprite);
  // The pulse may have been stopped halfway, say at 0.6, and the placeholder stays in view when
  // there is no picture.
  _skeleton->SetAlpha(1);
  _skeleton->Owner().SetActive(!sprite);
  _noWifiIcon->SetActive(!sprite);
}

void AwardPicture::OnAwardLoaded(const std::string& id) {
  // This can come while an earlier request still waits; the new one outdates it, and just the
  // newer answer is used.
  if (id == _award.id && !IsShown()) Request();
}

}  // namespace awards
