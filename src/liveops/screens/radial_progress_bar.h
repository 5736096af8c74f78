#pragma once
#include "ui/controls/stitch_ring.h"

namespace liveops {

// How far a level is, as a round of stitches from the top. One that has begun has a stitch, and it
// closes only when all is solved.
//
//   <node size="76"><RadialProgressBar width="4" color="onHero"/></node>
class RadialProgressBar : public ui::StitchRing {
 public:
  void SetProgress(float value);  // 0 to 1

 private:
  int count = 16;

 public:
  using Described = engine::Extends<StitchRing, &RadialProgressBar::count>;
};
inline const bool RadialProgressBarKnown = engine::Know<RadialProgressBar>();

}  // namespace liveops
