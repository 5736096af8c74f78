#pragma once
#include "engine/scene/node.h"

namespace engine {

class LayoutGroup;
class SelfSizer;

enum class Axis { Horizontal, Vertical };

// The part of a size, a place or a way that lies along an axis.
inline float Along(const Vec2& way, Axis axis) { return axis == Axis::Horizontal ? way.X : way.Y; }
inline float& Along(Vec2& way, Axis axis) { return axis == Axis::Horizontal ? way.X : way.Y; }

// Where something stands in more room than it needs.
enum class Alignment {
  TopLeft, Top, TopRight,
  Left, Center, Right,
  BottomLeft, Bottom, BottomRight,
};

// The part of the spare room that is left of, or above, what is aligned: 0, a half or 1.
float SpareBefore(Alignment alignment, Axis axis);

// Base of the components that the layout knows: groups, fitters, elements. For your own ones derive
// from LayoutGroup or SelfSizer.
class LayoutPart : public Component {
 public:
  LayoutPart();
  void OnEnable() override { Relayout(); }
  void OnDisable() override { Relayout(); }

  virtual LayoutGroup* AsGroup() { return nullptr; }
  virtual SelfSizer* AsSizer() { return nullptr; }
  virtual bool IgnoresLayout() const { return false; }
};

// Base of components that give their own node a size. Where a group above decides the size of its
// children, that group wins and this is not asked.
class SelfSizer : public LayoutPart {
 public:
  // Sets the node's length along the axis: the width first, then the height. What the content wants
  // along it is known by then (Layout::WishOf).
  virtual void FitSize(Axis axis) = 0;

  SelfSizer* AsSizer() override { return this; }
  void OnSizeChanged() override;

 private:
  friend class LayoutPass;
  Vec2 _settledSize{-1, -1};
};

}  // namespace engine
