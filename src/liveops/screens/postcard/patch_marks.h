#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "liveops/events/live_ops_levels.h"

namespace liveops {

// The patches of a postcard in small, each at its place: solved, chosen or ahead.
//
//   <node size="75"><PatchMarks/></node>
class PatchMarks : public engine::Graphic {
 public:
  void SetLevels(const std::vector<LiveOpsLevel>& levels, int chosenLevelNum);
  void OnDraw(engine::Painter& painter) override;

  // How the patches of a postcard lie: side by side in a square, row by row from its upper left.
  // They are drawn with a gap and a radius in canvas units.
  static int ColumnsFor(std::size_t patches);
  static void Draw(engine::Painter& painter, const engine::Rect& square,
                   const std::vector<engine::Color>& patches, float gap, float radius);

 private:
  engine::Paint solved = engine::Paint::Named("accent"), chosen = engine::Paint::Named("hero"),
                ahead = engine::Paint::Named("line");
  float gap = 0.16f, radius = 0.17f;  // as parts of a patch's place

  std::vector<engine::Paint> _patches;

 public:
  using Described = engine::Extends<Graphic, &PatchMarks::solved, &PatchMarks::chosen,
                                    &PatchMarks::ahead, &PatchMarks::gap, &PatchMarks::radius>;
};
inline const bool PatchMarksKnown = engine::Know<PatchMarks>();

}  // namespace liveops
