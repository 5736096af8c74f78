#pragma once
#include "engine/base/event.h"
#include "engine/device/http_client.h"
#include "engine/scene/template_component.h"

namespace services {

// Tells when the network comes and goes, within half a second. Stands on the project's node.
class ConnectionHelper : public engine::Component {
 public:
  static inline engine::Event<bool> OnChangeNetworkReachability;

  void OnStart() override { _isReachable = engine::IsNetworkReachable(); }
  void OnUpdate() override {
    const bool isReachable = engine::IsNetworkReachable();
    if (std::exchange(_isReachable, isReachable) != isReachable)
      OnChangeNetworkReachability.Raise(isReachable);
  }
  // The program does not wake up for what nobody hears.
  double SecondsUntilDue() const override {
    return OnChangeNetworkReachability.IsEmpty() ? engine::Never : 0.5;
  }

 private:
  bool _isReachable = true;

 public:
  using Described = engine::Fields<>;
};
inline const bool ConnectionHelperKnown = engine::Know<ConnectionHelper>();

}  // namespace services
