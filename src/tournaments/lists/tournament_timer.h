#pragma once
#include "engine/ui/graphics/text.h"
#include "ui/controls/stitch_ring.h"

namespace tournaments {

// Counts down to the end of the present tournament, by the service's clock: "3d 05h". On a ring
// there is a stitch for each of its days.
class TournamentTimer : public engine::Component {
 public:
  void OnEnable() override { ShowTime(); }
  void OnUpdate() override;
  double SecondsUntilDue() const override;

 private:
  void ShowTime();
  void ShowDays(std::int64_t secondsLeft);

  std::vector<engine::Ref<engine::Text>> _timerText;
  engine::OptionalRef<ui::StitchRing> _days;

 public:
  using Described = engine::Fields<&TournamentTimer::_timerText, &TournamentTimer::_days>;
};
inline const bool TournamentTimerKnown = engine::Know<TournamentTimer>();

}  // namespace tournaments
