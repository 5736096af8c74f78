#pragma once
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/input/touch_target.h"

namespace ui {

// Lets two fingers or the wheel zoom a content, and any number of fingers or the mouse move it,
// while it keeps covering the node of this component.
class ZoomablePan : public engine::Component,
                    public engine::TouchTarget,
                    public engine::PointerDownListener,
                    public engine::PointerUpListener,
                    public engine::WheelListener {
 public:
  engine::Event<engine::Vec2> ZoomBegin;  // with the point between the fingers
  engine::Event<float> Zoom;
  engine::Event<> ZoomEnd;
  engine::Event<engine::Vec2> ContentMoved;  // world position

  engine::Node* Content() const { return _content.Get(); }
  void SetContent(engine::Node* content) { _content = content; }
  float MinZoom() const { return _minZoom; }
  float MaxZoom() const { return _maxZoom; }
  int TouchesCount() const { return static_cast<int>(_touches.size()); }

  // Within the limits, also while it is pulled beyond them.
  float ZoomValue() const { return std::clamp(_lastZoom, _minZoom, _maxZoom); }
  // Zooms about the point where fingers or wheel were last.
  void SetZoom(float zoom);
  // Moves the content just as far as it takes to see this part of it, which is told in the world.
  void BringIntoSight(const engine::Rect& part);
  // Forgets all fingers; the content stays as it is.
  void ResetZoom();

  bool IsHit(engine::Vec2) const override { return true; }
  void OnPointerDown(engine::Pointer& pointer) override;
  void OnPointerUp(engine::Pointer& pointer) override;
  bool OnWheel(engine::Vec2 notches) override;
  void OnUpdate() override;
  double SecondsUntilDue() const override { return engine::Never; }  // until a finger moves
  void OnEnable() override { ResetZoom(); }
  void OnDisable() override { ResetZoom(); }
  void OnFocus(bool) override { ResetZoom(); }

 private:
  void RememberTouches();
  engine::Vec2 AveragePosition() const;
  float Distance() const;  // between the first two fingers
  void FollowZoom();
  void FollowPan();
  void Move(engine::Vec2 way);
  engine::Vec2 ClampPanPosition(engine::Vec2 position, float zoom) const;
  engine::Routine SpringBack();

  engine::OptionalRef<engine::Node> _content;
  float _minZoom = 1, _maxZoom = 2;
  bool _elasticPan = false;  // it may be pulled beyond its limits, and springs back

  std::vector<engine::Ref<engine::Pointer>> _touches;  // in the order they came
  float _lastDelta = 0;
  float _lastZoom = 1;
  bool _zoomBegan = false;
  engine::Vec2 _lastAvgPos;
  engine::RoutineHandle _elasticRoutine;

 public:
  using Described = engine::Fields<&ZoomablePan::_content, &ZoomablePan::_minZoom,
                                   &ZoomablePan::_maxZoom, &ZoomablePan::_elasticPan>;
};
inline const bool ZoomablePanKnown = engine::Know<ZoomablePan>();

}  // namespace ui
