#include "daily_challenge/calendar/daily_challenge_play_button.h"

#include "core/container/project_context.h"
#include "core/util/text_format.h"
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/contract/i_daily_challenge_controller.h"
#include "ui/localization/localized.h"

namespace daily_challenge {

using core::Service;
using Button = DailyChallengePlayButton;

namespace {

constexpr float FadeSeconds = 0.3f, PopoverDelay = 1, PopoverRise = 16;

}  // namespace

void Button::SetDay(const engine::DateTime& day) {
  _day = day;
  const std::string date = core::Format("month_{0:00}_day", day.Month());
  _label->SetKey("dc_play_day", ui::Localized(date, day.Day()));
}

void Button::Play(ui::IWindowsManager& windows) {
  const std::string month = DailyChallengeUtils::ToDateStringBackend(_day);
  if (Service<DailyChallengeSettings>().UseLocalQpk ||
      Service<DailyChallengeCacheManager>().IsPackExist(month))
    Service<IDailyChallengeController>().RequestLevelStart(_day, PlayClickSource::calendar);
  else
    Load(windows);
}

// Fetching ---------------------------------------------------------------------------------------

void Button::Load(ui::IWindowsManager& windows) {
  if (_loading) return;
  _loading = std::make_unique<engine::Trackable>();
  ShowLoader(true);
  auto& resources = Service<DailyChallengeResourceManager>();
  const std::string month = DailyChallengeUtils::ToDateStringBackend(_day);
  resources.OnQpkDownloaded.Add(_loading.get(), [=, this, &windows](const std::string& loaded) {
    if (loaded != month) return;
    StopLoading();
    Play(windows);
  });
  resources.OnDownloadError.Add(
      _loading.get(), [=, this, &windows](const auto& popup, const Failure& failure) {
        const auto* package = dynamic_cast<const PackageFallbackData*>(failure.get());
        if (!package || package->Id == month) Fail(windows, popup, failure);
      });
  resources.OnContentUpdated.Add(_loading.get(), [=, this, &windows, &resources] {
    if (!resources.ContentExists(month))
      Fail(windows, resources.DefineErrorPopupData(), std::make_shared<PackageFallbackData>());
  });
  resources.DownloadContent();
}

void Button::Fail(ui::IWindowsManager& windows, const DailyChallengeLumoPopupData& popup,
                  const Failure& failure) {
  const DailyChallengeLumoPopupData shown = popup;
  const Failure reason = failure;
  StopLoading();
  Service<IDailyChallengeAppStateSender>().RequestLevelStartError(_day, shown, reason, windows);
  DailyChallengeAnalytics::DailyChallengeNoContent(shown.Reason);
}

void Button::StopLoading() {
  if (!_loading) return;
  _loading = nullptr;
  ShowLoader(false);
}

void Button::ShowLoader(bool isShown) {
  _button->SetInteractable(!isShown);
  _motion.Kill();
  engine::Node& popover = _popover->Owner();
  if (isShown) popover.SetY(-PopoverRise);
  popover.SetActive(true);
  const float delay = isShown ? PopoverDelay : 0, alpha = isShown ? 1 : 0;
  _motion = engine::Sequence(this)
                .Append(FadeTo(*_loader, alpha, FadeSeconds))
                .Join(FadeTo(*_label, 1 - alpha, FadeSeconds))
                .Insert(delay, FadeTo(*_popover, alpha, FadeSeconds))
                .Insert(delay, MoveYTo(popover, isShown ? 0 : -PopoverRise, FadeSeconds))
                .Unscaled()
                .Then([isShown, &popover] { popover.SetActive(isShown); });
}

}  // namespace daily_challenge
