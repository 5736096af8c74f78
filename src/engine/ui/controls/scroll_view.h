#pragma once
#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/input/touch_target.h"
#include "engine/ui/layout/layout_part.h"

namespace engine {

// Moves a large content under a window: by dragging, by the wheel, by code. The parent of the
// content is that window; a ClipArea there cuts off what is outside.
//
//   <node id="list"><ScrollView/><ClipArea/>
//     <node id="_content" at="top"> ... </node>
//   </node>
//
// A drag across the direction it scrolls in goes to the next scroll view around it. Switched off
// (SetEnabled), it does not move, and all drags go there.
class ScrollView : public Component, public TouchTarget, public DragListener, public WheelListener {
 public:
  // After every frame in which it moved; the normalised position.
  Event<Vec2> Changed;

  Node& Content() const { return *_content; }
  void SetContent(Node& content) { _content = &content; }
  Node& Viewport() const { return *_content->Parent(); }

  // Which part is seen: x from 0, the left end, to 1; y from 0, the lower end, to 1, the top.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  // The one that has a node of the content in the middle, or as near to it as the ends allow.
  Vec2 PositionOf(const Node& node) const;

  // Where the content stands, in canvas units.
  Vec2 ContentPosition() const { return _content->Position(); }
  void SetContentPosition(Vec2 position) { _content->SetPosition(position); }

  // Canvas units a second, while it goes on moving by itself.
  Vec2 Velocity() const { return _velocity; }
  void StopMovement();
  bool IsDragged() const { return _isDragged; }

  bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? isHorizontal : isVertical; }
  void SetDirections(bool horizontal, bool vertical);

  // A list in front may hand its drags over by calling these.
  void OnPrepareDrag(Pointer& pointer) override;
  void OnBeginDrag(Pointer& pointer) override;
  void OnDrag(Pointer& pointer) override;
  void OnEndDrag(Pointer& pointer) override;
  bool OnWheel(Vec2 notches) override;
  void OnLateUpdate() override;
  double SecondsUntilDue() const override;
  void OnDisable() override;
  bool IsHit(Vec2) const override { return true; }

  enum class Edge { Elastic, Clamped };  // beyond its ends it springs back, or does not go there

 protected:
  // How far the content must move to be within its ends again; nothing while it is.
  Vec2 WayBack() const;

  Edge edge = Edge::Elastic;

 private:
  Rect ContentRect() const;
  DragListener* Outer() const;
  void Coast(Axis axis, float seconds);
  bool HasChanged() const;

  Ref<Node> _content;
  bool isHorizontal = false;
  bool isVertical = true;
  float elasticity = 0.1f;  // seconds to spring back
  float slowdown = 0.135f;  // part of the velocity that is left after a second
  float wheelStep = 48;     // canvas units a notch

  bool _isDragged = false;
  Vec2 _dragStart, _contentStart;
  Ref<Component> _handedTo;  // has taken a drag that was not for this one
  Vec2 _velocity;
  std::optional<Vec2> _wheelGoal;
  Vec2 _lastPosition;
  Vec2 _toldPosition{0, 1};

 public:
  using Described = Fields<&ScrollView::_content, &ScrollView::isHorizontal,
                           &ScrollView::isVertical, &ScrollView::edge, &ScrollView::elasticity,
                           &ScrollView::slowdown, &ScrollView::wheelStep>;
};
inline const bool ScrollViewKnown = Know<ScrollView>();

Tween ScrollTo(ScrollView& view, Vec2 normalizedPosition, float seconds);

// How far a content comes with a finger that pulls it this far beyond its end: the further, the
// less. The room is the length of its window.
float Rubber(float way, float room);

}  // namespace engine
