/*
 * Starts a day's level at once if its month can be played, and otherwise waits for the pack and
 * then runs Start() again. While _waiting exists, the manager's events lead to one of three ends:
 * the level, an error shown through Fail(), or Cancel().
 */
#include "daily_challenge/content/daily_level_request.h"

#include "core/container/project_context.h"
#include "core/web/web_transfer.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"

namespace daily_challenge {

using core::Service;

void DailyLevelRequest::Start(const engine::DateTime& day, ui::IWindowsManager& windows) {
  // A second click during the wait changes neither the day nor the windows.
  if (_waiting) return;
  _day = day;
  _month = DailyChallengeUtils::ToDateStringBackend(day);
  _windows = &windows;
  const auto& settings = Service<DailyChallengeSettings>();
  if (settings.UseLocalQpk || Service<DailyChallengeCacheManager>().IsPackExist(_month))
    return Service<IDailyChallengeController>().RequestLevelStart(day, _source);
  if (core::WebTransfer::IsReachable(settings.Url)) return WaitForPack();
  Fail(DailyChallengeLumoPopupDataProvider::GetNoInternetPopupData(),
       std::make_shared<core::NetworkFallbackData>());
}

void DailyLevelRequest::WaitForPack() {
  _waiting = std::make_unique<engine::Trackable>();
  auto& content = Service<DailyChallengeResourceManager>();
  // The listeners hang on this object, so dropping it ends them all. They are added before
  // DownloadContent(), so nothing it raises is missed.
  engine::Trackable* waiting = _waiting.get();
  content.OnQpkDownloaded.Add(waiting, [this](const auto& month) { OnPackDownloaded(month); });
  content.OnDownloadError.Add(
      waiting, [this](const auto& popup, const auto& failure) { OnDownloadError(popup, failure); });
  content.OnContentUpdated.Add(waiting, [this] { OnContentUpdated(); });
  Waiting.Raise(true);
  content.DownloadContent();
}

void DailyLevelRequest::Cancel() {
  // Emptied before the event goes out, so a listener may call Start() again, and a second Cancel()
  // raises nothing.
  if (std::exchange(_waiting, {})) Waiting.Raise(false);
}

void DailyLevelRequest::OnPackDownloaded(const std::string& month) {
  if (month != _month) return;
  Cancel();
  // Works only after Cancel(), as Start() returns while _waiting is set.
  Start(_day, *_windows);
}

void DailyLevelRequest::OnDownloadError(const DailyChallengeLumoPopupData& popup,
                                        const Failure& failure) {
  const auto* pack = dynamic_cast<const PackageFallbackData*>(failure.get());
  // A failure without a pack concerns every month; another month's pack is no concern here.
  if (!pack || pack->Id == _month) Fail(popup, failure);
}

// The month may not be in the catalogue at all.
void DailyLevelRequest::OnContentUpdated() {
  const auto& content = Service<DailyChallengeResourceManager>();
  if (!content.ContentExists(_month))
    Fail(content.DefineErrorPopupData(), std::make_shared<PackageFallbackData>());
}

void DailyLevelRequest::Fail(DailyChallengeLumoPopupData popup, Failure failure) {
  Cancel();
  Service<IDailyChallengeAppStateSender>().RequestLevelStartError(_day, popup, failure, *_windows);
  DailyChallengeAnalytics::DailyChallengeNoContent(popup.Reason);
}

}  // namespace daily_challenge
