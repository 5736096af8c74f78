#pragma once
#include <optional>

#include "board/baseline_text.h"
#include "engine/base/color.h"
#include "engine/draw/pictures/sprite.h"

namespace board {

// What stands in a dark cell of a kakuro board: the sum of the run to its right, above a diagonal,
// and that of the run below it, under the diagonal. A sum of 0 is none.
class RunSums {
 public:
  RunSums(int right, int bottom);

  // All of it, in a cell of any size.
  void Draw(engine::Painter& painter, const engine::Rect& cell, float alpha) const;
  // These are for cells of the usual size.
  void DrawDiagonal(engine::Painter& painter, const engine::Rect& cell, float alpha = 1) const;
  void DrawNumbers(engine::Painter& painter, const engine::Rect& cell, float alpha = 1) const;

 private:
  engine::Sprite _diagonal;
  std::optional<BaselineText> _right, _bottom;
};

}  // namespace board
