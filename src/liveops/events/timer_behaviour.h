#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

namespace liveops {

// Calls back at moments of the wall clock. That clock may be set, and goes on while the machine
// sleeps: so it is looked at again and again, and no wait is trusted.
//
//   _end = timers.SetupTimer(event.FinishDate(), [this] { ... });
class TimerBehaviour : public engine::Component {
 public:
  struct TimerData {
    engine::DateTime TargetTime;
    std::function<void()> Callback;
  };
  // Whoever lets go of his timer is not called any more.
  using Timer = std::shared_ptr<const TimerData>;

  // A moment that has come already is called at once, and there is no timer.
  [[nodiscard]] Timer SetupTimer(const engine::DateTime& target, std::function<void()> callback);

  void OnUpdate() override;
  double SecondsUntilDue() const override;

 private:
  std::vector<std::weak_ptr<const TimerData>> _timers;

 public:
  using Described = engine::Fields<>;
};

}  // namespace liveops
