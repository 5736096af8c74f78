#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "liveops/events/live_ops_levels.h"

namespace liveops {

// A seam with a stitch for each level of a stage: solved, the one to play, or ahead.
//
//   <node size="126 4.5"><StageStitches/></node>
class StageStitches : public engine::Graphic {
 public:
  void SetLevels(const std::vector<LiveOpsLevel>& levels);
  void OnDraw(engine::Painter& painter) override;

 private:
  engine::Paint solved = engine::Paint::Named("accent"), next = engine::Paint::Named("hero"),
                ahead = engine::Paint::Named("line");
  float gap = 0.16f;  // as a part of a stitch's place

  std::vector<engine::Paint> _stitches;

 public:
  using Described = engine::Extends<Graphic, &StageStitches::solved, &StageStitches::next,
                                    &StageStitches::ahead, &StageStitches::gap>;
};
inline const bool StageStitchesKnown = engine::Know<StageStitches>();

}  // namespace liveops
