#pragma once
#include <optional>
#include <vector>

#include "engine/ui/layout/layout_part.h"

namespace engine {

// Base of components that place the children of their node: rows, columns, grids, and your own.
// Inactive children take no room, nor do those whose LayoutElement ignores the layout.
//
//   class Pile : public LayoutGroup {  // children lie on one another
//     Wish Measure(Axis) override {
//       Wish wish{0, 0, 0};
//       for (const Child& child : Children())
//         wish.Preferred = std::max(wish.Preferred, child.Wants.Preferred);
//       return wish;
//     }
//     void Place(Axis axis) override {
//       for (const Child& child : Children()) PlaceChild(child, axis, 0, child.Wants.Preferred);
//     }
//   };
class LayoutGroup : public LayoutPart {
 public:
  // What the node wants for its children, as of the last layout.
  Wish WidthWish() override { return _wishes[0]; }
  Wish HeightWish() override { return _wishes[1]; }

  LayoutGroup* AsGroup() override { return this; }
  void OnSizeChanged() override;

 protected:
  struct Child {
    Node* Item;
    // Along the axis at hand. A child without any opinion wants the length it has.
    Wish Wants;
    bool HasOpinion;

    LayoutGroup* Group;
    bool HasSizers;
  };
  // Those that take room, in their order.
  const std::vector<Child>& Children() const { return _children; }

  // Pass 1, from below: what the node wants along the axis, given what its children want.
  virtual Wish Measure(Axis axis) = 0;
  // Pass 2, from above: the node has its length along the axis; now the children get theirs.
  virtual void Place(Axis axis) = 0;
  // Whether Place decides the length of the children. If not, they are as long as they like.
  virtual bool DecidesLength(Axis /*axis*/) const { return true; }

  // Puts a child this far from the left or upper edge; without a length it keeps its own.
  static void PlaceChild(const Child& child, Axis axis, float start,
                         std::optional<float> length = {});

 private:
  friend class LayoutPass;
  void Gather();

  std::vector<Child> _children;
  Wish _wishes[2];
  Vec2 _settledSize{-1, -1};
};

}  // namespace engine
