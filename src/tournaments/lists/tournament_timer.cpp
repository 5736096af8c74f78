/*
 * Shows the time that is left of the current tournament and notices when it has run out. The text
 * and the ring are computed anew from the server's time at each update, so nothing is counted
 * between updates. SecondsUntilDue tells when the next update is worth having.
 */
#include "tournaments/lists/tournament_timer.h"

#include <algorithm>

#include "tournaments/league/tournaments_controller.h"
#include "ui/localization/localized.h"
#include "ui/localization/time_left.h"

namespace tournaments {
namespace {

// Nothing when there is none.
std::optional<std::int64_t> SecondsLeft() {
  const auto& tournaments = TournamentsController::Instance();
  const TournamentEvent* current = tournaments.CurrentTournament();
  if (!current) return std::nullopt;
  // Held at zero, since IsOverdue compares with exactly 0.
  return std::max<std::int64_t>(0, current->FinishDate() - tournaments.TimeStamp.ServerTimeStamp());
}

// The end has come, and the tournament does not know: the machine may have slept over it.
bool IsOverdue() {
  const auto& events = TournamentsController::Instance().Events;
  // An empty optional is not equal to 0, so without a tournament nothing is overdue.
  return SecondsLeft() == 0 && events.HasActiveAndVisibleTournament();
}

}  // namespace

void TournamentTimer::OnUpdate() {
  if (IsOverdue()) {
    TournamentsController::Instance().Events.OnStateChange();
    TournamentsController::Instance().Backend.TrySendRequestToServer(RequestReason::empty);
  }
  ShowTime();
}

void TournamentTimer::ShowTime() {
  const auto left = SecondsLeft();
  if (!left) return;
  const std::string time = ui::TimeLeft(double(*left), [](const char* unit) {
    return ui::Localized(std::string("tournaments_active_timer_") + unit);
  });
  for (const auto& text : _timerText) text->SetText(time);
  // ShowDays dereferences the current tournament unchecked; it may be called only when SecondsLeft
  // has a value.
  if (_days) ShowDays(*left);
}

// The present one is marigold.
void TournamentTimer::ShowDays(std::int64_t secondsLeft) {
  constexpr std::int64_t Day = 86'400, Most = 31;
  // Rounds up, so a day that has begun counts in full: 86,401 seconds are 2 days.
  const auto daysIn = [](std::int64_t seconds) { return (seconds + Day - 1) / Day; };
  const TournamentEvent& tournament = *TournamentsController::Instance().CurrentTournament();
  const std::int64_t all = tournament.FinishDate() - tournament.StartDate();
  const std::int64_t days = std::clamp<std::int64_t>(daysIn(all), 1, Most);
  // Of 7 days with two and a half left, 3 are still counted, so today is 4: days 0 to 3 are past.
  // At the end today is 7 and no stitch is the present one.
  const std::int64_t today = days - daysIn(secondsLeft);
  std::vector<engine::Paint> stitches;
  for (std::int64_t day = 0; day < days; ++day)
    stitches.push_back(engine::Paint::Named(day < today    ? "accent"
                                            : day == today ? "hero"
                                                           : "line"));
  _days->SetStitches(std::move(stitches));
}

// When the text is another one: with a second of the player's clock.
double TournamentTimer::SecondsUntilDue() const {
  constexpr std::int64_t Minute = 60, Hour = 60 * Minute;
  const std::int64_t left = SecondsLeft().value_or(0);
  // At zero it is due at once while the tournament is still taken for active, and not again after
  // that.
  if (left == 0) return IsOverdue() ? 0 : engine::Never;
  const engine::DateTime now = engine::Clock::Get().UtcNow();
  // From an hour up it waits until the minute changes: 7325 seconds are 5 over a full minute, so 6
  // seconds later 7319 are left.
  const std::int64_t next = now.UnixSeconds() + (left < Hour ? 1 : left % Minute + 1);
  return engine::DateTime::FromUnix(next).SecondsSince(now);
}

}  // namespace tournaments
