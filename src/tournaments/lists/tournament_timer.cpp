#include "tournaments/lists/tournament_timer.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "tournaments/league/tournaments_controller.h"
#include "tournaments/lists/format_time.h"

namespace tournaments {

using engine::Paint;

void TournamentTimer::StartTimer(TournamentEvent& tournament) {
  _tournament = &tournament;
  _shown = -1;
  OnUpdate();
}

std::int64_t TournamentTimer::SecondsLeft() const {
  const std::int64_t now = core::Service<TournamentsController>().TimeStamp.ServerTimeStamp();
  return std::max<std::int64_t>(0, _tournament->FinishDate() - now);
}

void TournamentTimer::OnUpdate() {
  if (!_tournament) return;
  const std::int64_t left = SecondsLeft();
  if (std::exchange(_shown, left) == left) return;
  for (const auto& text : _timerText) text->SetText(FormatTime(double(left)));
  if (_days) ShowDays(left);
}

// The present one is marigold.
void TournamentTimer::ShowDays(std::int64_t secondsLeft) {
  constexpr std::int64_t Day = 86'400, Most = 31;
  const auto daysIn = [](std::int64_t seconds) { return (seconds + Day - 1) / Day; };
  const std::int64_t all = _tournament->FinishDate() - _tournament->StartDate();
  const std::int64_t days = std::clamp<std::int64_t>(daysIn(all), 1, Most);
  const std::int64_t today = days - daysIn(secondsLeft);
  std::vector<Paint> stitches;
  for (std::int64_t day = 0; day < days; ++day)
    stitches.push_back(Paint::Named(day < today ? "accent" : day == today ? "hero" : "line"));
  _days->SetStitches(std::move(stitches));
}

// When the text is another one.
double TournamentTimer::SecondsUntilDue() const {
  constexpr std::int64_t Minute = 60, Hour = 60 * Minute;
  if (!_tournament) return engine::Never;
  const std::int64_t left = SecondsLeft();
  if (left == 0) return engine::Never;
  return left < Hour ? 1 : double(left % Minute + 1);
}

}  // namespace tournaments
