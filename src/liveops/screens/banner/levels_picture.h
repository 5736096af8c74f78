#pragma once
#include <vector>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "liveops/events/live_ops_levels.h"

namespace liveops {

// How far an event is, in small: a thread to the next level, or the patches of the present
// postcard.
class LevelsPicture : public engine::Graphic {
 public:
  void ShowMap(const std::vector<LiveOpsLevel>& levels);
  void ShowPostcard(const std::vector<LiveOpsLevel>& levels);  // those of one stage
  void OnDraw(engine::Painter& painter) override;

 private:
  void DrawThread(engine::Painter& painter) const;
  void DrawPatches(engine::Painter& painter) const;
  engine::Color NextColor() const;

  bool _isMap = true;
  float _share = 0;  // of the levels that are solved
  std::vector<bool> _patches;  // whether each is solved

 public:
  using Described = engine::Extends<Graphic>;
};
inline const bool LevelsPictureKnown = engine::Know<LevelsPicture>();

}  // namespace liveops
