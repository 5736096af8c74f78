#pragma once
#include "engine/base/event.h"
#include "engine/ui/canvas_group.h"

namespace ui {

// Base of what stands in a screen by itself and is made by others: a card of the win screen, the
// day's goals on the start screen. The screen makes it from its template, and calls Init first.
class AbstractWidgetController : public engine::Component {
 public:
  // What the screen fades, and what it moves.
  virtual engine::CanvasGroup& Group() const = 0;
  virtual engine::Node& ContentParent() const = 0;

  // It has come or gone by itself: the screen makes room.
  engine::Event<> OnShow, OnHide;

  virtual void Init() = 0;
  virtual void Subscribe() = 0;
  virtual void Unsubscribe() = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  // Whether it is there when the screen opens.
  virtual bool GetWidgetStateOnShow() const { return true; }
};

}  // namespace ui
