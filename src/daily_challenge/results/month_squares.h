#pragma once
#include "daily_challenge/progress/daily_challenge_calendar_data_controller.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace daily_challenge {

// A month at a glance: a square for each day, of which the solved ones are dark, and today's waits
// in marigold. It stands at the end of its node, and is left out where that is too narrow.
class MonthSquares : public engine::Graphic {
 public:
  void Show(const DailyChallengeCalendarMonthData& month);
  void OnDraw(engine::Painter& painter) override;

 private:
  enum class Square { None, Open, Solved, Today };
  std::vector<Square> _squares;

 public:
  using Described = engine::Extends<Graphic>;
};
inline const bool MonthSquaresKnown = engine::Know<MonthSquares>();

}  // namespace daily_challenge
