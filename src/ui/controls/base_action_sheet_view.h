#pragma once
#include "engine/ui/graphics/graphic.h"
#include "ui/controls/base_window_view.h"

namespace ui {

// A sheet that slides up from the lower edge of the screen, over a dark ground. On tablets it can
// be a popover instead, beside what it belongs to.
//
//   <node fill=""><CanvasGroup/><StatsFilterWindowView tabletAnimation="true"/>
//     <node id="_back" fill=""><Image color="scrim" touchable="true"/></node>
//     <node id="_content" at="bottom-stretch" size="0 400"><CanvasGroup/> ... </node>
//   </node>
class BaseActionSheetView : public BaseWindowView, public IShowAnimation, public IHideAnimation {
 public:
  // What the popover stands over; set it before the sheet is shown.
  engine::Ref<engine::Node> TargetRect;

  engine::Tween PlayShow(Action showLogic, Action onComplete) override;
  engine::Tween PlayHide(Action hideLogic, Action onComplete) override;
  void OnOrientationChanged(LumoScreenOrientation orientation) override;

 protected:
  engine::Ref<engine::Graphic> _back;
  engine::Ref<engine::CanvasGroup> _content;
  bool _tabletAnimation = false;

 private:
  bool IsPopover() const;
  void MoveToTarget();
  engine::Sequence Slide(engine::Vec2 place, float alpha);

 public:
  using Described =
      engine::Extends<BaseWindowView, &BaseActionSheetView::_back, &BaseActionSheetView::_content,
                      &BaseActionSheetView::_tabletAnimation>;
};

}  // namespace ui
