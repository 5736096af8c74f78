#pragma once
#include <functional>

#include "services/bridge/plugin.h"
#include "services/local/online_settings.h"

namespace services {

// Nothing is collected, so consent is given from the start, unless the settings say that the player
// is asked first, or gets a notice on the start screen until he has answered it. What is kept of
// him is his to delete.
class ConsentPlugin : public Plugin {
 public:
  explicit ConsentPlugin(const OnlineSettings& settings);

  // Begins the game anew, once every module has deleted what it had of the player.
  static inline std::function<void()> DataDeleted;
  // He is told so before anything else.
  static inline bool IsDeletionToBeTold = false;

 private:
  bool HasConsent() const;
  void TellConsent();

  bool _isAsking;
};

}  // namespace services
