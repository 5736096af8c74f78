/*
 * Moves a content node under its parent, the viewport, and works out where its ends are. A drag
 * sets the position straight from the finger, while a wheel notch only sets a goal; OnLateUpdate
 * then measures the speed of a drag, or lets Coast move towards the goal, back to the ends or
 * onwards with that speed. WayBack is the one measure of the ends for all of them. Changed is
 * raised from OnLateUpdate alone, once a frame at most, when the normalised position differs from
 * the one told last.
 */
#include "engine/ui/controls/scroll_view.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/ui/input/input.h"

namespace engine {
namespace {

constexpr Axis Axes[] = {Axis::Horizontal, Axis::Vertical};
constexpr float SlowestMove = 1;    // canvas units a second; below that it stands
constexpr float Unnoticed = 0.05f;  // canvas units
constexpr float WheelSeconds = 0.06f;

// A step of a spring that comes to rest without swinging.
void Spring(float& place, float& velocity, float goal, float restSeconds, float seconds) {
  // This is the exact solution of a critically damped spring, so the path does not depend on the
  // length of the frames. From rest 100 away, with 0.1 rest seconds, (100 + 200) * exp(-2), about
  // 41, are left after 0.1 seconds.
  const float pull = 2 / restSeconds;
  const float way = place - goal;
  const float push = (velocity + pull * way) * seconds;
  const float decay = std::exp(-pull * seconds);
  place = goal + (way + push) * decay;
  velocity = (velocity - pull * push) * decay;
  // Far down a very long content neighbouring numbers are too far apart to come nearer than this.
  const float coarseness = std::max(std::abs(goal) * 5e-6f, 1.0f);
  if (std::abs(place - goal) > Unnoticed * coarseness) return;
  if (std::abs(velocity) > SlowestMove * coarseness) return;
  // Set exactly, because OnLateUpdate compares the place with the wheel goal by ==.
  place = goal;
  velocity = 0;
}

}  // namespace

float Rubber(float way, float room) {
  if (room <= 0) return 0;
  // A way of 100 in a room of 400 gives (1 - 1 / 1.1375) * 400, about 48; longer ones come ever
  // closer to the room.
  const float followed = (1 - 1 / (std::abs(way) * 0.55f / room + 1)) * room;
  return std::copysign(followed, way);
}

// Places ----------------------------------------------------------------------------------------

// In the coordinates of the viewport.
Rect ScrollView::ContentRect() const {
  const Matrix toViewport = Viewport().ToWorld().Inverse() * Content().ToWorld();
  const Rect local = Content().LocalRect();
  const Vec2 a = toViewport * local.Min(), b = toViewport * local.Max();
  return Rect::Between({std::min(a.X, b.X), std::min(a.Y, b.Y)},
                       {std::max(a.X, b.X), std::max(a.Y, b.Y)});
}

Vec2 ScrollView::WayBack() const {
  const Rect view = Viewport().LocalRect(), content = ContentRect();
  Vec2 way;
  for (const Axis axis : Axes) {
    if (!Scrolls(axis)) continue;
    const float room = Along(view.Size(), axis), length = Along(content.Size(), axis);
    // How far the content begins before the window. A long one may have 0 to length - room here:
    // with length 900, room 300 and start 650 it must come back by 650 - 600 = 50.
    const float start = Along(view.Min(), axis) - Along(content.Min(), axis);
    // A content that fits stands where its pivot says: at the top, in the middle.
    if (length <= room)
      Along(way, axis) = start + (room - length) * Along(Content().Pivot(), axis);
    else
      Along(way, axis) = start - std::clamp(start, 0.0f, length - room);
  }
  return way;
}

Vec2 ScrollView::NormalizedPosition() const {
  const Rect view = Viewport().LocalRect(), content = ContentRect();
  const Vec2 hidden = content.Size() - view.Size();
  // Where nothing is hidden there is nothing to divide by; the left end and the top stand for it.
  return {hidden.X > Unnoticed ? (view.X - content.X) / hidden.X : 0,
          hidden.Y > Unnoticed ? (view.Y - content.Y) / hidden.Y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  World::Get().LayOutNow();
  StopMovement();
  const Rect view = Viewport().LocalRect(), content = ContentRect();
  const Vec2 hidden = content.Size() - view.Size();
  const Vec2 way = view.Min() - content.Min() - hidden * position;
  const bool isAcross = isHorizontal && hidden.X > 0, isUpright = isVertical && hidden.Y > 0;
  SetContentPosition(ContentPosition() + Vec2{isAcross ? way.X : 0, isUpright ? way.Y : 0});
}

Vec2 ScrollView::PositionOf(const Node& node) const {
  World::Get().LayOutNow();
  const Vec2 room = Viewport().Size(), hidden = Content().Size() - room;
  const Vec2 middle = Content().ToLocal(node.ToWorld() * node.LocalRect().Center());
  const Vec2 start = middle - Content().LocalRect().Min() - room / 2;
  return {hidden.X > Unnoticed ? std::clamp(start.X / hidden.X, 0.0f, 1.0f) : 0,
          hidden.Y > Unnoticed ? std::clamp(start.Y / hidden.Y, 0.0f, 1.0f) : 1};
}

void ScrollView::SetDirections(bool horizontal, bool vertical) {
  isHorizontal = horizontal;
  isVertical = vertical;
}

void ScrollView::StopMovement() {
  _velocity = {};
  _wheelGoal.reset();
}

// Dragging --------------------------------------------------------------------------------------

DragListener* ScrollView::Outer() const { return FindListener<DragListener>(Owner().Parent()); }

void ScrollView::OnPrepareDrag(Pointer& pointer) {
  StopMovement();
  if (DragListener* outer = Outer()) outer->OnPrepareDrag(pointer);
}

void ScrollView::OnBeginDrag(Pointer& pointer) {
  if (!_content) return;
  const Vec2 place = Viewport().ToLocal(pointer.Position);
  const Vec2 way = place - Viewport().ToLocal(pointer.PressPosition);
  const Axis axis = std::abs(way.X) > std::abs(way.Y) ? Axis::Horizontal : Axis::Vertical;
  DragListener* outer = Scrolls(axis) ? nullptr : Outer();
  _handedTo = dynamic_cast<Component*>(outer);
  if (outer) return outer->OnBeginDrag(pointer);
  StopMovement();
  _isDragged = true;
  // The first bit of the way only told a drag from a tap: the content does not jump after it.
  const float far = way.Length();
  _dragStart = far > 0 ? place - way * (1 - std::min(Input::DragThreshold / far, 1.0f)) : place;
  _contentStart = _lastPosition = ContentPosition();
}

void ScrollView::OnDrag(Pointer& pointer) {
  if (_handedTo) return dynamic_cast<DragListener&>(*_handedTo).OnDrag(pointer);
  if (!_isDragged || !_content) return;
  const Vec2 way = Viewport().ToLocal(pointer.Position) - _dragStart;
  // Counted from the start of the drag each time, so the stretch of the last call is not stretched
  // again.
  SetContentPosition(_contentStart + Vec2{isHorizontal ? way.X : 0, isVertical ? way.Y : 0});
  const Vec2 back = WayBack(), room = Viewport().Size();
  const bool isElastic = edge == Edge::Elastic;
  const Vec2 beyond = isElastic ? Vec2{Rubber(back.X, room.X), Rubber(back.Y, room.Y)} : Vec2{};
  // Back to the end, then out again by the damped way; a clamped view has no way beyond and stops
  // at the end.
  SetContentPosition(ContentPosition() + back - beyond);
}

void ScrollView::OnEndDrag(Pointer& pointer) {
  if (_handedTo) dynamic_cast<DragListener&>(*_handedTo).OnEndDrag(pointer);
  _handedTo = {};
  _isDragged = false;
}

void ScrollView::OnDisable() {
  _isDragged = false;
  StopMovement();
}

bool ScrollView::OnWheel(Vec2 notches) {
  if (!_content) return false;
  const Axis axis =
      std::abs(notches.X) > std::abs(notches.Y) ? Axis::Horizontal : Axis::Vertical;
  const float hidden = Along(ContentRect().Size() - Viewport().Size(), axis);
  if (!Scrolls(axis) || hidden <= Unnoticed) return false;
  if (Viewport().ToWorld().A < 0) notches.X = -notches.X;
  // Quick notches add up from the goal, not from where the content has got to: two make 96 units,
  // not less.
  const Vec2 start = _wheelGoal.value_or(ContentPosition());
  const Vec2 way = notches * -wheelStep;
  const Vec2 present = ContentPosition();
  // The content goes to the goal for a moment so that WayBack can bound it, then returns; Coast
  // does the real move.
  SetContentPosition(start + Vec2{isHorizontal ? way.X : 0, isVertical ? way.Y : 0});
  _wheelGoal = ContentPosition() + WayBack();
  SetContentPosition(present);
  return true;
}

// Moving by itself ------------------------------------------------------------------------------

void ScrollView::OnLateUpdate() {
  if (!_content) return;
  const float seconds = Clock::Get().UnscaledDelta();
  if (seconds > 0 && _isDragged) {
    // The way of the last frames counts most; a finger that rests before it lets go leaves no
    // speed.
    const Vec2 present = (ContentPosition() - _lastPosition) / seconds;
    // The new speed weighs ten times the seconds of the frame: a sixth at 60 frames a second, all
    // of it from 0.1 seconds on.
    _velocity = Lerp(_velocity, present, std::min(seconds * 10, 1.0f));
  } else if (seconds > 0) {
    bool isAtGoal = true;
    for (const Axis axis : Axes) {
      if (!Scrolls(axis)) continue;
      Coast(axis, seconds);
      isAtGoal &= _wheelGoal && Along(ContentPosition(), axis) == Along(*_wheelGoal, axis);
    }
    if (isAtGoal) _wheelGoal.reset();
  }
  _lastPosition = ContentPosition();
  if (HasChanged()) Changed.Raise(_toldPosition = NormalizedPosition());
}

double ScrollView::SecondsUntilDue() const {
  if (!_content) return Never;
  const bool isMoving = _isDragged || _wheelGoal || _velocity != Vec2{};
  // 0 asks for the next frame. A content beyond its ends asks too, even at rest, so that it is
  // brought back.
  return isMoving || HasChanged() || WayBack().Length() > Unnoticed ? 0 : Never;
}

void ScrollView::Coast(Axis axis, float seconds) {
  Vec2 position = ContentPosition();
  float& place = Along(position, axis);
  float& velocity = Along(_velocity, axis);
  const float back = Along(WayBack(), axis);
  if (_wheelGoal) {
    Spring(place, velocity, Along(*_wheelGoal, axis), WheelSeconds, seconds);
  } else if (std::abs(back) > Unnoticed) {
    if (edge == Edge::Elastic)
      Spring(place, velocity, place + back, elasticity, seconds);
    else
      place += back;
  } else if (velocity != 0) {
    // A power of the time, so the loss of speed is the same at any frame rate: 600 units a second
    // fall to about 220 after half a second and 81 after one.
    velocity *= std::pow(slowdown, seconds);
    if (std::abs(velocity) < SlowestMove) velocity = 0;
    place += velocity * seconds;
  }
  SetContentPosition(position);
  // An elastic view may run past its end here; the next frames spring it back. A clamped one is
  // put back at once and loses its speed.
  if (edge == Edge::Elastic) return;
  if (const float beyond = Along(WayBack(), axis); std::abs(beyond) > Unnoticed) {
    place += beyond;
    velocity = 0;
    SetContentPosition(position);
  }
}

bool ScrollView::HasChanged() const {
  return (NormalizedPosition() - _toldPosition).Length() >= 1e-5f;
}

Tween ScrollTo(ScrollView& view, Vec2 normalizedPosition, float seconds) {
  // SetNormalizedPosition also stops coasting and the wheel, so neither pulls against the tween.
  return Tween::Value(
      &view, [&view] { return view.NormalizedPosition(); }, normalizedPosition, seconds,
      [&view](Vec2 position) { view.SetNormalizedPosition(position); });
}

}  // namespace engine
