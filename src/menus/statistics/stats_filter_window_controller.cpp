/*
 * Marks the row of the present period, reports another one when it is touched, and hangs the sheet
 * from its button. Open stores the settings that the row handlers and the closing read later.
 */
#include "menus/statistics/stats_filter_window_controller.h"

namespace menus {

void StatsFilterWindowController::Open(StatsFilterWindowSettings settings) {
  _settings = std::move(settings);
  TargetRect = _settings.ButtonRt;
  for (StatsFilterRow* row : Owner().GetAllInChildren<StatsFilterRow>())
    row->SetChosen(row->Period() == _settings.Period);
}

void StatsFilterWindowController::OnSubscribe() {
  BackBy([this] { CloseWithResult({}); }, _cancelButton, _outside);
  for (StatsFilterRow* row : Owner().GetAllInChildren<StatsFilterRow>())
    row->Clicked.Add(WhileSubscribed(), [this, period = row->Period()] {
      // Touching the row already chosen does nothing, and the sheet stays open.
      if (period != _settings.Period) CloseWithResult(period);
    });
}

void StatsFilterWindowController::CloseWithResult(std::optional<StatisticsPeriod> period) {
  // Taken out before going back, so a second call finds it empty and reports nothing.
  const auto closed = std::exchange(_settings.ClosedAction, {});
  _manager->Back();
  if (closed) closed(period);
}

// Below its button, with their right sides in one line.
void StatsFilterWindowController::MoveToTarget() {
  if (!TargetRect || !TargetRect->IsActive()) return SheetMotion::MoveToTarget();
  constexpr float Gap = 10;
  engine::Node& sheet = _content->Owner();
  const engine::Rect button = TargetRect->WorldBounds();
  const engine::Vec2 size = sheet.Size() * sheet.WorldScale();
  const float width = std::abs(size.X);
  // With a button at 300, 80 wide, and a sheet 200 wide, left is 180 and both end at 380.
  // Mirrored, their left sides meet instead.
  const float left = sheet.IsMirrored() ? button.X : button.X + button.Width - width;
  sheet.SetWorldPosition({left + width / 2, button.Y - Gap - size.Y * (1 - sheet.Pivot().Y)});
}

}  // namespace menus
