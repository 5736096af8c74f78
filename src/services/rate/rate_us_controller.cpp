/*
 * Puts the rating question to the player and sends to analytics whether it was shown, why it was
 * not, and what was answered. The logic controller decides whether it is time; this class picks
 * the game's own window or the dialog of the device, and reports a planned question back so that
 * the schedule moves on. The window's callbacks hold a pointer to this object, so it must stay
 * alive and in place for as long as they can be called.
 */
#include "services/rate/rate_us_controller.h"

#include "engine/device/system.h"
#include "services/analytics/orvane_analytics.h"

namespace services {
namespace {

constexpr const char* ModuleVersion = "1.4.2";

}  // namespace

RateUsController::RateUsController(core::IDataProvider& dataProvider,
                                   const IConfigController& config, LumoUtils& utils,
                                   std::string address, ShowWindow showWindow)
    : _utils(utils),
      _rateUsLogic(dataProvider, config, utils),
      _address(std::move(address)),
      _showWindow(std::move(showWindow)) {}

bool RateUsController::NeedShowRateUs() const {
  return HasPage() && _rateUsLogic.NeedShowRateUs().Result;
}

void RateUsController::ShowRateDialog(RateUsPlacement placement) {
  if (!HasPage()) return;
  // The response carries the configuration it was decided on, so the form of the question fits the
  // decision.
  const RateUsResponse response = _rateUsLogic.NeedShowRateUs();
  if (response.Result) {
    // The schedule moves when the question was shown, without waiting for an answer. If the dialog
    // does not appear, nothing is registered and the question stays due.
    if (Ask(response.Config, placement, Reason::planned))
      _rateUsLogic.RegisterEvent(RateEventType::ShowingRateUs);
  } else if (!response.FailedReasons.empty()) {
    // A refusal without reasons sends nothing: it is too early, the question is switched off, or
    // the player has already rated.
    SendFailedEvent(response.FailedReasons,
                    response.Config.CustomUiForAndroid ? Type::custom : Type::standart, placement);
  }
}

// Passes over the schedule and all that speaks against the question, but not the switch, the
// missing page or an earlier rating. Nothing is registered, so the planned questions come as if
// this one had not been asked.
void RateUsController::ShowRateDialogForced(RateUsPlacement placement) {
  const RateUsConfig config = _rateUsLogic.NeedShowRateUs().Config;
  if (HasPage() && config.IsEnabled && !_rateUsLogic.AlreadyRated())
    Ask(config, placement, Reason::extended);
}

// Tells whether the question was shown. The game's own window counts as shown as soon as it is
// requested; the dialog of the device may refuse, which is sent as a failure.
bool RateUsController::Ask(const RateUsConfig& config, RateUsPlacement placement, Reason reason) {
  if (config.CustomUiForAndroid) {
    _showWindow({.OnYes = [this, placement] { OnYesAction(placement); },
                 .OnNo = [this, placement] { OnNoAction(placement); }});
    SendDisplayEvent(Type::custom, placement, reason);
    return true;
  }
  const bool isShown = _utils.ShowRateDialog(0);
  if (isShown)
    SendDisplayEvent(Type::standart, placement, Reason::extended);
  else
    SendFailedEvent({RateFailedReason::other}, Type::standart, placement);
  return isShown;
}

// Choosing to rate is what ends the questions for good; whether a rating was then given is not
// known here. The dialog of the device does not come through here, so after it the schedule goes
// on.
void RateUsController::OnYesAction(RateUsPlacement placement) {
  engine::OpenAddress(_address);
  _rateUsLogic.SetAlreadyRated();
  SendActionEvent(Action::yes, placement);
}
// Nothing is stored, so the player is asked again when the schedule next allows it.
void RateUsController::OnNoAction(RateUsPlacement placement) {
  SendActionEvent(Action::no, placement);
}

// Analytics --------------------------------------------------------------------------------------

void RateUsController::SendDisplayEvent(Type type, RateUsPlacement placement, Reason reason) const {
  OrvaneAnalytics::Create("rate_us_display")
      .AddParam("game_number_complete", std::to_string(_rateUsLogic.SuccessCounter()))
      .AddParam("type", type)
      .AddParam("placement", placement)
      .AddParam("module_ver", ModuleVersion)
      .AddParam("reason", reason)
      .Send();
}

void RateUsController::SendFailedEvent(const std::vector<RateFailedReason>& reasons, Type type,
                                       RateUsPlacement placement) const {
  std::string names;
  // The comma goes before each name but the first; with the brackets below, two reasons become
  // "[days_after_rate,crash]".
  for (const RateFailedReason reason : reasons)
    names += (names.empty() ? "" : ",") + engine::EnumName(reason);
  OrvaneAnalytics::Create("rate_us_failed")
      .AddParam("game_number_complete", std::to_string(_rateUsLogic.SuccessCounter()))
      .AddParam("reason", "[" + names + "]")
      .AddParam("type", type)
      .AddParam("placement", placement)
      .AddParam("module_ver", ModuleVersion)
      .Send();
}

void RateUsController::SendActionEvent(Action action, RateUsPlacement placement) const {
  OrvaneAnalytics::Create("rate_us_action")
      .AddParam("game_number_complete", std::to_string(_rateUsLogic.SuccessCounter()))
      .AddParam("type", Type::custom)
      .AddParam("action", action)
      .AddParam("placement", placement)
      .AddParam("module_ver", ModuleVersion)
      .Send();
}

}  // namespace services
