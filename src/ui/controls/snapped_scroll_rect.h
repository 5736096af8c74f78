#pragma once
#include "engine/base/math.h"
#include "ui/controls/pager.h"

namespace ui {

// Glides to the nearest page when the finger lets go. A way of one page takes a second.
class SnappedScrollRect : public Pager {
 public:
  SnappedScrollRect() {
    duration = 1;
    isSteady = true;
  }

 private:
  int PageAfterPull(float, float) const override {
    return static_cast<int>(engine::RoundHalfEven(Place()));
  }

 public:
  using Described = engine::Extends<Pager>;
};
inline const bool SnappedScrollRectKnown = engine::Know<SnappedScrollRect>();

}  // namespace ui
