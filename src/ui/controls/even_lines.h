#pragma once
#include <cmath>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout_part.h"

namespace ui {

// Makes the lines of its text about equally long: its node is as narrow as it can be without one
// line more, and at most as wide as its parent. It follows a parent that gets another width if it
// is stretched over it.
//
//   <Text key="tutorial_page_1" align="Center"/><EvenLines margin="12"/>
class EvenLines : public engine::SelfSizer {
 public:
  void FitSize(engine::Axis axis) override {
    const auto* text = Owner().Get<engine::Text>();
    if (axis != engine::Axis::Horizontal || !text) return;
    float widest = Owner().Parent()->Size().X - 2 * margin, tooNarrow = widest / 2;
    const float height = text->PreferredSize(widest).Y;
    while (widest - tooNarrow > 1) {
      const float middle = (widest + tooNarrow) / 2;
      (text->PreferredSize(middle).Y > height ? tooNarrow : widest) = middle;
    }
    Owner().SetWidth(std::ceil(widest));
  }

 private:
  float margin = 0;  // on both sides

 public:
  using Described = engine::Fields<&EvenLines::margin>;
};
inline const bool EvenLinesKnown = engine::Know<EvenLines>();

}  // namespace ui
