#pragma once
#include <functional>

#include "services/rate/rate_us_logic_controller.h"

namespace services {

// What the player answers.
struct RateUsWindowSettings {
  std::function<void()> OnYes, OnNo;
};

// Asks the player to rate the game, in its own window or with the page itself. Without an address
// of that page it only counts.
class RateUsController : public IRateUsController {
 public:
  using ShowWindow = std::function<void(RateUsWindowSettings)>;
  RateUsController(core::IDataProvider& dataProvider, const IConfigController& config,
                   LumoUtils& utils, std::string address, ShowWindow showWindow);

  bool NeedShowRateUs() const override;
  void ShowRateDialog(RateUsPlacement placement) override;
  // Whatever the schedule says.
  void ShowRateDialogForced(RateUsPlacement placement);
  void RegisterEvent(RateEventType type) override { _rateUsLogic.RegisterEvent(type); }

 private:
  enum class Type { custom, standart };
  enum class Action { yes, no };
  enum class Reason { planned, extended };

  bool HasPage() const { return _address.starts_with("https://"); }
  bool Ask(const RateUsConfig& config, RateUsPlacement placement, Reason reason);
  void OnYesAction(RateUsPlacement placement);
  void OnNoAction(RateUsPlacement placement);

  void SendDisplayEvent(Type type, RateUsPlacement placement, Reason reason) const;
  void SendFailedEvent(const std::vector<RateFailedReason>& reasons, Type type,
                       RateUsPlacement placement) const;
  void SendActionEvent(Action action, RateUsPlacement placement) const;

  LumoUtils& _utils;
  RateUsLogicController _rateUsLogic;
  std::string _address;
  ShowWindow _showWindow;
};

}  // namespace services
