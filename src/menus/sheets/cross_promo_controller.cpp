/*
 * Counts wins for each trigger in the stored data and decides whether the pop-up is due. Callers
 * add wins, ask NeedCrossPromoShowWin, and after showing it call both OnShow and
 * SaveLevelsWinShown, because asking records nothing. The configuration is read at the start and
 * again whenever it is updated.
 */
#include "menus/sheets/cross_promo_controller.h"

#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "puzzle/analytics/error_handler.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"

namespace menus {
namespace {

std::string GetTriggerKey(CrossPromoController::TriggerType trigger) {
  return trigger == CrossPromoController::TriggerType::LevelsWin ? "cross_promo_levels_win"
                                                                 : "cross_promo_killer_win";
}

constexpr const char* LastShowKey = "cross_promo_last_show";

}  // namespace

CrossPromoController::CrossPromoController(services::IConfigController& config,
                                           core::IDataProvider& dataProvider, bool hasPage)
    : _configController(config), _dataProvider(dataProvider), _hasPage(hasPage) {
  config.ConfigUpdated.Add<&CrossPromoController::UpdateConfig>(this);
  UpdateConfig();
}

void CrossPromoController::UpdateConfig() {
  using namespace puzzle;
  _config = {_configController.GetConfigValue(ExtendedParams::CrossPromoEnabled, 1),
             _configController.GetConfigValue(ExtendedParams::CrossPromoIntervalSeconds, 604800)};
  // One bad value discards both: enabled 2 with 60 seconds becomes 1 with 604800, and the error is
  // reported.
  if (_config.IsConfigValid()) return;
  _config = {};
  ErrorHandler::Send({.ReasonType = ReasonType::invalid_value, .ObjectName = "internal_promo"});
}

void CrossPromoController::SaveLevelsWin(TriggerType trigger, int value) {
  const std::string key = GetTriggerKey(trigger);
  _dataProvider.SetValue(key, _dataProvider.GetValue(key, 0) + value);
}

void CrossPromoController::SaveLevelsWinShown(TriggerType trigger) {
  // Marks only this trigger, and for good; the other can still come.
  _dataProvider.SetValue(GetTriggerKey(trigger) + "_done", true);
}

void CrossPromoController::OnShow() {
  // Both triggers share this time, so showing one also delays the other.
  _dataProvider.SetValue(LastShowKey, std::to_string(engine::Clock::Get().UtcNow().Ticks));
  puzzle::SudokuAnalytics::SendCrossPromoPopupShow();
}

bool CrossPromoController::NeedCrossPromoShowWin(TriggerType trigger) const {
  const std::string key = GetTriggerKey(trigger);
  // An ordinary trigger needs three wins, the killer one a single win.
  const int wins = trigger == TriggerType::LevelsWin ? 3 : 1;
  return _hasPage && _config.Enabled == 1 && _dataProvider.GetValue(key, 0) >= wins &&
         !_dataProvider.GetValue(key + "_done", false) && ConditionByTime();
}

bool CrossPromoController::ConditionByTime() const {
  const auto last = core::ParseInteger(_dataProvider.GetValue<std::string>(LastShowKey));
  // Without a readable time it was never shown, and nothing has to be waited for. The interval's
  // last second counts: with 100 seconds, 99 are too few and 100 are enough.
  return !last || engine::Clock::Get().UtcNow().SecondsSince({*last}) >= _config.IntervalSeconds;
}

}  // namespace menus
