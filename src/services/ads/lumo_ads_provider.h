#pragma once
#include <functional>
#include <string>

#include "engine/base/event.h"
#include "engine/base/math.h"

namespace services {

// The members' names of all four are what the plug-in says and hears.
enum class AdState { noads, showing, shown, cached, clicked, completed, closed, idle };
enum class CrossPromoState { noAds, shown, closed };
enum class LumoBannerPosition { TOP, BOTTOM };
enum class BannerAlignment { bottom, center, top };

// Talks to the adverts plug-in, in the words that its version understands.
class LumoAdsProvider : public engine::Trackable {
 public:
  engine::Event<AdState> InterstitialStateChanged, RewardedStateChanged, OpenAdStateChanged;
  engine::Event<CrossPromoState> CrossPromoStateChanged;
  engine::Event<> Initialized;

  void Initialize();

  // Each kind has a switch, off at first. The plug-in hears of a change only.
  struct Switches {
    bool Banner = false, Interstitial = false, Rewarded = false, CrossPromo = false, OpenAd = false;
  };
  const Switches& Enabled() const { return _enabled; }
  void SetEnabled(const Switches& enabled);

  void ShowBanner(LumoBannerPosition position, const std::string& placement);
  void ShowBanner(LumoBannerPosition position, const std::string& placement, int verticalOffset);
  void ShowBanner(const std::string& placement, BannerAlignment alignment);
  // Only one other system can do that; here it throws.
  [[noreturn]] void ShowBannerWithPosition(const engine::Rect& rect, BannerAlignment alignment,
                                           const std::string& placement);
  void HideBanner();
  // Where the banner stands, in parts of the screen; its height in pixels follows from that.
  void SetBannerNormalizedRect(const engine::Rect& rect);
  int GetBannerHeight() const;

  bool IsInterstitialReady(const std::string& placement) const;
  bool ShowInterstitial(const std::string& placement);
  bool IsRewardedReady(const std::string& placement) const;
  bool ShowRewardedVideo(const std::string& placement);
  bool ShowCrossPromo();
  bool IsOpenAdCached() const;
  bool ShowOpenAd();

  void SetLevelAttempt(int levelAttempt);
  void TrackUserAction();
  void ShowMaxMediationDebugger();

 private:
  void OnMessage(const std::string& name, const std::string& data);

  Switches _enabled;
  bool _isCrossPromoStarted = false;
  int _bannerHeight = -1;
};

}  // namespace services
