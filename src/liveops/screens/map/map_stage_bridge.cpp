/*
 * Moves the lock and the clouds over a bridge and keeps whether the way is free; Setup has to come
 * before SetClouds, which places both clouds from the X that Setup reads.
 */
#include "liveops/screens/map/map_stage_bridge.h"

#include "ui/localization/localized.h"

namespace liveops {
namespace {

using engine::Ease;

constexpr float Seconds = 0.3f;  // a step of the lock

}  // namespace

void MapStageBridge::Setup(int nextStage, int stages) {
  _label->SetText(ui::Localized(nextStage) + "/" + ui::Localized(stages));
  // Read from the right cloud alone, as the left one mirrors it, and before SetClouds has moved
  // it.
  _cloudX = _rightCloud->Position().X;
}

void MapStageBridge::SetUnlocked() {
  _isUnlocked = true;
  _locker->Owner().SetActive(false);
}

engine::Tween MapStageBridge::MoveLock() {
  constexpr float Rise = 30, Aside = 60;
  engine::Node& lock = _locker->Owner();
  // Set before the tweens run, so IsUnlocked is true while the lock still moves.
  _isUnlocked = true;
  return engine::Sequence(this)
      .Append(MoveYTo(lock, lock.Position().Y + Rise, Seconds).Ease(Ease::InOutQuad))
      .Append(MoveXTo(lock, lock.Position().X + Aside, Seconds).Ease(Ease::InOutQuad));
}

engine::Tween MapStageBridge::FadeLock() {
  return FadeTo(*_locker, 0, Seconds).Ease(Ease::InOutQuad).Then([this] { SetUnlocked(); });
}

void MapStageBridge::SetClouds(float away) {
  _leftCloud->SetX(-_cloudX - away);
  _rightCloud->SetX(_cloudX + away);
}

}  // namespace liveops
