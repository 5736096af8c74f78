#pragma once
#include <optional>
#include <vector>

#include "board/baseline_text.h"
#include "board/board_layout.h"
#include "engine/scene/template_component.h"

namespace puzzle {
struct LevelProgress;
}

namespace menus {

// A saved level, so small that only its numbers can be read.
class SavedBoard : public engine::Component {
 public:
  void Show(const puzzle::LevelProgress& level);
  void OnDraw(engine::Painter& painter) override;

 private:
  struct Number {
    engine::Vec2 Place;  // the middle of its cell, from that of the board
    board::BaselineText Text;
    bool IsGiven = false;
  };

  std::vector<Number> _numbers;
  std::vector<board::BoardLine> _thin, _bold;
  std::optional<engine::Vec2> _selected;
  engine::Vec2 _size{1, 1};  // in cells

 public:
  using Described = engine::Fields<>;
};
inline const bool SavedBoardKnown = engine::Know<SavedBoard>();

}  // namespace menus
