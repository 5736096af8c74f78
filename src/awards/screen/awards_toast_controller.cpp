/*
 * Tells the player that award pictures failed to load, at most once while listening. The first
 * failure on a page in view ends the listening and shows the toast, or is remembered until
 * Subscribe if input isn't taken yet. What was told is carried over a turn of the screen.
 */
#include "awards/screen/awards_toast_controller.h"

#include "awards/store/awards_analytics.h"
#include "core/container/project_context.h"
#include "engine/device/http_client.h"

namespace awards {

void AwardsToastController::OnShowScreen(ui::ToastController& toast, AwardType type,
                                         bool isTurned) {
  _toast = &toast;
  SetAwardType(type);
  _isRequested = false;
  _isTold = _isTold && isTurned;
  auto& failed = core::Service<IAwardSprites>().AwardLoadFail;
  // Removed first, so that showing the screen twice in a row doesn't add the handler twice.
  failed.Remove<&AwardsToastController::OnAwardLoadFail>(this);
  if (!_isTold) failed.Add<&AwardsToastController::OnAwardLoadFail>(this);
}

void AwardsToastController::Subscribe() {
  _isSubscribed = true;
  if (std::exchange(_isRequested, false)) Show();
}

void AwardsToastController::Unsubscribe() {
  _isSubscribed = false;
  core::Service<IAwardSprites>().AwardLoadFail.Remove<&AwardsToastController::OnAwardLoadFail>(
      this);
}

void AwardsToastController::OnAwardLoadFail(AwardType type, const std::string&) {
  // A failure on a page out of view doesn't use up the one toast.
  if (!_awardTypes.contains(type)) return;
  core::Service<IAwardSprites>().AwardLoadFail.Remove<&AwardsToastController::OnAwardLoadFail>(
      this);
  if (_isSubscribed)
    Show();
  else
    _isRequested = true;
}

void AwardsToastController::Show() {
  if (!_toast) return;
  _isTold = true;
  // Asked when the toast appears, so a remembered failure is worded by the network as it is then.
  const bool isOnline = engine::IsNetworkReachable();
  if (isOnline)
    _toast->Tell("um_awards_toast_network_bad_title", "um_awards_toast_network_bad_desc");
  else
    _toast->Tell("um_awards_toast_network_no_title", "um_awards_toast_network_no_desc");
  AwardsAnalytics::ToastShow(isOnline ? ToastType::error : ToastType::offline);
}

void AwardsToastController::OnHideScreen(bool animated) {
  if (!_toast) return;
  if (_toast->Owner().IsActiveSelf()) _isTold = false;  // not read to its end
  _toast->PlayHide({}, animated);
}

}  // namespace awards
