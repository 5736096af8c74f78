#pragma once
#include "core/storage/data_provider.h"
#include "services/device/lumo_utils.h"
#include "services/rate/rate_us_config.h"
#include "services/support/i_rate_us_controller.h"

namespace services {

// What speaks against the question now. The members' names are what is sent, in their order.
enum class RateFailedReason {
  level_failed,
  previous_level_failed,
  days_after_rate,
  crash,
  anr,
  no_internet,
  other
};

struct RateUsResponse {
  bool Result = false;
  RateUsConfig Config{};
  std::vector<RateFailedReason> FailedReasons{};
};

// Decides when the player is asked to rate the game. It counts the levels that were won and lost;
// all of that is stored at once.
class RateUsLogicController {
 public:
  RateUsLogicController(core::IDataProvider& dataProvider, const IConfigController& config,
                        const LumoUtils& utils)
      : _dataProvider(dataProvider), _configController(config), _utils(utils) {}

  RateUsResponse NeedShowRateUs() const;
  void RegisterEvent(RateEventType type);

  int SuccessCounter() const;
  // Whoever has chosen to rate it is never asked again.
  bool AlreadyRated() const;
  void SetAlreadyRated();

 private:
  bool IsDue(const RateUsConfig& config) const;
  // The lost games of each level, the latest first: of the one that is played, the one that was won
  // last, and those before.
  std::vector<int> Failures(const RateUsConfig& config) const;
  double SecondsFromLastRate() const;  // below 0: never
  void SaveRateTime();

  core::IDataProvider& _dataProvider;
  const IConfigController& _configController;
  const LumoUtils& _utils;
};

}  // namespace services
