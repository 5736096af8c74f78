#pragma once
#include <functional>
#include <string>

#include "engine/base/math.h"
#include "services/ads/lumo_ads_provider.h"

namespace services {

// Where adverts may stand.
namespace AdsPlacements {
// Between two screens.
inline constexpr const char* GameStartInterstitial = "start_level";
inline constexpr const char* GameRestartInterstitial = "start_level";
inline constexpr const char* GameEndInterstitial = "end_level";
inline constexpr const char* PauseLevel = "pause_level";
inline constexpr const char* MathPuzzleGameStartInterstitial = "math_game_start";
inline constexpr const char* MathPuzzleGameOverInterstitial = "math_game_end";
inline constexpr const char* MathPuzzleGameContinueInterstitial = "math_game_continue";
// While a level is played; the second one is asked for where the first one was missing.
inline constexpr const char* GameInter = "gamescreen";
inline constexpr const char* GameInterNotReady = "gamescreen_progress_is_ready_false";
// Below a board.
inline constexpr const char* GameBanner = "banner_b_num2";
inline constexpr const char* MathPuzzleBanner = "math_bottom";
// Videos that pay for a hint, and for a second chance in a level, by its kind.
inline constexpr const char* GameHintRewarded = "rewarded_hint";
inline constexpr const char* GameOverRewarded = "rewarded_gameover";
inline constexpr const char* GameOverRewardedDc = "rewarded_gameover_dc";
inline constexpr const char* GameOverRewardedLiveOps = "rewarded_gameover_liveops";
inline constexpr const char* GameOverRewardedTdg = "rewarded_gameover_tdg";
}  // namespace AdsPlacements

// Adverts: interstitials and videos cover the whole screen, banners a strip of it. This class
// itself has none; tests add those that they need.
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

  // Videos that are watched for a reward.
  virtual bool HasRewarded() const { return false; }  // false: there will never be one
  virtual bool IsRewardedShown() const { return false; }
  virtual bool IsRewardedReady(const std::string& /*placement*/) const { return false; }
  virtual bool ShowRewardedVideo(const std::string& /*placement*/) { return false; }

  virtual bool HasBanners() const { return false; }  // and so needs room for them
  virtual int GetBannerHeight() const { return 0; }  // pixels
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
