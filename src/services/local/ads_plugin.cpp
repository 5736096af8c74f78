/*
 * Registers a handler for each advert call and plays through the states of an advert. A
 * full-screen one goes through Show, which replies that it is showing and shown, puts up an
 * AdvertPanel and leaves the last two states to the end of its countdown. A banner is one node
 * held in _banner and replaced by the next. The switch read in the constructor decides whether
 * anything is put up at all.
 */
#include "services/local/ads_plugin.h"

#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "services/bridge/state_message.h"
#include "services/local/advert_panel.h"
#include "services/local/crash_file.h"

namespace services {
namespace {

constexpr int AdvertSeconds = 3;
constexpr float BannerHeight = 59;  // canvas units

void ShowPanel(const std::string& placement, std::function<void()> onClosed) {
  engine::Template::Named("services/advert")
      ->Instantiate<AdvertPanel>(&engine::World::Get().Persistent().Root())
      ->Show("Advert " + placement, AdvertSeconds, std::move(onClosed));
}

}  // namespace

void AdvertPanel::Show(const std::string& title, int seconds, std::function<void()> onClosed) {
  _title->SetText(title);
  Start(CountDown(seconds, std::move(onClosed)));
}

// The parameters are taken by value because the routine goes on after Show has returned, when
// references to its arguments would dangle. With 3 seconds the text goes 3, 2, 1 before the panel
// closes; with 0 no number is shown.
engine::Routine AdvertPanel::CountDown(int seconds, std::function<void()> onClosed) {
  for (; seconds > 0; --seconds) {
    _seconds->SetText(std::to_string(seconds));
    co_await engine::RealSeconds(1);
  }
  Owner().Destroy();
  onClosed();
}

// The switch is read once, so settings that change later have no effect on this plug-in.
AdsPlugin::AdsPlugin(const OnlineSettings& settings) : _isOn(settings.IsSwitch("adverts", "on")) {
  On("AdsInit", [](const std::string&) { Reply("EASdkInitialized"); });
  for (const char* method :
       {"EnableBanner", "DisableBanner", "EnableInterstitial", "DisableInterstitial",
        "EnableRewarded", "DisableRewarded", "EnableOpenAd", "DisableOpenAd", "TrackUserAction",
        "ShowMaxMediationDebugger"})
    On(method, [] {});
  On("SetAppScreen", [](const std::string&) {});
  On("SetLevelAttempt", [](int) {});

  On("ShowBanner",
     [this](const std::string& placement, const std::string& position, int verticalOffset) {
       if (_isOn) ShowBanner(placement, position, verticalOffset);
     });
  On("HideBanner", [this] { HideBanner(); });
  // Whatever room there is for it, it is always as high.
  On("GetBannerHeight", [this](const PluginArguments&) {
    // From canvas units to whole pixels: at 2 pixels per unit the 59 units make 118. A fraction is
    // cut off.
    return _isOn ? static_cast<int>(BannerHeight * engine::World::Get().PixelsPerUnit()) : 0;
  });

  const auto isReady = [this](const std::string&) { return _isOn; };
  On("IsInterstitialReady", isReady);
  On("IsRewardedCached", isReady);
  On("IsOpenAdCached", [this] { return _isOn; });
  On("ShowInterstitial", [this](const std::string& placement) {
    return Show(placement, "EAInterstitialStateChanged");
  });
  On("ShowRewarded",
     [this](const std::string& placement) { return Show(placement, "EARewardedStateChanged"); });
  On("ShowOpenAd", [this] { return Show("", "EAOpenAdStateChanged"); });

  On("GetLastAnrTimeInterval", [] { return std::int64_t{-1}; });
  On("GetLastCrashTimeInterval", [] { return CrashFile::SecondsFromLastCrash(); });
}

// True means that the advert was taken, not that it is over: "completed" and "closed" follow when
// the countdown ends. The closing callback keeps the bare pointer reply, so it has to outlive the
// panel, as the literals passed in the constructor do.
bool AdsPlugin::Show(const std::string& placement, const char* reply) {
  if (!_isOn) return false;
  Reply(reply, SimpleStateMessage::Of("showing"));
  Reply(reply, SimpleStateMessage::Of("shown"));
  ShowPanel(placement, [reply] {
    Reply(reply, SimpleStateMessage::Of("completed"));
    Reply(reply, SimpleStateMessage::Of("closed"));
  });
  return true;
}

void AdsPlugin::ShowBanner(const std::string& placement, const std::string& position,
                           int verticalOffset) {
  // Takes away the strip that may still be there, since _banner is about to refer to the new one
  // and could no longer reach the old.
  HideBanner();
  _banner = engine::Template::Named("services/banner")
                ->Instantiate(&engine::World::Get().Persistent().Root());
  using enum engine::Node::Edge;
  // Whatever is not "TOP" goes to the bottom. The offset comes in pixels and is divided into
  // canvas units, so 100 at 2 pixels per unit becomes 50, while the height is in units already.
  _banner->Find("_strip")->SetInset(position == "TOP" ? Top : Bottom,
                                    verticalOffset / engine::World::Get().PixelsPerUnit(),
                                    BannerHeight);
  _banner->GetInChildren<engine::Text>()->SetText("Advert " + placement);
}

void AdsPlugin::HideBanner() {
  if (_banner) _banner->Destroy();
}

CrossPromoPlugin::CrossPromoPlugin(const OnlineSettings& settings) {
  On("CrossPromoInit", [] {});
  // Settled once, when the plug-in is made. The address only decides whether there is a promotion;
  // the panel does not open it.
  const bool isThere =
      settings.IsSwitch("adverts", "on") && !settings.Address("cross_promo").empty();
  On("CrossPromoShow", [isThere] {
    // A constexpr, so that the closing callback below can use it without capturing it.
    constexpr const char* Name = "ECrossPromoCallbackChanged";
    if (!isThere) return false;
    Reply(Name, SimpleStateMessage::Of("shown"));
    ShowPanel("cross_promo", [] { Reply(Name, SimpleStateMessage::Of("closed")); });
    return true;
  });
}

}  // namespace services
