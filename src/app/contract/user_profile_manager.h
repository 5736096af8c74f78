#pragma once

namespace app {

// What is known of the player over all levels.
class UserProfileManager {
 public:
  virtual ~UserProfileManager() = default;
  virtual void HintUsed() = 0;
};

}  // namespace app
