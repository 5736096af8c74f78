#pragma once
#include "ui/controls/base_window_view.h"
#include "ui/controls/sheet_animation.h"

namespace ui {

// Base of the views of sheets: for windows in one piece, SheetAnimation does the same.
//
//   <node fill=""><StatsFilterWindowView tabletAnimation="true"/>
//     <node id="_back" fill=""><Image color="scrim" touchable="true"/></node>
//     <node id="_content" at="bottom-stretch" size="0 400"><CanvasGroup/> ... </node>
//   </node>
class BaseActionSheetView : public BaseWindowView, public SheetMotion {
 public:
  void OnOrientationChanged(LumoScreenOrientation orientation) override {
    BaseWindowView::OnOrientationChanged(orientation);
    FollowTarget();
  }
  using Described =
      engine::Extends<BaseWindowView, &BaseActionSheetView::_back, &BaseActionSheetView::_content,
                      &BaseActionSheetView::_tabletAnimation>;
};

}  // namespace ui
