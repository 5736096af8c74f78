#pragma once
#include "engine/base/color.h"

namespace board {

// What an explanation colours in a cell.
enum class HgType { None, Back, DigitCol, DigitNum, EditsBack };

// One such wish. `Param` is the digit to show for DigitNum; for the others it is 0 to colour at
// once, or else the place in a row of changes that follow each other.
struct HighlightParams {
  HgType Type = HgType::None;
  engine::Color Color;
  int Param = 0;
};

// A board whose cells can be coloured one by one.
class IBoardViewHighlightable {
 public:
  virtual ~IBoardViewHighlightable() = default;
  virtual void HighlightCell(int x, int y, const HighlightParams& params) = 0;
};

}  // namespace board
