#include "menus/sheets/cross_promo_controller.h"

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

}  // namespace

CrossPromoController::CrossPromoController(services::IConfigController& config,
                                           core::IDataProvider& dataProvider)
    : _configController(config), _dataProvider(dataProvider) {
  config.ConfigUpdated.Add<&CrossPromoController::UpdateConfig>(this);
  UpdateConfig();
}

void CrossPromoController::UpdateConfig() {
  using namespace puzzle;
  _config = {_configController.GetConfigValue(ExtendedParams::CrossPromoEnabled, 1),
             _configController.GetConfigValue(ExtendedParams::CrossPromoIntervalSeconds, 604800)};
  if (_config.IsConfigValid()) return;
  _config = {};
  ErrorHandler::Send({.ReasonType = ReasonType::invalid_value, .ObjectName = "internal_promo"});
}

void CrossPromoController::SaveLevelsWin(TriggerType trigger, int value) {
  const std::string key = GetTriggerKey(trigger);
  _dataProvider.SetValue(key, _dataProvider.GetValue(key, 0) + value);
}

void CrossPromoController::SaveLevelsWinShown(TriggerType trigger) {
  _dataProvider.SetValue(GetTriggerKey(trigger) + "_done", true);
}

void CrossPromoController::OnShow() {
  _dataProvider.SetValue("cross_promo_last_show",
                         std::to_string(engine::Clock::Get().UtcNow().Ticks));
  puzzle::SudokuAnalytics::SendCrossPromoPopupShow();
}

}  // namespace menus
