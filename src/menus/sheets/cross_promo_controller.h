#pragma once
#include "core/storage/data_provider.h"
#include "services/config/config_controller.h"

namespace menus {

struct CrossPromoConfig {
  int Enabled = 1;
  int IntervalSeconds = 604800;
  bool IsConfigValid() const { return (Enabled == 0 || Enabled == 1) && IntervalSeconds >= 0; }
};

// Keeps the books for a pop-up that recommends another game. They are kept, but so far no count of
// wins asks for the pop-up.
class CrossPromoController : public engine::Trackable {
 public:
  enum class TriggerType { LevelsWin, KillerWin };

  CrossPromoController(services::IConfigController& config, core::IDataProvider& dataProvider);
  const CrossPromoConfig& Config() const { return _config; }

  void SaveLevelsWin(TriggerType trigger, int value);  // adds so many wins
  void SaveLevelsWinShown(TriggerType trigger);
  void OnShow();

  bool NeedCrossPromoShowMain(const std::string& /*from*/) const { return false; }
  bool NeedCrossPromoShowWin(TriggerType /*trigger*/) const { return false; }

 private:
  void UpdateConfig();

  services::IConfigController& _configController;
  core::IDataProvider& _dataProvider;
  CrossPromoConfig _config;
};

}  // namespace menus
