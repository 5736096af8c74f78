#pragma once
#include <algorithm>

#include "engine/base/event.h"
#include "engine/scene/node.h"
#include "stats/record/stats_time.h"

namespace stats {

// Tells when another day begins while its node is seen:
//
//   Owner().Add<StatsDay>().Changed.Add<&StatsWeek::ShowDays>(this);
class StatsDay : public engine::Component {
 public:
  engine::Event<> Changed;

  void OnEnable() override { _today = StatsTime::Today(); }
  void OnUpdate() override {
    if (_today == StatsTime::Today()) return;
    _today = StatsTime::Today();
    Changed.Raise();
  }
  // Now and then, as the clock may be changed.
  double SecondsUntilDue() const override {
    return std::min(600.0, _today.AddDays(1).SecondsSince(StatsTime::Now()));
  }

 private:
  engine::DateTime _today;
};

}  // namespace stats
