/*
 * Lets the finger scroll freely and glides to the nearest item on release, counting in normalized
 * positions in which neighbours are Step() apart. Refresh has to run when the active children
 * change, because GlideTo limits its target by the stored count.
 */
#include "ui/controls/snapped_scroll_rect.h"

#include <cmath>

namespace ui {

void SnappedScrollRect::Refresh() {
  _itemsCount =
      static_cast<int>(std::ranges::count_if(Content().Children(), &engine::Node::IsActiveSelf));
}

int SnappedScrollRect::NearestItem() const {
  // A place exactly between two items goes to the even one: 1.5 and 2.5 both give 2.
  return static_cast<int>(engine::RoundHalfEven(NormalizedPosition().X / Step()));
}

void SnappedScrollRect::OnBeginDrag(engine::Pointer& pointer) {
  _anim.Kill();
  ScrollView::OnBeginDrag(pointer);
  BeginDrag.Raise();
}

void SnappedScrollRect::OnEndDrag(engine::Pointer& pointer) {
  ScrollView::OnEndDrag(pointer);
  GlideTo(NearestItem());
  EndDrag.Raise();
}

void SnappedScrollRect::GlideTo(int item) {
  _anim.Kill();
  StopMovement();
  const engine::Vec2 place = NormalizedPosition();
  // The inner max keeps the upper limit at 0 when there are no items, as clamp needs limits in
  // order.
  const float target =
      Step() * static_cast<float>(std::clamp(item, 0, std::max(_itemsCount - 1, 0)));
  // The time grows with the distance: from place 1.4 back to item 1 takes 0.4 seconds.
  _anim = engine::ScrollTo(*this, {target, place.Y}, std::abs(target - place.X) / Step());
  _anim.Then([this] { Snapped.Raise(); });
}

}  // namespace ui
