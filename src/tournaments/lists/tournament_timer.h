#pragma once
#include "engine/ui/graphics/text.h"
#include "tournaments/league/tournament_event.h"
#include "ui/controls/stitch_ring.h"

namespace tournaments {

// Counts down to the end of a tournament, by the service's clock: "3d 05h". On a ring there is a
// stitch for each of its days.
class TournamentTimer : public engine::Component {
 public:
  void StartTimer(TournamentEvent& tournament);
  void StopTimer() { _tournament = nullptr; }  // the text stays

  void OnUpdate() override;
  double SecondsUntilDue() const override;

 private:
  std::int64_t SecondsLeft() const;
  void ShowDays(std::int64_t secondsLeft);

  std::vector<engine::Ref<engine::Text>> _timerText;
  engine::OptionalRef<ui::StitchRing> _days;
  engine::Ref<TournamentEvent> _tournament;
  std::int64_t _shown = -1;  // seconds

 public:
  using Described = engine::Fields<&TournamentTimer::_timerText, &TournamentTimer::_days>;
};
inline const bool TournamentTimerKnown = engine::Know<TournamentTimer>();

}  // namespace tournaments
