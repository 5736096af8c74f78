/*
 * Turns a month's days into square kinds and paints them as rows of seven. Show works out the
 * kinds once and asks for a redraw; OnDraw uses only what Show stored.
 */
#include "daily_challenge/results/month_squares.h"

#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/draw/painter.h"

namespace daily_challenge {

void MonthSquares::Show(const DailyChallengeCalendarMonthData& month) {
  _squares.clear();
  for (const DailyChallengeCalendarDayData& day : month.Days) {
    const bool isToday = day.Date.Date() == DailyChallengeTimeManager::Today();
    // The order decides: an empty day stays blank whatever its date, and today, once solved,
    // counts as Solved and loses its highlight.
    _squares.push_back(day.State == DailyChallengeDayState::Empty    ? Square::None
                       : DailyChallengeUtils::IsSolved(day.Progress) ? Square::Solved
                       : isToday                                     ? Square::Today
                                                                     : Square::Open);
  }
  Redraw();
}

void MonthSquares::OnDraw(engine::Painter& painter) {
  constexpr int Week = 7;
  constexpr float Step = 10, Size = 6.4f, TodaysSize = 8, Radius = 2;
  // Six steps and one square of today's size: 6 * 10 + 8 = 68 units.
  constexpr float Width = (Week - 1) * Step + TodaysSize;
  const engine::Rect room = Owner().LocalRect();
  if (room.Width < Width) return;
  const engine::Color color = CurrentColor();
  const engine::Color today = engine::Paint::Named("hero").Get().WithAlpha(CurrentOpacity());
  for (int i = 0; i < static_cast<int>(_squares.size()); ++i) {
    const Square square = _squares[static_cast<std::size_t>(i)];
    // A blank is skipped but still uses up its index, which keeps the later days in their columns.
    if (square == Square::None) continue;
    const float size = square == Square::Today ? TodaysSize : Size;
    // Index 9 is column 2 of row 1, so its cell starts 48 units left of the right edge and 18
    // below the top.
    const float x = room.Right() - Width + Step * static_cast<float>(i % Week);
    const float y = room.Top() - TodaysSize - Step * static_cast<float>(i / Week);
    // Centres the smaller squares in today's cell: (8 - 6.4) / 2 = 0.8 on each side.
    const float inset = (TodaysSize - size) / 2;
    painter.RoundedRect({x + inset, y + inset, size, size}, Radius,
                        square == Square::Today    ? today
                        : square == Square::Solved ? color.WithAlpha(color.A * 0.78f)
                                                   : color.WithAlpha(color.A * 0.2f));
  }
}

}  // namespace daily_challenge
