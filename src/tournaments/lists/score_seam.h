#pragma once
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace tournaments {

// A seam that is as long as a score beside the best one: that one's fills the node. It ends with a
// whole stitch. There are a thousand of them in a list, so they are pictures of several each.
//
//   <ScoreSeam sprite="tournament/seam" stitches="8"/>
class ScoreSeam : public engine::Graphic {
 public:
  void SetPart(float part);  // of the best score
  void OnDraw(engine::Painter& painter) override;

 private:
  engine::Sprite sprite;
  int stitches = 8;    // on the picture, each with the gap behind it
  float step = 11.6f;  // from one to the next, about: they are stretched
  float gap = 4.4f;

  float _part = 1;

 public:
  using Described = engine::Extends<Graphic, &ScoreSeam::sprite, &ScoreSeam::stitches,
                                    &ScoreSeam::step, &ScoreSeam::gap>;
};
inline const bool ScoreSeamKnown = engine::Know<ScoreSeam>();

}  // namespace tournaments
