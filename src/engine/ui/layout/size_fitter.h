#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_part.h"

namespace engine {

// Makes its node as large as the content wants: a text, a group.
//
//   <SizeFitter height="Preferred"/>
class SizeFitter : public SelfSizer {
 public:
  enum class Fit { Free, Min, Preferred };
  void SetFit(Fit across, Fit upright);
  void FitSize(Axis axis) override;

 private:
  Fit width = Fit::Free, height = Fit::Free;

 public:
  using Described = Fields<&SizeFitter::width, &SizeFitter::height>;
};
inline const bool SizeFitterKnown = Know<SizeFitter>();

}  // namespace engine
