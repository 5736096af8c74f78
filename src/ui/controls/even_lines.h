#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout_part.h"

namespace ui {

// Makes the lines of its text about equally long, in the room that they have. Where no group gives
// its node a width, that is as wide as its parent. It follows a parent that gets another width if
// it is stretched over it.
//
//   <Text key="tutorial_page_1" align="Center"/><EvenLines margin="12"/>
class EvenLines : public engine::SelfSizer {
 public:
  void OnCreate() override {
    if (auto* text = Owner().Get<engine::Text>()) text->SetHasEvenLines(true);
  }
  void FitSize(engine::Axis axis) override {
    if (axis == engine::Axis::Horizontal) Owner().SetWidth(Owner().Parent()->Size().X - 2 * margin);
  }

 private:
  float margin = 0;  // on both sides

 public:
  using Described = engine::Fields<&EvenLines::margin>;
};
inline const bool EvenLinesKnown = engine::Know<EvenLines>();

}  // namespace ui
