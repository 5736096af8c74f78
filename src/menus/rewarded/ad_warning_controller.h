#pragma once
#include "services/ads/i_ads_sudoku_manager.h"

namespace menus {

// Warns of adverts, but not whoever is still learning the rules.
class AdWarningController : public services::IAdWarningController {
 public:
  explicit AdWarningController(services::IAdsSudokuManager& ads) : _adsManager(ads) {}
  bool TryShowAdWarning(const std::string& placement,
                        const std::function<void()>& onClosed) override;

 private:
  services::IAdsSudokuManager& _adsManager;
};

}  // namespace menus
