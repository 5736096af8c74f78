/*
 * Turns advert requests into calls by name on the Android plug-in, and its messages back into
 * typed events. Cross promotion goes to a module of its own, the rest to the Ads module. The
 * plug-in's version decides which method names and arguments are used, and some calls are left out
 * for older ones. The switches are remembered here so that only changes are passed on, and a
 * measured banner height is kept for later questions.
 */
#include "services/ads/lumo_ads_provider.h"

#include <cmath>

#include "core/util/screen_utils.h"
#include "engine/base/json.h"
#include "engine/scene/world.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"
#include "services/bridge/state_message.h"

namespace services {
namespace {

// Result has to be named where an answer is wanted; without it the call returns nothing.
template <class Result = void, class... Arguments>
Result Ads(const char* method, const Arguments&... arguments) {
  return LumoNativeAndroid::CallStatic<Result>(AndroidModule::Ads, method, arguments...);
}

bool IsAtLeast(std::string_view version) { return LumoDispatcherAndroid::IsModuleAtLeast(version); }

// Tells the plug-in when a switch has moved.
void Move(bool& before, bool now, const char* enable, const char* disable) {
  // Stores the new value and compares the old one in a single step, so setting the same switches
  // twice makes no second call.
  if (std::exchange(before, now) != now) Ads(now ? enable : disable);
}

}  // namespace

void LumoAdsProvider::Initialize() {
  // Listens before the plug-in is started, so that its first message finds somebody.
  LumoDispatcherAndroid::RegisterListener<&LumoAdsProvider::OnMessage>(this);
  Ads("AdsInit", "{\"logs\":False}");
}

// Messages with other names are passed over. The state ones carry it in their data, which
// RaiseState reads.
void LumoAdsProvider::OnMessage(const std::string& name, const std::string& data) {
  if (name == "EASdkInitialized")
    Initialized.Raise();
  else if (name == "EAInterstitialStateChanged")
    RaiseState(InterstitialStateChanged, data);
  else if (name == "EARewardedStateChanged")
    RaiseState(RewardedStateChanged, data);
  else if (name == "EAOpenAdStateChanged")
    RaiseState(OpenAdStateChanged, data);
  else if (name == "ECrossPromoCallbackChanged")
    RaiseState(CrossPromoStateChanged, data);
}

void LumoAdsProvider::SetEnabled(const Switches& enabled) {
  Move(_enabled.Banner, enabled.Banner, "EnableBanner", "DisableBanner");
  Move(_enabled.Interstitial, enabled.Interstitial, "EnableInterstitial", "DisableInterstitial");
  Move(_enabled.Rewarded, enabled.Rewarded, "EnableRewarded", "DisableRewarded");
  Move(_enabled.OpenAd, enabled.OpenAd, "EnableOpenAd", "DisableOpenAd");
  _enabled.CrossPromo = enabled.CrossPromo;
  // Cross promotion is started the first time it is switched on and never again. Switching it off
  // changes only the remembered value, with no call to the plug-in.
  if (enabled.CrossPromo && !std::exchange(_isCrossPromoStarted, true))
    LumoNativeAndroid::CallStatic(AndroidModule::CrossPromo, "CrossPromoInit");
}

// The newest plug-in stands a banner above what covers the bottom of the screen.
void LumoAdsProvider::ShowBanner(LumoBannerPosition position, const std::string& placement) {
  if (!IsAtLeast("4.12.1")) return Ads("ShowBanner", placement, engine::EnumName(position));
  const bool isBottom = position == LumoBannerPosition::BOTTOM;
  // Rounded up, so that a part of a pixel cannot leave the banner too low: 33.2 becomes 34. At the
  // top the offset is 0.
  ShowBanner(position, placement,
             isBottom ? static_cast<int>(std::ceil(core::ScreenUtils::SafeArea().Y)) : 0);
}
void LumoAdsProvider::ShowBanner(LumoBannerPosition position, const std::string& placement,
                                 int verticalOffset) {
  Ads("ShowBanner", placement, engine::EnumName(position), verticalOffset);
}
void LumoAdsProvider::ShowBanner(const std::string& placement, BannerAlignment alignment) {
  // There are just two places, so an alignment other than top, center included, goes to the
  // bottom.
  ShowBanner(
      alignment == BannerAlignment::top ? LumoBannerPosition::TOP : LumoBannerPosition::BOTTOM,
      placement);
}
void LumoAdsProvider::ShowBannerWithPosition(const engine::Rect&, BannerAlignment,
                                             const std::string&) {
  // Throws on each call, so callers on Android have to use one of the other forms.
  throw std::logic_error("ios 4.3+ only");
}
void LumoAdsProvider::HideBanner() { Ads("HideBanner"); }

void LumoAdsProvider::SetBannerNormalizedRect(const engine::Rect& rect) {
  if (!IsAtLeast("4.12.1")) return;
  const float pixels = rect.Height * engine::World::Get().ScreenPixels().Y;
  // A share of the screen becomes whole pixels, rounded to the nearest: 0.078125 of 1920 gives
  // 150. The plug-in answers with the height that it will really use, and that is kept.
  _bannerHeight = Ads<int>("GetBannerHeight", static_cast<int>(std::nearbyint(pixels)));
}
int LumoAdsProvider::GetBannerHeight() const {
  // Until a height above 0 has been measured, each question goes to the plug-in, this time without
  // a wanted height.
  return _bannerHeight > 0 ? _bannerHeight : Ads<int>("GetBannerHeight");
}

bool LumoAdsProvider::IsInterstitialReady(const std::string& placement) const {
  // The method has another name from 4.12 on; the question and its argument are the same.
  return Ads<bool>(IsAtLeast("4.12") ? "IsInterstitialReady" : "IsInterstitialCached", placement);
}
bool LumoAdsProvider::ShowInterstitial(const std::string& placement) {
  return Ads<bool>("ShowInterstitial", placement);
}
bool LumoAdsProvider::IsRewardedReady(const std::string& placement) const {
  return Ads<bool>("IsRewardedCached", placement);
}
bool LumoAdsProvider::ShowRewardedVideo(const std::string& placement) {
  return Ads<bool>("ShowRewarded", placement);
}
bool LumoAdsProvider::ShowCrossPromo() {
  return LumoNativeAndroid::CallStatic<bool>(AndroidModule::CrossPromo, "CrossPromoShow");
}
bool LumoAdsProvider::IsOpenAdCached() const { return Ads<bool>("IsOpenAdCached"); }
bool LumoAdsProvider::ShowOpenAd() { return Ads<bool>("ShowOpenAd"); }

void LumoAdsProvider::SetLevelAttempt(int levelAttempt) { Ads("SetLevelAttempt", levelAttempt); }
void LumoAdsProvider::TrackUserAction() {
  // For an older plug-in the call is dropped silently, so callers need not know the version.
  if (IsAtLeast("4.5.0")) Ads("TrackUserAction");
}
void LumoAdsProvider::ShowMaxMediationDebugger() {
  if (IsAtLeast("4.5.0")) Ads("ShowMaxMediationDebugger");
}

}  // namespace services
