#pragma once
#include "engine/scene/world.h"
#include "engine/ui/layout/layout_part.h"

namespace engine {

// Gives nodes the sizes and places that follow from what is in them. It runs by itself before every
// picture, and only where something changed: first the widths, from the innermost nodes up; then
// the places across, from the outermost down; then the same for the heights, which may follow from
// widths.
class Layout {
 public:
  // Something changed that the layout around this node depends on. Most changes say so themselves.
  static void Mark(Node& node) { node.Relayout(); }

  // The same, and brings everything up to date at once: for code that reads sizes in this frame.
  static void RebuildNow(Node& node);

  // What a node would like to be, all opinions in it settled; below 0 where nobody has one. As of
  // the last layout for groups.
  static Component::Wish WishOf(const Node& node, Axis axis);

  // Lets this world be laid out so. Happens by itself with the first group, fitter or element.
  static void Use(World& world);
};

}  // namespace engine
