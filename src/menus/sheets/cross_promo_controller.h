#pragma once
#include "core/storage/data_provider.h"
#include "services/config/config_controller.h"

namespace menus {

struct CrossPromoConfig {
  int Enabled = 1;
  int IntervalSeconds = 604800;
  bool IsConfigValid() const { return (Enabled == 0 || Enabled == 1) && IntervalSeconds >= 0; }
};

// Decides when a pop-up recommends another game: once for each trigger, after so many wins, and not
// twice within the interval. Without an address of that game it only counts.
class CrossPromoController : public engine::Trackable {
 public:
  enum class TriggerType { LevelsWin, KillerWin };

  CrossPromoController(services::IConfigController& config, core::IDataProvider& dataProvider,
                       bool hasPage);
  const CrossPromoConfig& Config() const { return _config; }

  void SaveLevelsWin(TriggerType trigger, int value);  // adds so many wins
  void SaveLevelsWinShown(TriggerType trigger);
  void OnShow();

  // The start screen leaves it to the win screen.
  bool NeedCrossPromoShowMain(const std::string& /*from*/) const { return false; }
  bool NeedCrossPromoShowWin(TriggerType trigger) const;

 private:
  void UpdateConfig();
  bool ConditionByTime() const;

  services::IConfigController& _configController;
  core::IDataProvider& _dataProvider;
  bool _hasPage;
  CrossPromoConfig _config;
};

}  // namespace menus
