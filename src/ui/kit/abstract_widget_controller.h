#pragma once
#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/ui/canvas_group.h"

namespace ui {

// Base of what stands in a screen by itself and is made by others: a card of the win screen, the
// day's goals on the start screen. The screen makes it from its template, and calls Init first.
//
//   <node><StatisticsWidget/><node id="_content" fill=""><CanvasGroup/> ... </node></node>
class AbstractWidgetController : public engine::Component {
 public:
  // What the screen fades, and what it moves.
  engine::CanvasGroup& Group() const { return *_content; }
  engine::Node& ContentParent() const { return _content->Owner(); }

  // It has come or gone: the screen makes room.
  engine::Event<> OnShow, OnHide;

  virtual void Init() {}
  virtual void Subscribe() {}  // the screen takes input
  virtual void Unsubscribe() {}
  virtual void Show() { OnShow.Raise(); }
  virtual void Hide() { OnHide.Raise(); }
  // Whether it is there when the screen opens.
  virtual bool GetWidgetStateOnShow() const { return true; }
  // Whether it is showing something that nothing else should cover.
  virtual bool IsChanging() const { return false; }

 private:
  engine::Ref<engine::CanvasGroup> _content;

 public:
  using Described = engine::Fields<&AbstractWidgetController::_content>;
};

}  // namespace ui
