#include "services/local/ads_plugin.h"

#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "services/local/advert_panel.h"
#include "services/local/crash_file.h"

namespace services {
namespace {

constexpr int AdvertSeconds = 3;

std::string State(const char* state) { return std::string("{\"state\":\"") + state + "\"}"; }

}  // namespace

void AdvertPanel::Show(const std::string& title, int seconds, std::function<void()> onClosed) {
  _title->SetText(title);
  Start(CountDown(seconds, std::move(onClosed)));
}

engine::Routine AdvertPanel::CountDown(int seconds, std::function<void()> onClosed) {
  for (; seconds > 0; --seconds) {
    _seconds->SetText(std::to_string(seconds));
    co_await engine::RealSeconds(1);
  }
  Owner().Destroy();
  onClosed();
}

AdsPlugin::AdsPlugin(const OnlineSettings& settings) : _isOn(settings.IsSwitch("adverts", "on")) {
  On("AdsInit", [](const std::string&) { Reply("EASdkInitialized"); });
  for (const char* method :
       {"EnableBanner", "DisableBanner", "EnableInterstitial", "DisableInterstitial",
        "EnableRewarded", "DisableRewarded", "EnableOpenAd", "DisableOpenAd", "HideBanner",
        "TrackUserAction", "ShowMaxMediationDebugger"})
    On(method, [] {});
  On("SetAppScreen", [](const std::string&) {});
  On("SetLevelAttempt", [](int) {});

  On("ShowBanner", [](const std::string&, const std::string&, int) {});  // they take no room
  On("GetBannerHeight", [](const PluginArguments&) { return 0; });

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

bool AdsPlugin::Show(const std::string& placement, const char* reply) {
  if (!_isOn) return false;
  Reply(reply, State("showing"));
  Reply(reply, State("shown"));
  engine::Template::Named("services/advert")
      ->Instantiate<AdvertPanel>(&engine::World::Get().Persistent().Root())
      ->Show("Advert " + placement, AdvertSeconds, [reply] {
        Reply(reply, State("completed"));
        Reply(reply, State("closed"));
      });
  return true;
}

CrossPromoPlugin::CrossPromoPlugin() {
  On("CrossPromoInit", [] {});
  On("CrossPromoShow", [] { return false; });
}

}  // namespace services
