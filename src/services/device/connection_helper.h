#pragma once
#include "engine/base/event.h"
#include "engine/device/http_client.h"
#include "engine/scene/node.h"

namespace services {

// Put it on a node to hear when the network comes and goes.
class ConnectionHelper : public engine::Component {
 public:
  static inline engine::Event<bool> OnChangeNetworkReachability;

  void OnStart() override {
    Owner().SurviveSceneLoads();
    Start(Watch());
  }

 private:
  engine::Routine Watch() {
    for (bool wasReachable = engine::IsNetworkReachable();;) {
      co_await engine::RealSeconds(0.5);
      const bool isReachable = engine::IsNetworkReachable();
      if (std::exchange(wasReachable, isReachable) != isReachable)
        OnChangeNetworkReachability.Raise(isReachable);
    }
  }
};

}  // namespace services
