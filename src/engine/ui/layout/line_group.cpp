/*
 * Measures children and places them one after the other along one axis, and each on its own across
 * it. WishOf turns what a child wants into what it counts for, and Measure, PlaceInLine and
 * PlaceAcross all go through it, so the size the group asks for and the lengths it hands out rest
 * on the same numbers. Place picks the pass by axis, and the setters ask for a new layout.
 */
#include "engine/ui/layout/line_group.h"

#include <algorithm>

namespace engine {

void LineGroup::SetPadding(const Edges& value) {
  if (padding == value) return;
  padding = value;
  Relayout();
}

void LineGroup::SetSpacing(float value) {
  if (spacing == value) return;
  spacing = value;
  Relayout();
}

void LineGroup::SetExpands(bool widths, bool heights) {
  expandsWidth = widths;
  expandsHeight = heights;
  Relayout();
}

Component::Wish LineGroup::WishOf(const Child& child, Axis axis) const {
  Wish wish = child.Wants;
  if (!Expands(axis)) return wish;
  // A child without wishes must not take the length it was once stretched to for its own.
  if (!child.HasOpinion && DecidesLength(axis)) wish.Min = wish.Preferred = 0;
  // A child that asks for more keeps its larger share: 3 stays 3, while 0 becomes 1.
  wish.Flexible = std::max(wish.Flexible, 1.0f);
  return wish;
}

Component::Wish LineGroup::Measure(Axis axis) {
  Wish sum{0, 0, 0}, largest{0, 0, 0};
  for (const Child& child : Children()) {
    const Wish wish = WishOf(child, axis);
    sum.Min += wish.Min;
    sum.Preferred += wish.Preferred;
    sum.Flexible += wish.Flexible;
    largest.Min = std::max(largest.Min, wish.Min);
    largest.Preferred = std::max(largest.Preferred, wish.Preferred);
    largest.Flexible = std::max(largest.Flexible, wish.Flexible);
  }
  Wish wish = axis == _along ? sum : largest;
  float around = PaddingAlong(axis);
  // Without children the unsigned size() - 1 would wrap to a huge count of gaps. Three children of
  // 40 with spacing 10 and padding 16 prefer 120 + 20 + 16 = 156.
  if (axis == _along && !Children().empty())
    around += spacing * static_cast<float>(Children().size() - 1);
  wish.Min += around;
  wish.Preferred += around;
  return wish;
}

void LineGroup::Place(Axis axis) {
  if (axis == _along) PlaceInLine();
  else PlaceAcross(axis);
}

void LineGroup::PlaceInLine() {
  const auto& children = Children();
  if (children.empty()) return;
  const bool isDecided = DecidesLength(_along);
  const float gaps = spacing * static_cast<float>(children.size() - 1);
  const float room = Along(Owner().Size(), _along) - PaddingAlong(_along) - gaps;

  // Step 1: see what all want together.
  Wish all{0, 0, 0};
  for (const Child& child : children) {
    const Wish wish = WishOf(child, _along);
    all.Min += wish.Min;
    all.Preferred += wish.Preferred;
    all.Flexible += wish.Flexible;
  }

  // Step 2: how far everybody comes from the least to the preferred length, and what is left then.
  const float way = all.Preferred - all.Min;
  // Two children of minimum 20 and preferred 80 in a room of 100 give (100 - 40) / 120 = 0.5, so
  // each gets 50. Below the common minimum the part stays 0 and the line overflows; with no way to
  // go, 1 avoids dividing by zero.
  const float part = way > 0 ? std::clamp((room - all.Min) / way, 0.0f, 1.0f) : 1;
  const float rest = std::max(room - all.Preferred, 0.0f);
  const float share = all.Flexible > 0 ? rest / all.Flexible : 0;

  // Step 3: place them. Room that nobody takes stands around the whole line.
  const float before = SpareBefore(alignment, _along);
  float start = PaddingBefore(_along) + (all.Flexible > 0 ? 0 : rest * before);
  for (std::size_t i = 0; i < children.size(); ++i) {
    const Child& child = children[isReversed ? children.size() - 1 - i : i];
    const Wish wish = WishOf(child, _along);
    const float length = Lerp(wish.Min, wish.Preferred, part) + wish.Flexible * share;
    // A child whose length is not decided here keeps its own, and the alignment only shifts it
    // within the slot worked out for it.
    if (isDecided) PlaceChild(child, _along, start, length);
    else PlaceChild(child, _along, start + (length - child.Wants.Preferred) * before);
    start += length + spacing;
  }
}

void LineGroup::PlaceAcross(Axis axis) {
  const float room = Along(Owner().Size(), axis) - PaddingAlong(axis);
  for (const Child& child : Children()) {
    const Wish wish = WishOf(child, axis);
    const float most = wish.Flexible > 0 ? room : wish.Preferred;
    // The minimum wins over the room: in a room of 50, a child of minimum 60 gets 60, and the
    // negative remainder of -10 is split by the alignment as well.
    const float length = DecidesLength(axis) ? std::max(std::min(room, most), wish.Min)
                                             : child.Wants.Preferred;
    PlaceChild(child, axis, PaddingBefore(axis) + (room - length) * SpareBefore(alignment, axis),
               length);
  }
}

}  // namespace engine
