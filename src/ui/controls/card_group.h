#pragma once
#include "engine/ui/layout/line_group.h"

namespace ui {

// The rows of a card, one below the other. Whichever of them are there, the first and the last one
// have the card's round corners, and between two rows there is a line.
class CardGroup : public engine::VerticalGroup {
 public:
  using Described = engine::Extends<VerticalGroup>;

 protected:
  void Place(engine::Axis axis) override;
};
inline const bool CardGroupKnown = engine::Know<CardGroup>();

}  // namespace ui
