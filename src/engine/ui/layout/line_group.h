#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_group.h"

namespace engine {

// Places children one after the other. Along the line, each gets its minimum first, then all come
// nearer to what they prefer by the same part of their way, and what is left goes to the flexible
// ones by their shares.
//
//   <HorizontalGroup padding="16 8" spacing="10" alignment="Left" expandsHeight="true"/>
class LineGroup : public LayoutGroup {
 public:
  const Edges& Padding() const { return padding; }
  void SetPadding(const Edges& value);
  float Spacing() const { return spacing; }
  void SetSpacing(float value);
  void SetExpands(bool widths, bool heights);

 protected:
  explicit LineGroup(Axis along) : _along(along) {}
  Wish Measure(Axis axis) override;
  void Place(Axis axis) override;
  // What a child counts for; a group may have favourites.
  virtual Wish WishOf(const Child& child, Axis axis) const;
  bool DecidesLength(Axis axis) const override {
    return axis == Axis::Horizontal ? controlsWidth : controlsHeight;
  }
  float PaddingAlong(Axis axis) const {
    return axis == Axis::Horizontal ? padding.Width() : padding.Height();
  }

  Edges padding;
  float spacing = 0;
  Alignment alignment = Alignment::TopLeft;
  // Whether children get the length they prefer. Switched off, or without any wish, they keep
  // theirs.
  bool controlsWidth = true, controlsHeight = true;
  // Whether all children count as flexible: they share the whole room.
  bool expandsWidth = false, expandsHeight = false;
  bool isReversed = false;  // the last child stands first

 private:
  bool Expands(Axis axis) const { return axis == Axis::Horizontal ? expandsWidth : expandsHeight; }
  float PaddingBefore(Axis axis) const {
    return axis == Axis::Horizontal ? padding.Left : padding.Top;
  }
  void PlaceInLine();
  void PlaceAcross(Axis axis);

  Axis _along;

 public:
  using Described =
      Fields<&LineGroup::padding, &LineGroup::spacing, &LineGroup::alignment,
             &LineGroup::controlsWidth, &LineGroup::controlsHeight, &LineGroup::expandsWidth,
             &LineGroup::expandsHeight, &LineGroup::isReversed>;
};

// From left to right.
class HorizontalGroup : public LineGroup {
 public:
  HorizontalGroup() : LineGroup(Axis::Horizontal) {}
  using Described = Extends<LineGroup>;
};
inline const bool HorizontalGroupKnown = Know<HorizontalGroup>();

// From top to bottom.
class VerticalGroup : public LineGroup {
 public:
  VerticalGroup() : LineGroup(Axis::Vertical) {}
  using Described = Extends<LineGroup>;
};
inline const bool VerticalGroupKnown = Know<VerticalGroup>();

}  // namespace engine
