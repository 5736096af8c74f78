#include "awards/screen/awards_toast_controller.h"

#include "awards/screen/awards_analytics.h"
#include "core/container/project_context.h"
#include "engine/device/http_client.h"
#include "ui/localization/localized.h"

namespace awards {

using Toast = AwardsToastController;

namespace {

constexpr float Seconds = 5;

}  // namespace

void Toast::OnShowScreen(ui::ToastController& toast, AwardType type) {
  _timer.Kill();
  _toast = &toast;
  _awardType = type;
  _isRequested = false;
  auto& failed = core::Service<IAwardSprites>().AwardLoadFail;
  failed.Remove<&Toast::OnAwardLoadFail>(this);
  failed.Add<&Toast::OnAwardLoadFail>(this);
}

void Toast::Subscribe() {
  _isSubscribed = true;
  if (std::exchange(_isRequested, false)) Show();
}

void Toast::Unsubscribe() {
  _isSubscribed = false;
  core::Service<IAwardSprites>().AwardLoadFail.Remove<&Toast::OnAwardLoadFail>(this);
}

void Toast::OnAwardLoadFail(AwardType type, const std::string&) {
  if (type != _awardType) return;
  core::Service<IAwardSprites>().AwardLoadFail.Remove<&Toast::OnAwardLoadFail>(this);
  if (_isSubscribed)
    Show();
  else
    _isRequested = true;
}

void Toast::Show() {
  if (!_toast) return;
  using ui::Localized;
  const bool isOnline = engine::IsNetworkReachable();
  const auto hide = [this] { OnHideScreen(true); };
  if (isOnline)
    _toast->OnInit({Localized("um_awards_toast_network_bad_title"),
                    Localized("um_awards_toast_network_bad_desc"), hide});
  else
    _toast->OnInit({Localized("um_awards_toast_network_no_title"),
                    Localized("um_awards_toast_network_no_desc"), hide});
  AwardsAnalytics::ToastShow(isOnline ? ToastType::error : ToastType::offline);
  _toast->PlayShow({}, true);
  _timer = engine::Tween::Call(this, Seconds, hide).Unscaled();
}

void Toast::OnHideScreen(bool animated) {
  _timer.Kill();
  if (_toast) _toast->PlayHide({}, animated);
}

}  // namespace awards
