/*
 * Starts today's level at once if local packs are in use or the month's pack is cached, and
 * otherwise downloads the pack first. WaitForPack subscribes to the download; a finished pack
 * leads back into Start, and errors end in Fail. The optional _waiting marks a running wait and
 * also owns its subscriptions, so resetting it ends both.
 */
#include "daily_challenge/results/todays_level_request.h"

#include "core/container/project_context.h"
#include "core/web/web_transfer.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/contract/i_daily_challenge_controller.h"

namespace daily_challenge {

using core::Service;
using Request = TodaysLevelRequest;
using Time = DailyChallengeTimeManager;

void Request::Start() {
  // A second Start during a wait changes nothing.
  if (_waiting) return;
  _month = DailyChallengeUtils::ToDateStringBackend(Time::Today());
  const auto& settings = Service<DailyChallengeSettings>();
  if (settings.UseLocalQpk || Service<DailyChallengeCacheManager>().IsPackExist(_month))
    return Service<IDailyChallengeController>().RequestLevelStart(Time::Today(),
                                                                  PlayClickSource::banner);
  if (core::WebTransfer::IsReachable(settings.Url)) return WaitForPack();
  Fail(DailyChallengeLumoPopupDataProvider::GetNoInternetPopupData(),
       std::make_shared<core::NetworkFallbackData>());
}

void Request::WaitForPack() {
  // The handlers are tied to this object rather than to the request, so they can be dropped while
  // the request lives on.
  engine::Trackable* waiting = &_waiting.emplace();
  auto& content = Service<DailyChallengeResourceManager>();
  content.OnQpkDownloaded.Add(waiting, [this](const auto& month) { OnPackDownloaded(month); });
  content.OnDownloadError.Add(
      waiting, [this](const auto& popup, const auto& failure) { OnDownloadError(popup, failure); });
  content.OnContentUpdated.Add(waiting, [this] { OnContentUpdated(); });
  // The player may leave it.
  Service<IDailyChallengeAppStateSender>().ShowLoadingScreen([request = engine::Ref(this)] {
    // The loading screen may still hold this callback when the request is gone, hence the checked
    // reference.
    if (request) request->_waiting.reset();
  });
  // Comes last, so that the handlers are in place before the first event can arrive.
  content.DownloadContent();
}

void Request::Cancel() {
  if (!_waiting) return;
  _waiting.reset();
  Service<IDailyChallengeAppStateSender>().CloseLoadingScreen();
}

void Request::OnPackDownloaded(const std::string& month) {
  if (month != _month) return;
  // Must come before Start, which returns early while _waiting is set. Start then reads the date
  // anew, so a wait that ran into another month asks for that month's pack.
  Cancel();
  Start();
}

void Request::OnDownloadError(const DailyChallengeLumoPopupData& popup, const Failure& failure) {
  const auto* pack = dynamic_cast<const PackageFallbackData*>(failure.get());
  // An error about another month's pack is ignored; one that names no pack at all ends the wait.
  if (!pack || pack->Id == _month) Fail(popup, failure);
}

// The month may not be in the catalogue at all.
void Request::OnContentUpdated() {
  const auto& content = Service<DailyChallengeResourceManager>();
  if (!content.ContentExists(_month))
    Fail(content.DefineErrorPopupData(), std::make_shared<PackageFallbackData>());
}

void Request::Fail(const DailyChallengeLumoPopupData& popup, const Failure& failure) {
  // Closes the loading screen before the error is reported; does nothing when Start failed without
  // waiting.
  Cancel();
  Service<IDailyChallengeAppStateSender>().RequestLevelStartError(Time::Today(), popup, failure,
                                                                  Service<ui::IWindowsManager>());
  DailyChallengeAnalytics::DailyChallengeNoContent(popup.Reason);
}

}  // namespace daily_challenge
