/*
 * Lays out a card's rows as its base does, then rounds each by its place among them.
 */
#include "ui/controls/card_group.h"

#include "ui/controls/lumo_rounded_ui_element.h"

namespace ui {

void CardGroup::Place(engine::Axis axis) {
  VerticalGroup::Place(axis);
  // Corners do not depend on the axis, so one of the two passes is enough.
  if (axis == engine::Axis::Horizontal) return;
  for (const Child& child : Children()) {
    auto* row = child.Item->GetInChildren<LumoRoundedUiElement>();
    // A child without corners is passed over, but still counts as first or last.
    if (!row) continue;
    const bool isFirst = child.Item == Children().front().Item;
    const bool isLast = child.Item == Children().back().Item;
    row->SetRounding(isFirst && isLast ? ButtonRounding::Around
                     : isFirst         ? ButtonRounding::Top
                     : isLast          ? ButtonRounding::Bottom
                                       : ButtonRounding::None);
  }
}

}  // namespace ui
