#pragma once
#include <functional>

#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "menus/rewarded/rewarded_request.h"

namespace menus {

enum class RewardedButtonAdState {
  good,
  good_stub,  // looks the same, but can't be used
  no_wifi,    // waits for the network
  loading     // waits for a video, and counts the seconds
};

// The button that a video is asked for with. Where there never is one, it says nothing of videos
// and waits for nothing.
class RewardedAdButton : public engine::Component {
 public:
  void OnShow(std::shared_ptr<RewardedRequest> request);
  // Where there was no video, the next try may begin by itself.
  bool IsForced() const;
  // `onClick` when there is a video; `onTryUsed` when none has come.
  void Subscribe(std::function<void()> onClick, std::function<void()> onTryUsed);
  void Unsubscribe();

  void ClickLogic();  // as if it was tapped, but nobody did
  void Abort() { _routine.Stop(); }
  void Lock();
  void LockAndSetStub();
  void UnlockAndSetActual();

 private:
  void OnClick();
  void SetButtonState(RewardedButtonAdState state);
  engine::Routine WaitForVideo();
  engine::Routine WaitForNetwork();

  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Text> _label, _spinnerTimerText;
  engine::Ref<engine::Graphic> _wifiIcon, _adsObject;
  engine::Ref<engine::Node> _spinnerObject;

  std::shared_ptr<RewardedRequest> _request;
  engine::RoutineHandle _routine;
  std::function<void()> _onClick, _onTryUsed;

 public:
  using Described =
      engine::Fields<&RewardedAdButton::_button, &RewardedAdButton::_label,
                     &RewardedAdButton::_spinnerTimerText, &RewardedAdButton::_wifiIcon,
                     &RewardedAdButton::_adsObject, &RewardedAdButton::_spinnerObject>;
};
inline const bool RewardedAdButtonKnown = engine::Know<RewardedAdButton>();

}  // namespace menus
