#pragma once
#include "board/cell.h"
#include "engine/ui/canvas_group.h"

namespace board {

// A cell that fills itself, raised over its board so that the player sees where it happens.
class AutocompleteAnimationItem : public engine::Component {
 public:
  board::Cell& Cell() const { return *_cell; }

  void Rise(float seconds);
  void Sink(float seconds);  // and goes

 private:
  engine::Ref<board::Cell> _cell;

 public:
  using Described = engine::Fields<&AutocompleteAnimationItem::_cell>;
};
inline const bool AutocompleteAnimationItemKnown = engine::Know<AutocompleteAnimationItem>();

}  // namespace board
