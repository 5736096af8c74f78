/*
 * Joins the two buttons of a row to its virtual steps and writes a date or a time as text.
 */
#include "stats/debug/trends_test_views.h"

#include "board/status_bar/timer_text.h"
#include "core/util/text_format.h"

namespace stats {

void TrendsTestValueViewBase::OnCreate() {
  _decreaseValueButton->Clicked.Add(this, [this] { DecreaseValue(); });
  _increaseValueButton->Clicked.Add(this, [this] { IncreaseValue(); });
}

std::string TrendsTestDateView::Text() const {
  const engine::DateTime day = _dateProvider.Today();
  // Day and month are filled up to two digits: 3 May 2026 gives "03.05.2026".
  return core::Format("{0:00}.{1:00}.{2}", day.Day(), day.Month(), day.Year());
}

std::string TrendsTestTimeView::Text() const {
  return board::TimerText(static_cast<float>(Value()));
}

}  // namespace stats
