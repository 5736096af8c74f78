/*
 * Turns fingers and wheel notches into the scale and world position of the content. Pointer events
 * only keep the list of touches and the reference values _lastAvgPos and _lastDelta; OnUpdate then
 * compares the fingers with these. Zoom comes before pan, because SetZoom holds the old average
 * point still and FollowPan then moves the content by the way the average went. In elastic mode
 * the limits are passed freely until the last finger goes, and SpringBack restores them.
 */
#include "ui/controls/zoomable_pan.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/ui/input/input.h"
#include "engine/ui/layout/layout_part.h"

namespace ui {
namespace {

constexpr float Epsilon = 1e-5f;
constexpr float SpringSeconds = 1;

}  // namespace

void ZoomablePan::ResetZoom() {
  _touches.clear();
  _lastDelta = 0;
  _zoomBegan = false;
  // Later zooms multiply this value, so it must agree with the scale that the content really has.
  _lastZoom = _content ? _content->Scale().X : 1;
  _elasticRoutine.Stop();
}

// Fingers ---------------------------------------------------------------------------------------

void ZoomablePan::OnPointerDown(engine::Pointer& pointer) {
  _touches.emplace_back(&pointer);
  _elasticRoutine.Stop();
  RememberTouches();
}

void ZoomablePan::OnPointerUp(engine::Pointer& pointer) {
  // A finger that ResetZoom has forgotten still sends its release, which must raise nothing.
  if (std::erase(_touches, &pointer) == 0) return;
  RememberTouches();
  if (_touches.size() == 1) {
    _zoomBegan = false;
    ZoomEnd.Raise();
  }
  if (_touches.empty() && _elasticPan && _content) _elasticRoutine = Start(SpringBack());
}

// Neither a finger that comes nor one that goes makes the content jump.
void ZoomablePan::RememberTouches() {
  // Without fingers the average would divide by zero. With them, taking new references prevents a
  // jump: when one of two fingers at X 0 and 100 goes, the average shifts by 50 though nothing
  // moved.
  if (_touches.empty()) return;
  _lastAvgPos = AveragePosition();
  if (_touches.size() > 1) _lastDelta = Distance();
}

engine::Vec2 ZoomablePan::AveragePosition() const {
  engine::Vec2 sum;
  for (const auto& touch : _touches) sum += touch->Position;
  return sum / static_cast<float>(_touches.size());
}

float ZoomablePan::Distance() const {
  return (_touches[0]->Position - _touches[1]->Position).Length();
}

void ZoomablePan::OnUpdate() {
  if (_touches.empty() || !_content) return;
  if (_touches.size() > 1) FollowZoom();
  FollowPan();
}

// Zoom ------------------------------------------------------------------------------------------

void ZoomablePan::FollowZoom() {
  const float before = std::exchange(_lastDelta, Distance());
  if (std::abs(_lastDelta - before) < Epsilon) return;
  if (!std::exchange(_zoomBegan, true))
    ZoomBegin.Raise((_touches[0]->Position + _touches[1]->Position) / 2);
  // Fingers going from 50 to 75 apart multiply the zoom by 1.5. If they meet, the result is 0, and
  // in the next frame that they part it is infinite; SetZoom drops both, and _lastZoom stays
  // usable.
  SetZoom(_lastDelta / before * _lastZoom);
}

bool ZoomablePan::OnWheel(engine::Vec2 notches) {
  constexpr float Step = 1.15f;
  // Two notches give 1.15 * 1.15 = 1.3225 times the zoom. At a limit the clamped value equals
  // _lastZoom, and the call returns false.
  const float zoom = std::clamp(_lastZoom * std::pow(Step, notches.Y), _minZoom, _maxZoom);
  if (!_content || !_touches.empty() || zoom == _lastZoom) return false;
  _lastAvgPos = engine::Input::Get().WheelPosition();
  SetZoom(zoom);
  return true;
}

void ZoomablePan::SetZoom(float zoom) {
  // Fingers that meet in one point have no distance to compare with.
  if (!_content || !std::isfinite(zoom) || zoom <= 0) return;
  const float clamped = std::clamp(zoom, _minZoom, _maxZoom);
  const float applied = _elasticPan ? zoom : clamped;
  // Scales the distance from the fixed point to the content. With the point at 100, the content at
  // 120 and a zoom from 1 to 1.5, it goes to 130. This needs the old _lastZoom, so that is
  // replaced afterwards.
  const engine::Vec2 way = _content->WorldPosition() - _lastAvgPos;
  const engine::Vec2 place = _lastAvgPos + way * (applied / _lastZoom);
  _lastZoom = applied;
  _content->SetScale(applied);
  _content->SetWorldPosition(_elasticPan ? place : ClampPanPosition(place, applied));
  // Listeners get the value within the limits, even when the elastic scale is beyond them.
  Zoom.Raise(clamped);
}

// Pan -------------------------------------------------------------------------------------------

void ZoomablePan::FollowPan() {
  const engine::Vec2 average = AveragePosition();
  const engine::Vec2 way = average - _lastAvgPos;
  // The reference point stays as it was here, so tiny steps add up until they count.
  if (way.Length() < Epsilon) return;
  _lastAvgPos = average;
  Move(way);
}

void ZoomablePan::BringIntoSight(const engine::Rect& part) {
  const engine::Rect viewport = Owner().WorldBounds();
  // For a viewport from 0 to 200, a part from 190 to 230 gives -30 and one from -10 to 50 gives
  // 10. If both ends stick out, the first one wins.
  const auto way = [](float first, float last, float from, float to) {
    return first < from ? from - first : last > to ? to - last : 0;
  };
  Move({way(part.X, part.Right(), viewport.X, viewport.Right()),
        way(part.Y, part.Top(), viewport.Y, viewport.Top())});
}

void ZoomablePan::Move(engine::Vec2 way) {
  if (!_content || way == engine::Vec2{}) return;
  const engine::Vec2 place = _content->WorldPosition() + way;
  _content->SetWorldPosition(_elasticPan ? place : ClampPanPosition(place, _lastZoom));
  ContentMoved.Raise(_content->WorldPosition());
}

// Where the content may stand: it leaves no part of the viewport bare. One that is smaller stands
// in its middle.
engine::Vec2 ZoomablePan::ClampPanPosition(engine::Vec2 position, float zoom) const {
  if (zoom <= 1) return Owner().WorldPosition();
  const engine::Rect viewport = Owner().WorldBounds();
  const engine::Vec2 size = _content->Size() * _content->Parent()->WorldScale() * zoom;
  for (const engine::Axis axis : {engine::Axis::Horizontal, engine::Axis::Vertical}) {
    const float pivot = Along(_content->Pivot(), axis), length = Along(size, axis);
    // With a viewport from 0 to 200, a pivot of 0.5 and a length of 400, the place may be 0 to
    // 200. With a length of 100 the bounds cross, 150 and 50, and the middle, 100, is taken.
    const float first = Along(viewport.Max(), axis) - length * (1 - pivot);
    const float last = Along(viewport.Min(), axis) + length * pivot;
    float& place = Along(position, axis);
    place = first < last ? std::clamp(place, first, last) : (first + last) / 2;
  }
  return position;
}

engine::Routine ZoomablePan::SpringBack() {
  const float zoom = ZoomValue();
  // The goal is fixed at the start; a new finger or ResetZoom stops the routine.
  const engine::Vec2 place = ClampPanPosition(_content->WorldPosition(), zoom);
  for (float elapsed = 0; elapsed < SpringSeconds && _content;) {
    elapsed += engine::Clock::Get().Delta();
    const float part = std::min(elapsed / SpringSeconds, 1.0f);
    // Each step starts from the present value, not the first one, so the way back is faster than
    // linear. The last step has part 1 and lands exactly on the goal.
    _lastZoom = engine::Lerp(_lastZoom, zoom, part);
    _content->SetScale(_lastZoom);
    _content->SetWorldPosition(engine::Lerp(_content->WorldPosition(), place, part));
    co_await engine::NextFrame();
  }
}

}  // namespace ui
