#pragma once
#include "liveops/i_finish_popup.h"
#include "liveops/screens/banner/live_ops_banner_view.h"
#include "liveops/screens/banner/live_ops_start_screen_popup_provider.h"
#include "ui/kit/base_banner.h"

namespace liveops {

// The present event's place on the start screen. What it looks like comes with the event. Once the
// event is over it stays until the player has been told how it ended; then the next event may come.
class LiveOpsBanner : public ui::BaseBanner, public IFinishPopup {
 public:
  bool IsNeedToShowPopup() const override;
  bool ShowPopup(std::function<void()> onClosed) override;

 private:
  void OnInitialize() override;
  void UpdateBannerState() override;
  bool CanSubscribe() const override { return !_isFinishPopupShown && BaseBanner::CanSubscribe(); }
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnFocused() override;

  void OnEventChanged() { UpdateBannerState(); }
  void OnEventStateChanged(LiveOpsEvent&, LiveOpsEventState) { UpdateBannerState(); }
  void OnInitializationChanged(LiveOpsEvent&) { UpdateBannerState(); }
  void OnBannerClick();
  void OnFinishTimer();
  void OnFinishPopupClosed(const std::function<void()>& onClosed);

  bool HasView(const LiveOpsEvent& event);
  void ShowStarted(LiveOpsEvent& event);
  void ShowEnded();
  void SkipEvent();
  void HideBanner() { SetBannerState(ui::BannerState::Hidden, false); }

  engine::Ref<LiveOpsController> _events;  // none where there are no events
  std::unique_ptr<LiveOpsStartScreenPopupProvider> _popup;
  engine::Ref<LiveOpsBannerView> _eventBannerView;
  int _viewEventId = -1;
  bool _isFinishPopupShown = false;

 public:
  using Described = engine::Extends<BaseBanner>;
};
inline const bool LiveOpsBannerKnown = engine::Know<LiveOpsBanner>();

}  // namespace liveops
