#pragma once
#include "engine/base/date_time.h"
#include "services/bridge/plugin.h"

namespace services {

// The window's life as that of an app: minimised, it is in the background. A session ends when it
// stays there for long, or with the game.
class LifecyclePlugin : public Plugin {
 public:
  LifecyclePlugin();
  void SetMinimised(bool isMinimised);
  void Quit();

  static constexpr double LongestBreak = 30;  // seconds that a session outlives

 private:
  void StartSession();

  bool _isInBackground = false;
  engine::DateTime _minimisedAt;
};

}  // namespace services
