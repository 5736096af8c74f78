#pragma once
#include <functional>
#include <vector>

#include "board/cell_modifier.h"
#include "engine/base/math.h"
#include "engine/scene/template_component.h"
#include "puzzle/model/level_config.h"

namespace board {

// A sign on the line between two cells. It points to the smaller digit.
struct MoreLessSign {
  int Cell = 0, Next = 0;     // the one to the right or below comes second
  engine::Vec2 Place;         // of its middle, on the board
  engine::Vec2 SmallerDigit;  // the way there: (1, 0) is to the right
  CellModifier Ground = CellModifier::None;
};

// The signs over the lines of a board. Each lies on a ground in the colour of the cells beside it.
class MoreLessSigns : public engine::Component {
 public:
  // Those that a level has between its cells.
  void Show(const puzzle::LevelConfig& level);
  void SetGrounds(const std::function<CellModifier(const MoreLessSign&)>& groundOf);
  const std::vector<MoreLessSign>& Signs() const { return _signs; }

  void OnDraw(engine::Painter& painter) override;

 private:
  std::vector<MoreLessSign> _signs;

 public:
  using Described = engine::Fields<>;
};
inline const bool MoreLessSignsKnown = engine::Know<MoreLessSigns>();

}  // namespace board
