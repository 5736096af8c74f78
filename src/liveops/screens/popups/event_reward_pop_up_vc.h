#pragma once
#include "liveops/content/live_ops_localized_conditional_text.h"
#include "liveops/screens/live_ops_event_pop_ups.h"
#include "ui/controls/stitch_rays.h"

namespace liveops {

// What the last level has brought, with stitches that fly out from behind it. Collecting it leads
// back to the event's screen.
class EventRewardPopUpVc : public EventRewardPopUpBase {
 public:
  void Open(EventRewardPopupSettings settings) override;

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void Claim();
  void ShowRewards();

  engine::Ref<engine::Button> _closeButton;
  engine::Ref<ui::StitchRays> _rays;
  engine::OptionalRef<LiveOpsLocalizedConditionalRewardValue> _rewardText;

  EventRewardPopupSettings _settings;

 public:
  using Described = engine::Extends<EventRewardPopUpBase, &EventRewardPopUpVc::_closeButton,
                                    &EventRewardPopUpVc::_rays, &EventRewardPopUpVc::_rewardText>;
};
inline const bool EventRewardPopUpVcKnown = engine::Know<EventRewardPopUpVc>();

}  // namespace liveops
