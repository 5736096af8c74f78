/*
 * Turns taps on a row of four periods into a StatsTimeFilter and tells the listeners. Indices and
 * filters are cast into each other, so the labels in Rebuild() must stand in the order of the
 * enum's values.
 */
#include "stats/screens/shared/stats_segmented_interval_controller.h"

#include "ui/localization/localized.h"

namespace stats {

using ui::Localized;

void StatsSegmentedIntervalController::OnCreate() {
  _control = Owner().Get<ui::SegmentedControls>();
  _control->Clicked.Add<&StatsSegmentedIntervalController::OnClick>(this);
}

void StatsSegmentedIntervalController::Rebuild(StatsTimeFilter current) {
  _current = current;
  _control->Init({{Localized("stats_filter_period_7days")},
                  {Localized("stats_filter_period_30days")},
                  {Localized("stats_filter_period_180days")},
                  {Localized("stats_filter_period_all")}},
                 static_cast<int>(current));
}

void StatsSegmentedIntervalController::OnClick(int index) {
  if (index == static_cast<int>(_current)) return;
  // Stored before Changed is raised, so that a listener that asks Current() gets the new period.
  _current = static_cast<StatsTimeFilter>(index);
  _control->SelectControl(index, true);
  Changed.Raise(_current);
}

}  // namespace stats
