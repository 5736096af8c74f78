#pragma once
#include "core/storage/data_provider.h"
#include "services/ads/ads_manager.h"
#include "services/session/lumo_app_controller.h"

namespace services {

// The game's own adverts. Where there never are any, no kind of them is switched on.
class AdsSudokuManager : public AdsManager {
 public:
  AdsSudokuManager(core::IDataProvider& data, ILumoAppController& app, bool hasAdverts)
      : _dataProvider(data), _appController(app), _hasAdverts(hasAdverts) {}

  bool HasRewarded() const override { return Enabled().Rewarded; }
  bool HasBanners() const override { return Enabled().Banner && GetBannerHeight() > 0; }
  using AdsManager::ShowBanner;
  void ShowBanner(const std::string& placement) override {
    ShowBanner(LumoBannerPosition::BOTTOM, placement);
  }

  // New players are not shown any when they go on after a pause.
  using AdsManager::ShowInterstitial;
  bool ShowInterstitial(const std::string& placement) override;
  // Counts the levels that were begun, over all runs.
  void AddLevelAttempt() override;

 protected:
  void OnInitialized() override;

 private:
  core::IDataProvider& _dataProvider;
  ILumoAppController& _appController;
  bool _hasAdverts;
};

}  // namespace services
