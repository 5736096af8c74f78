#pragma once
#include <cmath>

#include "board/input/input_view_base.h"

namespace board {

// The controls beside the board. The number pad is a square.
class LandscapeInputView : public InputViewBase {
 protected:
  void LayOutNumbers(int count) override {
    FillChunks(count, static_cast<int>(std::ceil(std::sqrt(count))));
  }
};
inline const bool LandscapeInputViewKnown = engine::Know<LandscapeInputView>();

}  // namespace board
