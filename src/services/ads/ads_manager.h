#pragma once
#include <functional>
#include <memory>
#include <string>

#include "services/ads/i_ads_sudoku_manager.h"

namespace engine {
class Node;
}

namespace services {

// Whoever turns the screen for adverts, and back.
class IAdsScreenRotator {
 public:
  virtual ~IAdsScreenRotator() = default;
  virtual void BeforeShowCall() = 0;  // one that covers the screen is asked for
  virtual void OnAdsStateChanged(AdState state) = 0;
};

// Shows adverts: banners, interstitials (between two screens), rewarded videos, open adverts and
// those of the maker's own games. What covers the screen is heard of from "showing" to "closed".
class AdsManager : public IAdsSudokuManager {
 public:
  using AdCallback = std::function<void(AdState)>;
  using CrossPromoCallback = std::function<void(CrossPromoState)>;

  explicit AdsManager(IAdsScreenRotator* rotator = nullptr) : _rotator(rotator) {}

  engine::Event<AdState> OpenAdStateChanged;
  engine::Event<CrossPromoState> CrossPromoStateChanged;
  engine::Event<> Initialized;

  void Initialize();  // once
  bool IsInitialized() const { return _isInitialized; }
  LumoAdsProvider::Switches Enabled() const { return _provider.Enabled(); }
  void SetEnabled(const LumoAdsProvider::Switches& enabled) { _provider.SetEnabled(enabled); }

  using IAdsSudokuManager::ShowBanner;
  void ShowBanner(LumoBannerPosition position, const std::string& placement);
  void ShowBanner(LumoBannerPosition position, const std::string& placement, int verticalOffset);
  void ShowBanner(const std::string& placement, BannerAlignment alignment);
  void ShowBannerWithPosition(const engine::Rect& rect, BannerAlignment alignment,
                              const std::string& placement) {
    _provider.ShowBannerWithPosition(rect, alignment, placement);
  }
  void HideBanner() override;
  int GetBannerHeight() const override { return _provider.GetBannerHeight(); }
  // Parts of the screen, y from its top; GetNativeAdPos measures them.
  void SetBannerNormalizedRect(const engine::Rect& rect) override {
    _provider.SetBannerNormalizedRect(rect);
  }
  static engine::Rect GetNativeAdPos(const engine::Node& node);

  bool IsInterstitialReady(const std::string& placement) const override;
  bool IsRewardedReady(const std::string& placement) const override {
    return _provider.IsRewardedReady(placement);
  }
  bool IsOpenAdCached() const { return _provider.IsOpenAdCached(); }

  // False: there is none. Otherwise the events tell how it goes on.
  bool ShowInterstitial(const std::string& placement) override;
  bool ShowRewardedVideo(const std::string& placement) override;
  bool ShowOpenAd();
  bool ShowCrossPromo() override;

  // The same for one that wants to hear of this very advert: every state until it is closed, or
  // only "noads" when there is none. Interstitials and rewarded videos wait for each other.
  void ShowInterstitial(const std::string& placement, AdCallback callback);
  void ShowRewardedVideo(const std::string& placement, AdCallback callback);
  void ShowOpenAd(AdCallback callback);
  void ShowCrossPromo(CrossPromoCallback callback);

  bool IsInterstitialShown() const override { return _isInterstitialShown; }
  bool IsRewardedShown() const override { return _isRewardedShown; }
  bool IsOpenAdShown() const { return _isOpenAdShown; }
  bool IsBannerShown() const { return _isBannerShown; }

  void SetLevelAttempt(int levelAttempt) { _provider.SetLevelAttempt(levelAttempt); }
  void TrackUserAction() override { _provider.TrackUserAction(); }
  void ShowMaxMediationDebugger() { _provider.ShowMaxMediationDebugger(); }

  static bool IsInternetAvailable();

 protected:
  virtual void OnInitialized();

 private:
  void OnInterstitialStateChanged(AdState state);
  void OnRewardedStateChanged(AdState state);
  void OnOpenAdStateChanged(AdState state);
  void OnCrossPromoStateChanged(CrossPromoState state);

  void BeforeShowCall() const {
    if (_rotator) _rotator->BeforeShowCall();
  }
  void FollowState(AdState state, bool& isShown, const engine::Event<AdState>& event,
                   AdCallback& pending);

  IAdsScreenRotator* _rotator;
  LumoAdsProvider _provider;
  bool _isStarted = false, _isInitialized = false;
  bool _isInterstitialShown = false, _isRewardedShown = false, _isOpenAdShown = false;
  bool _isBannerShown = false;
  AdCallback _fullScreenCallback;  // of an interstitial or a rewarded video
  AdCallback _openAdCallback;
  CrossPromoCallback _crossPromoCallback;
};

}  // namespace services
