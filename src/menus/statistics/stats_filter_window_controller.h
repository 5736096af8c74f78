#pragma once
#include <optional>

#include "menus/contract/statistics_period.h"
#include "puzzle/progress/game_constants.h"
#include "ui/controls/sheet_animation.h"
#include "ui/windows/windows.h"

namespace menus {

struct StatsFilterWindowSettings {
  StatisticsPeriod Period = StatisticsPeriod::AllTime;  // the present one
  // Once the sheet is closed; nothing when the player has kept the period.
  std::function<void(std::optional<StatisticsPeriod>)> ClosedAction = {};
  engine::Ref<engine::Node> ButtonRt = {};  // on tablets it hangs from this button
};

// A period to choose.
class StatsFilterRow : public engine::Button {
 public:
  StatisticsPeriod Period() const { return period; }
  void SetChosen(bool isChosen) { _mark->SetActive(isChosen); }

 private:
  StatisticsPeriod period = StatisticsPeriod::AllTime;
  engine::Ref<engine::Node> _mark;

 public:
  using Described = engine::Extends<Button, &StatsFilterRow::period, &StatsFilterRow::_mark>;
};
inline const bool StatsFilterRowKnown = engine::Know<StatsFilterRow>();

// The sheet on which the player chooses how far back the statistics reach.
class StatsFilterWindowController : public ui::AbstractWindowViewController,
                                    public ui::SheetMotion,
                                    public ui::IOpen<StatsFilterWindowSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::StatisticsFilter; }
  void Open(StatsFilterWindowSettings settings) override;
  static StatsFilterWindowSettings Example() { return {.Period = StatisticsPeriod::ThisMonth}; }

  void OnSizeChanged() override { FollowTarget(); }

 private:
  void OnSubscribe() override;
  void CloseWithResult(std::optional<StatisticsPeriod> period);
  void MoveToTarget() override;

  StatsFilterWindowSettings _settings;
  engine::Ref<engine::Button> _cancelButton, _outside;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &StatsFilterWindowController::_back,
      &StatsFilterWindowController::_content, &StatsFilterWindowController::_tabletAnimation,
      &StatsFilterWindowController::_cancelButton, &StatsFilterWindowController::_outside>;
};
inline const bool StatsFilterWindowControllerKnown = engine::Know<StatsFilterWindowController>();

}  // namespace menus
