#pragma once
#include <array>

#include "engine/base/math.h"

namespace engine {

// How something is on its way. What moves is not drawn on whole pixels, or it would go in jerks.
struct Motion {
  bool X = false, Y = false;  // to the side, up or down
  bool Scale = false;         // letters and pictures get larger or smaller

  static Motion Between(Vec2 from, Vec2 to) { return {from.X != to.X, from.Y != to.Y}; }
  explicit operator bool() const { return X || Y || Scale; }
  Motion operator|(Motion other) const {
    return {X || other.X, Y || other.Y, Scale || other.Scale};
  }
  Motion operator&(Motion other) const {
    return {X && other.X, Y && other.Y, Scale && other.Scale};
  }
};

// Remembers in which of the last frames something moved.
class MotionTrace {
 public:
  void Note(Motion motion, long frame) {
    if (frame == _frame + 1)
      _moves = {Motion{}, _moves[0], _moves[1]};
    else if (frame != _frame)
      _moves = {};
    _frame = frame;
    _moves[0] = _moves[0] | motion;
  }
  // What has gone on for three frames. Less than that is no movement, but a new place.
  Motion At(long frame) const {
    return frame == _frame ? _moves[0] & _moves[1] & _moves[2] : Motion{};
  }

 private:
  long _frame = -1;
  std::array<Motion, 3> _moves;  // the last frame first
};

}  // namespace engine
