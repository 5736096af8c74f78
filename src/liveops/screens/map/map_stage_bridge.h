#pragma once
#include "engine/ui/components.h"

namespace liveops {

// Over the bridge between two stages: a lock, and clouds from both sides. Behind the lock is the
// next stage.
class MapStageBridge : public engine::Component {
 public:
  void Setup(int nextStage, int stages);
  bool IsUnlocked() const { return _isUnlocked; }
  void SetUnlocked();

  // The lock rises and goes aside. Then the way is free, and the lock fades.
  engine::Tween MoveLock();
  engine::Tween FadeLock();
  // How far the clouds are from where a locked bridge has them, on both sides.
  void SetClouds(float away);

 private:
  engine::Ref<engine::CanvasGroup> _locker;
  engine::Ref<engine::Text> _label;
  engine::Ref<engine::Node> _leftCloud, _rightCloud;

  bool _isUnlocked = false;
  float _cloudX = 0;

 public:
  using Described = engine::Fields<&MapStageBridge::_locker, &MapStageBridge::_label,
                                   &MapStageBridge::_leftCloud, &MapStageBridge::_rightCloud>;
};
inline const bool MapStageBridgeKnown = engine::Know<MapStageBridge>();

}  // namespace liveops
