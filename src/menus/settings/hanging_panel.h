#pragma once
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/graphic.h"
#include "ui/windows/window_root.h"

namespace menus {

// A panel at the end of the screen that leaves the board in sight: options and settings on a
// tablet, the choice of a theme. It rises as it comes, and sinks as it goes. On a tablet it can
// hang from a button of the window beneath, the first that is seen of those it names.
//
//   <node fill=""><OptionsWindowController/><HangingPanel buttons="_settingButton"/>
//     <node id="_back" fill=""><Image color="shadow 14%"/><Button/></node>
//     <node id="_panel" at="top-right" size="255 499" position="-24 -113"><CanvasGroup/>
//       <node id="_frame" fill=""><Box/></node>
//       <node id="_arrow" at="top" size="26 9"><Image/></node>
//       <node id="_inside" fill=""><CanvasGroup/> ... </node>
//     </node>
//   </node>
class HangingPanel : public engine::Component,
                     public ui::IShowAnimation,
                     public ui::IHideAnimation {
 public:
  engine::Tween PlayShow(ui::Action showLogic, ui::Action onComplete) override;
  engine::Tween PlayHide(ui::Action hideLogic, ui::Action onComplete) override;
  // Comes in the place of another one: the frame changes its size, and what is in it fades.
  void Replace(HangingPanel& old, ui::Action onComplete);

  // Makes it as high as its list, if there is room.
  void Fit();

  void OnCreate() override;
  void OnSizeChanged() override;  // the screen was turned

 private:
  void Place();
  const engine::Node* FindButton(const engine::Node& place) const;
  void ClipTo(const engine::Node& frame);
  engine::Sequence Move(engine::Vec2 place, float alpha, float seconds);

  std::vector<std::string> buttons;
  engine::Ref<engine::Graphic> _back;
  engine::Ref<engine::CanvasGroup> _panel, _inside;
  engine::Ref<engine::Node> _frame;
  engine::OptionalRef<engine::Node> _arrow;
  engine::OptionalRef<engine::Node> _list;  // without one its height is that of the template
  engine::Vec2 _home;                       // where the template has it

 public:
  using Described =
      engine::Fields<&HangingPanel::buttons, &HangingPanel::_back, &HangingPanel::_panel,
                     &HangingPanel::_inside, &HangingPanel::_frame, &HangingPanel::_arrow,
                     &HangingPanel::_list>;
};
inline const bool HangingPanelKnown = engine::Know<HangingPanel>();

// From one window with such a panel to another, or back.
class PanelTransition : public ui::IWindowTransition {
 public:
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, ui::Action onComplete) override;
};

}  // namespace menus
