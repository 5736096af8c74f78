/*
 * Writes the time left of the current tournament into the text beside it, and works out how long
 * that text stays right. Both rest on SecondsLeft, which joins the server's time with the fraction
 * of a second from the local clock.
 */
#include "tournaments/screens/tournament_countdown.h"

#include <algorithm>
#include <cmath>

#include "core/container/project_context.h"
#include "tournaments/league/tournaments_controller.h"
#include "ui/localization/localized.h"
#include "ui/localization/time_left.h"

namespace tournaments {
namespace {

// Below zero when there is none.
double SecondsLeft() {
  const auto& tournaments = core::Service<TournamentsController>();
  const TournamentEvent* current = tournaments.CurrentTournament();
  if (!current) return -1;
  const engine::DateTime now = engine::Clock::Get().UtcNow();
  // The part of the present second already gone: if it is 0.25, then 90 seconds left become 89.75.
  const double begun = now.SecondsSince(engine::DateTime::FromUnix(now.UnixSeconds()));
  const std::int64_t left = current->FinishDate() - tournaments.TimeStamp.ServerTimeStamp();
  return std::max(0.0, static_cast<double>(left) - begun);
}

}  // namespace

void TournamentCountdown::OnUpdate() {
  auto* text = Owner().Get<engine::Text>();
  if (!text) return;
  text->SetText(ui::TimeLeft(SecondsLeft(), [](const std::string& unit) {
    return ui::Localized("tournaments_active_timer_" + unit);
  }));
}

// When the text is another one.
double TournamentCountdown::SecondsUntilDue() const {
  constexpr double Minute = 60, Hour = 60 * Minute;
  const double left = SecondsLeft();
  // Above an hour the wait runs to the next whole minute, otherwise to the next whole second:
  // 3700.5 left gives 40.5, and 90.25 gives 0.25. With no tournament, or one that is over, no
  // update falls due.
  return left <= 0 ? engine::Never : std::fmod(left, left > Hour ? Minute : 1);
}

}  // namespace tournaments
