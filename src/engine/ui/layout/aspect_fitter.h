#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_part.h"

namespace engine {

// Keeps the proportions of its node.
//
//   <AspectFitter ratio="1.5" mode="HeightFromWidth"/>
class AspectFitter : public SelfSizer {
 public:
  enum class Mode {
    HeightFromWidth,
    WidthFromHeight,
    FitInParent,  // as large as it can be within the parent
    FillParent,   // as small as it can be and still cover the parent
  };
  float Ratio() const { return ratio; }  // width by height
  void SetRatio(float value);

  void FitSize(Axis axis) override;
  // In a group that decides the lengths of its children, the length that follows is a wish.
  Wish WidthWish() override;
  Wish HeightWish() override;
  void OnEnable() override;
  void OnSizeChanged() override;

 private:
  bool FollowsParent() const { return mode == Mode::FitInParent || mode == Mode::FillParent; }

  float ratio = 1;
  Mode mode = Mode::HeightFromWidth;

 public:
  using Described = Fields<&AspectFitter::ratio, &AspectFitter::mode>;
};
inline const bool AspectFitterKnown = Know<AspectFitter>();

}  // namespace engine
