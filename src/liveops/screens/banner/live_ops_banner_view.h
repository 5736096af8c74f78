#pragma once
#include "engine/ui/components.h"
#include "liveops/events/live_ops_event_screens.h"
#include "liveops/screens/award_view.h"
#include "liveops/screens/banner/levels_picture.h"
#include "liveops/screens/lumo_timer.h"

namespace liveops {

// An event on the start screen, as its package has it: how far it is, and how long it goes on;
// after its end what was won.
class LiveOpsBannerView : public LiveOpsBannerViewBase {
 public:
  engine::Event<>& Clicked() { return _activeButton->Clicked; }

  void ShowActiveState(const LiveOpsEvent& event, std::function<void()> onFinishTimer);
  void ShowActiveStateStub(const EventQueries& events);

 private:
  engine::Ref<engine::Button> _activeButton;
  engine::Ref<engine::Image> _eventIconImage;  // until a level is solved
  engine::Ref<LevelsPicture> _levels;
  engine::Ref<engine::Node> _activeState, _activeStubState;
  engine::Ref<LumoTimer> _timer;
  engine::Ref<AwardView> _award;  // the best one

 public:
  using Described =
      engine::Extends<LiveOpsBannerViewBase, &LiveOpsBannerView::_activeButton,
                      &LiveOpsBannerView::_eventIconImage, &LiveOpsBannerView::_levels,
                      &LiveOpsBannerView::_activeState, &LiveOpsBannerView::_activeStubState,
                      &LiveOpsBannerView::_timer, &LiveOpsBannerView::_award>;
};
inline const bool LiveOpsBannerViewKnown = engine::Know<LiveOpsBannerView>();

}  // namespace liveops
