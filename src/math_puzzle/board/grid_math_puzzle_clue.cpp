/*
 * Moves a clue between its tray place, the holes and the player's hand. A clue is a child of the
 * node it lies in and is stretched over it, so zero position and zero size delta mean that it
 * fills that place. PickUp and GoTo both kill the running movement before they start another, and
 * GoTo changes the parent first and then animates the rest of the way to zero.
 */
#include "math_puzzle/board/grid_math_puzzle_clue.h"

namespace math_puzzle {

using engine::Ease;
using engine::Node;
using engine::Vec2;

namespace {

constexpr float SizeSeconds = 0.3f;

}  // namespace

void GridMathPuzzleClue::PickUp(float cellSize) {
  _movement.Kill();
  SetOnTop(true);
  Cell().SetLook(MathLook::Held(), SizeSeconds / 2);
  // The delta is what the clue has beyond its parent. With a cell of 100, a scale of 1.2 and a
  // parent of 80 it would be 120 - 80 = 40.
  const Vec2 delta = Vec2{cellSize, cellSize} * MathLook::HeldScale - Owner().Parent()->Size();
  _movement = SizeTo(Owner(), delta, SizeSeconds).Ease(Ease::InOutSine);
}

void GridMathPuzzleClue::GoTo(Node& place, const MathLook& look, Way way,
                              std::function<void()> then) {
  constexpr float FlySeconds = 0.75f, DropSeconds = 0.3f, ReturnSeconds = 0.6f;
  _movement.Kill();
  MoveInto(place);
  Node& node = Owner();
  const bool isSeen = node.IsActive() && way != Way::Jump;
  SetOnTop(isSeen);
  // Here `then` runs before GoTo returns, so a caller must have its own state ready by then.
  if (!isSeen) {
    node.SetSizeDelta({});
    node.SetPosition({});
    Cell().SetLook(look);
    if (then) then();
    return;
  }
  const auto move = [&](float seconds, Ease ease) { return MoveTo(node, {}, seconds).Ease(ease); };
  engine::Sequence movement(this);
  if (way == Way::Fly) {
    // The descent takes the last third: it begins at 0.5 s and lasts 0.25 s, well after the rise
    // of 0.3 s has ended.
    const float landing = FlySeconds * 2 / 3;
    Cell().SetLook(MathLook::Held(), SizeSeconds / 2);
    movement.Append(move(FlySeconds, Ease::InOutExpo))
        .Insert(0, SizeTo(node, place.Size() * (MathLook::HeldScale - 1), SizeSeconds)
                       .Ease(Ease::InOutSine))
        .Insert(landing, SizeTo(node, {}, FlySeconds - landing))
        .CallAt(landing, [this, look, landing] { Cell().SetLook(look, FlySeconds - landing); });
  } else {
    Cell().SetLook(look, SizeSeconds);
    movement
        .Append(way == Way::Drop ? move(DropSeconds, Ease::OutExpo)
                                 : move(ReturnSeconds, Ease::InOutExpo))
        .Insert(0, SizeTo(node, {}, SizeSeconds));
  }
  movement.Call([this] { SetOnTop(false); });
  if (then) movement.Call(std::move(then));
  _movement = movement;
}

// It stays where it is seen.
void GridMathPuzzleClue::MoveInto(Node& place) {
  Node& node = Owner();
  const engine::Rect seen = node.WorldBounds();
  node.SetParent(&place);
  node.SetAnchors({0, 0}, {1, 1});
  const float unit = place.WorldScale().Y;
  // Measured after the change of parent, in the new parent's units: 120 seen at a scale of 2 is
  // 60, which in a place of 50 gives a delta of 10.
  node.SetSizeDelta(seen.Size() / unit - place.Size());
  node.SetWorldPosition(seen.Center());
}

bool GridMathPuzzleClue::IsHit(Vec2 point) const {
  // The place is tested and not the clue itself, so a clue in flight or enlarged does not take
  // touches outside the node it belongs to.
  return Owner().Parent()->ContainsWorldPoint(Owner().ToWorld() * point);
}

MathLook GridMathPuzzleClue::LookAtHome() const {
  return MathLook::InTray(clueFontSz.Value(), _isLit);
}

void GridMathPuzzleClue::SetLit(bool isLit) {
  constexpr float Seconds = 0.08f;
  _isLit = isLit;
  // In a hole or in the hand the look is left alone; _isLit is still kept, and LookAtHome uses it
  // when the clue goes back.
  if (Owner().Parent() == _home && !Dragger().IsGrab()) Cell().SetLook(LookAtHome(), Seconds);
}

void GridMathPuzzleClue::SetOnTop(bool isOnTop) {
  Owner().Get<engine::SortOrder>()->SetOrder(isOnTop ? 1 : 0);
}

}  // namespace math_puzzle
