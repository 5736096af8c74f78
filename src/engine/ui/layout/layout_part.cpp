/*
 * Holds the small pieces that layout parts share, and connects the current world to the layout
 * when a part is made.
 */
#include "engine/ui/layout/layout_part.h"

#include "engine/ui/layout/layout.h"

namespace engine {

float SpareBefore(Alignment alignment, Axis axis) {
  const int place = static_cast<int>(alignment);
  // Relies on the order of Alignment, three to a line: Right is 5, so 5 % 3 = 2 gives 1 across,
  // and 5 / 3 = 1 gives a half down.
  return static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

LayoutPart::LayoutPart() {
  if (World* world = World::Current()) Layout::Use(*world);
}

void SelfSizer::OnSizeChanged() {
  if (Owner().Size() != _settledSize) Relayout();
}

}  // namespace engine
