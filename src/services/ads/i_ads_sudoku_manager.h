#pragma once
#include <functional>
#include <string>

#include "engine/base/math.h"
#include "services/ads/lumo_ads_provider.h"

namespace services {

// Where adverts may stand.
namespace AdsPlacements {
inline constexpr const char* GameStartInterstitial = "start_level";
inline constexpr const char* GameEndInterstitial = "end_level";
inline constexpr const char* GameBanner = "banner_b_num2";
inline constexpr const char* GameInter = "gamescreen";
inline constexpr const char* GameInterNotReady = "gamescreen_progress_is_ready_false";
inline constexpr const char* PauseLevel = "pause_level";
inline constexpr const char* GameHintRewarded = "rewarded_hint";
}  // namespace AdsPlacements

// Adverts: interstitials cover the whole screen, banners a strip of it. This class itself has none.
class IAdsSudokuManager : public engine::Trackable {
 public:
  engine::Event<AdState> InterstitialStateChanged, RewardedStateChanged;

  virtual bool IsInterstitialShown() const { return false; }
  virtual bool IsInterstitialReady(const std::string& /*placement*/) const { return false; }
  // False: there is none to show. Otherwise its state tells when it has gone.
  virtual bool ShowInterstitial(const std::string& /*placement*/) { return false; }
  virtual bool ShowCrossPromo() { return false; }  // recommends another game; false: there is none
  virtual void AddLevelAttempt() {}
  virtual void TrackUserAction() {}  // somebody is playing, and not only looking at a screen

  virtual bool HasBanners() const { return false; }  // and so needs room for them
  virtual void ShowBanner(const std::string& /*placement*/) {}
  virtual void HideBanner() {}
  // Parts of the screen, from its upper left corner.
  virtual void SetBannerNormalizedRect(const engine::Rect&) {}
};

// Tells the player that an advert comes. This class itself never does.
class IAdWarningController {
 public:
  virtual ~IAdWarningController() = default;
  // False: nothing is shown, and nothing will be called.
  virtual bool TryShowAdWarning(const std::string& /*placement*/,
                                const std::function<void()>& /*onClosed*/) {
    return false;
  }
};

}  // namespace services
