#pragma once
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/graphic.h"
#include "ui/windows/window_root.h"

namespace ui {

// The way of a sheet: up from the lower edge of the screen, over a dark ground, and down again. On
// tablets it can be a popover instead, beside what it belongs to.
class SheetMotion : public IShowAnimation, public IHideAnimation {
 public:
  // What the popover stands over; set it before the window is shown. Without one it stands in the
  // middle.
  engine::Ref<engine::Node> TargetRect;

  engine::Tween PlayShow(Action showLogic, Action onComplete) override;
  engine::Tween PlayHide(Action hideLogic, Action onComplete) override;

 protected:
  // The screen was turned.
  void FollowTarget();
  bool IsPopover() const;
  // Puts the popover into its place: that of its target, or the middle.
  virtual void MoveToTarget();

  engine::Ref<engine::Graphic> _back;
  engine::Ref<engine::CanvasGroup> _content;
  bool _tabletAnimation = false;  // whether it is a popover on tablets

 private:
  engine::Sequence Slide(engine::Vec2 place, float alpha);
};

// Makes any window such a sheet.
//
//   <node fill=""><DifficultyWindow/><SheetAnimation/>
//     <node id="_back" fill=""><Image color="scrim"/><Button/></node>
//     <node id="_content" at="bottom-stretch" size="0 400"><CanvasGroup/> ... </node>
//   </node>
class SheetAnimation : public engine::Component, public SheetMotion {
 public:
  void OnSizeChanged() override { FollowTarget(); }
  using Described = engine::Fields<&SheetAnimation::_back, &SheetAnimation::_content,
                                   &SheetAnimation::_tabletAnimation>;
};
inline const bool SheetAnimationKnown = engine::Know<SheetAnimation>();

}  // namespace ui
