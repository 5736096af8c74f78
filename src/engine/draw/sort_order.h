#pragma once
#include <optional>

#include "engine/scene/template_component.h"

namespace engine {

// Lifts its node and all below it out of the order of the tree: within the nearest DrawScope around
// it (or the screen) things are drawn by their order, equal ones as they stand in the tree. What
// has no order of its own shares that of what it stands in; the screen's is 0.
class SortOrder : public Component {
 public:
  int Order() const { return order; }
  void SetOrder(int value);
  // A global one is sorted among the whole screen's, whatever scopes it stands in.
  bool IsGlobal() const { return isGlobal; }
  void SetGlobal(bool global);
  // Over all on the screen that has a lower one, or in its own place.
  void SetScreenOrder(std::optional<int> value) {
    SetGlobal(value.has_value());
    SetOrder(value.value_or(0));
  }

  bool OnDrawBegin(Painter& painter) override;
  void OnDrawEnd(Painter& painter) override;

 private:
  int order = 0;
  bool isGlobal = false;

 public:
  using Described = Fields<&SortOrder::order, &SortOrder::isGlobal>;
};
inline const bool SortOrderKnown = Know<SortOrder>();

// Keeps the orders of what is below its node among themselves: seen from outside, all of it is one
// thing in one place. Where that place has an order, the node's SortOrder stands before this.
class DrawScope : public Component {
 public:
  bool OnDrawBegin(Painter& painter) override;
  void OnDrawEnd(Painter& painter) override;
};
inline const bool DrawScopeKnown = Know<DrawScope>();

}  // namespace engine
