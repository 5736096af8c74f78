#pragma once
#include "engine/device/system.h"

namespace services {

class IScreenAutoLockStateProvider {
 public:
  virtual ~IScreenAutoLockStateProvider() = default;
  virtual bool IsAutoLockEnabled() const = 0;
};

class IScreenAutoLockAdapter {
 public:
  virtual ~IScreenAutoLockAdapter() = default;
  // Whether the screen may go dark by itself while the game runs.
  virtual void SetState(bool autoLock) = 0;
};

class ScreenAutoLockAdapter : public IScreenAutoLockAdapter, public IScreenAutoLockStateProvider {
 public:
  void SetState(bool autoLock) override {
    _isAutoLockEnabled = autoLock;
    UpdateScreenState(autoLock);
  }
  // The same for a while, without it being remembered.
  void UpdateScreenState(bool autoLock) { engine::KeepScreenOn(!autoLock); }
  bool IsAutoLockEnabled() const override { return _isAutoLockEnabled; }

 private:
  bool _isAutoLockEnabled = false;
};

}  // namespace services
