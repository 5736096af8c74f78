#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "liveops/screens/live_ops_event_pop_ups.h"
#include "ui/controls/pagination.h"
#include "ui/controls/scroll_snap.h"

namespace liveops {

// Tells on a few pages how an event is played. The last one leads to the event's screen.
//
//   <use template="kit/slided_pop_up"><LiveOpsEventTutorialPopUpVc/>
//     <set id="_slides"><use template="event/tutorial_1"><ScrollSnapSlide/></use> ... </set>
//   </use>
class LiveOpsEventTutorialPopUpVc : public LiveOpsEventTutorialPopUpBase {
 public:
  void Open(EventScreenSettings settings) override;

 private:
  void OnInit() override;
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnActiveButtonPressed();
  void ShowPage(int page);
  void Report(const std::string& step) const;
  bool IsLast(int page) const { return page + 1 >= _pager->PagesCount(); }

  engine::Ref<engine::Button> _activeButton;
  engine::Ref<engine::Text> _label;  // what the button says
  engine::Ref<ui::ScrollSnap> _pager;
  engine::Ref<ui::Pagination> _dots;

  EventScreenSettings _settings;
  bool _isTutorialCompleted = false;  // before it was opened

 public:
  using Described =
      engine::Extends<LiveOpsEventTutorialPopUpBase, &LiveOpsEventTutorialPopUpVc::_activeButton,
                      &LiveOpsEventTutorialPopUpVc::_label, &LiveOpsEventTutorialPopUpVc::_pager,
                      &LiveOpsEventTutorialPopUpVc::_dots>;
};
inline const bool LiveOpsEventTutorialPopUpVcKnown = engine::Know<LiveOpsEventTutorialPopUpVc>();

}  // namespace liveops
