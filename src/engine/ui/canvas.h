#pragma once
#include "engine/draw/sort_order.h"

namespace engine {

// A screen, a window or a layer of one that is shown and hidden as a whole and stands in one place
// of the drawing order. Without an order of its own that is its place in the tree.
//
//   <Canvas order="9"/>                  over the other things of the canvas around it
//   <Canvas order="9" isGlobal="true"/>  over all that has a lower order on the screen
class Canvas : public SortOrder {
 public:
  // Hidden, it is neither drawn nor touched, but all in it stays active.
  bool IsShown() const { return isShown; }
  void SetShown(bool shown);

  bool HasOrder() const { return Order() != 0 || IsGlobal(); }

  bool OnDrawBegin(Painter& painter) override;
  void OnDrawEnd(Painter& painter) override;

 private:
  bool isShown = true;

 public:
  using Described = Extends<SortOrder, &Canvas::isShown>;
};
inline const bool CanvasKnown = Know<Canvas>();

}  // namespace engine
