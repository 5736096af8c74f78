#pragma once
#include <functional>

#include "engine/base/date_time.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"

namespace liveops {

// Counts down to a moment: "3d 05h". What belongs to it is seen only meanwhile.
//
//   <node><LumoTimer/><node id="timerLayout"><Text id=... /></node></node>
class LumoTimer : public engine::Component {
 public:
  // The callback comes once, when the time is up.
  void StartTimer(const engine::DateTime& target, std::function<void()> callback);
  void StopTimer() { _isStarted = false; }  // the text stays
  void Hide() { Show(false); }
  bool IsStarted() const { return _isStarted; }

  void OnUpdate() override;
  double SecondsUntilDue() const override;

 private:
  void Show(bool isShown);
  double SecondsLeft() const;

  engine::Ref<engine::Text> remainingTimeText;
  engine::Ref<engine::Node> timerLayout;
  std::vector<engine::Ref<engine::Node>> _timerObjects;

  engine::DateTime _target;
  std::function<void()> _callback;
  bool _isStarted = false;

 public:
  using Described = engine::Fields<&LumoTimer::remainingTimeText, &LumoTimer::timerLayout,
                                   &LumoTimer::_timerObjects>;
};
inline const bool LumoTimerKnown = engine::Know<LumoTimer>();

}  // namespace liveops
