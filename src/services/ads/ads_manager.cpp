/*
 * Keeps track of adverts between the game and the provider. A request first warns the rotator,
 * then goes to the provider, and if that accepts it, "showing" is told at once from here. Later
 * states come in through the provider's events and take the same path in FollowState: rotator,
 * shown flag, public event, then the callback of whoever asked. A filled callback also serves as
 * the lock that keeps a second request out until the first has ended.
 */
#include "services/ads/ads_manager.h"

#include "engine/device/http_client.h"
#include "engine/scene/world.h"

namespace services {
namespace {

// Hands a state to whoever waits for this advert; with its end a new one may begin.
template <class State>
void Tell(std::function<void(State)>& pending, State state, bool isOver) {
  // The slot is emptied before the call, so a callback that hears of the end can ask for the next
  // advert right away. Otherwise a copy is called, which stays alive even if the slot changes
  // meanwhile.
  const auto callback = isOver ? std::exchange(pending, nullptr) : pending;
  if (callback) callback(state);
}

template <class State, class Show>
void ShowFor(std::function<void(State)>& pending, std::function<void(State)> callback,
             bool isEnabled, State none, Show show) {
  if (!pending && isEnabled) {
    // The slot is filled before show(), because "showing" is raised inside it and must reach this
    // callback. An empty callback is replaced by one that does nothing, since an empty slot would
    // mean that no advert is under way.
    pending = callback ? callback : [](State) {};
    if (show()) return;
    // Refused, so no state will come to free the slot; left filled, it would turn down each later
    // request.
    pending = nullptr;
  }
  // Reached when another advert is pending, the kind is switched off or show() refused. The
  // callback of the pending advert stays untouched.
  if (callback) callback(none);
}

}  // namespace

void AdsManager::Initialize() {
  if (std::exchange(_isStarted, true)) return;
  using Me = AdsManager;
  // Listeners are added before the provider starts, so that nothing it reports from then on is
  // missed.
  _provider.InterstitialStateChanged.Add<&Me::OnInterstitialStateChanged>(this);
  _provider.RewardedStateChanged.Add<&Me::OnRewardedStateChanged>(this);
  _provider.OpenAdStateChanged.Add<&Me::OnOpenAdStateChanged>(this);
  _provider.CrossPromoStateChanged.Add<&Me::OnCrossPromoStateChanged>(this);
  _provider.Initialized.Add<&Me::OnInitialized>(this);
  _provider.Initialize();
}

void AdsManager::OnInitialized() {
  _isInitialized = true;
  Initialized.Raise();
}

void AdsManager::ShowBanner(LumoBannerPosition position, const std::string& placement) {
  _isBannerShown = true;
  _provider.ShowBanner(position, placement);
}
void AdsManager::ShowBanner(LumoBannerPosition position, const std::string& placement,
                            int verticalOffset) {
  _isBannerShown = true;
  _provider.ShowBanner(position, placement, verticalOffset);
}
void AdsManager::ShowBanner(const std::string& placement, BannerAlignment alignment) {
  _provider.ShowBanner(placement, alignment);
}
void AdsManager::HideBanner() {
  _isBannerShown = false;
  _provider.HideBanner();
}

// A strip that is to hold a banner reaches from the left edge, and over half of the screen at
// least.
engine::Rect AdsManager::GetNativeAdPos(const engine::Node& node) {
  const engine::Rect bounds = node.WorldBounds();
  const engine::Vec2 screen = engine::World::Get().ScreenSize();
  const float x = bounds.X / screen.X, width = bounds.Width / screen.X;
  // Node bounds count y from the bottom, the result from the top. On a screen 1920 high, a strip
  // of height 150 at the lower edge gets y = 1 - 150 / 1920 = 0.921875 and height 0.078125.
  return {x > 0.5f ? 0 : x, 1 - bounds.Top() / screen.Y, width < 0.5f ? 1 : width,
          bounds.Height / screen.Y};
}

bool AdsManager::IsInterstitialReady(const std::string& placement) const {
  return _provider.Enabled().Interstitial && _provider.IsInterstitialReady(placement);
}

bool AdsManager::ShowInterstitial(const std::string& placement) {
  BeforeShowCall();
  if (!_provider.ShowInterstitial(placement)) return false;
  // Marks the advert as shown without waiting for the plug-in, which may report "showing" once
  // more.
  OnInterstitialStateChanged(AdState::showing);
  return true;
}
bool AdsManager::ShowRewardedVideo(const std::string& placement) {
  BeforeShowCall();
  if (!_provider.ShowRewardedVideo(placement)) return false;
  OnRewardedStateChanged(AdState::showing);
  return true;
}
bool AdsManager::ShowOpenAd() {
  BeforeShowCall();
  if (!_provider.ShowOpenAd()) return false;
  OnOpenAdStateChanged(AdState::showing);
  return true;
}
bool AdsManager::ShowCrossPromo() {
  BeforeShowCall();
  return _provider.ShowCrossPromo();
}

void AdsManager::ShowInterstitial(const std::string& placement, AdCallback callback) {
  // The inner call is virtual, so a subclass that refuses a placement does so here too, and the
  // callback then hears "noads".
  ShowFor(_fullScreenCallback, std::move(callback), Enabled().Interstitial, AdState::noads,
          [&] { return ShowInterstitial(placement); });
}
void AdsManager::ShowRewardedVideo(const std::string& placement, AdCallback callback) {
  ShowFor(_fullScreenCallback, std::move(callback), Enabled().Rewarded, AdState::noads,
          [&] { return ShowRewardedVideo(placement); });
}
void AdsManager::ShowOpenAd(AdCallback callback) {
  ShowFor(_openAdCallback, std::move(callback), Enabled().OpenAd, AdState::noads,
          [&] { return ShowOpenAd(); });
}
void AdsManager::ShowCrossPromo(CrossPromoCallback callback) {
  ShowFor(_crossPromoCallback, std::move(callback), Enabled().CrossPromo, CrossPromoState::noAds,
          [&] { return ShowCrossPromo(); });
}

// One that covers the screen: it counts as seen from "showing" on, and only then it can be closed.
void AdsManager::FollowState(AdState state, bool& isShown, const engine::Event<AdState>& event,
                             AdCallback& pending) {
  if (_rotator) _rotator->OnAdsStateChanged(state);
  // Kept from before the change, as both the event and the end of the callback depend on it. A
  // second "closed" finds false here and raises no event.
  const bool wasShown = isShown;
  if (state == AdState::showing) isShown = true;
  if (state == AdState::closed || state == AdState::noads) isShown = false;
  if (state != AdState::closed || wasShown) event.Raise(state);
  // "noads" ends the wait only for an advert that was showing. Interstitials and videos share one
  // callback, so "noads" for a kind that is not on the screen leaves the slot filled.
  Tell(pending, state, state == AdState::closed || (state == AdState::noads && wasShown));
}

void AdsManager::OnInterstitialStateChanged(AdState state) {
  FollowState(state, _isInterstitialShown, InterstitialStateChanged, _fullScreenCallback);
}
void AdsManager::OnRewardedStateChanged(AdState state) {
  FollowState(state, _isRewardedShown, RewardedStateChanged, _fullScreenCallback);
}
void AdsManager::OnOpenAdStateChanged(AdState state) {
  FollowState(state, _isOpenAdShown, OpenAdStateChanged, _openAdCallback);
}
void AdsManager::OnCrossPromoStateChanged(CrossPromoState state) {
  CrossPromoStateChanged.Raise(state);
  // Here only "closed" frees the slot, and no "showing" is raised from this class.
  Tell(_crossPromoCallback, state, state == CrossPromoState::closed);
}

bool AdsManager::IsInternetAvailable() { return engine::IsNetworkReachable(); }

}  // namespace services
