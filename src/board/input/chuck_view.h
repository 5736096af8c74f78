#pragma once
#include "engine/base/ordered_map.h"
#include "engine/ui/layout/line_group.h"

namespace board {

struct ChuckSettings {
  engine::Edges Padding;
  float Spacing = 0;
  using Described = engine::Fields<&ChuckSettings::Padding, &ChuckSettings::Spacing>;
};

// A page of the number pad. How its buttons stand may depend on the board's highest number.
//
//   <HorizontalGroup/><ChuckView><settings><item key="16" Padding="52 0"
//   Spacing="3"/></settings></ChuckView>
class ChuckView : public engine::Component {
 public:
  void Init(int maxValue, int index) {
    // Of sixteen numbers, the first page has nine.
    const int numbers = index == 0 && maxValue == 16 ? 9 : maxValue;
    const ChuckSettings* found = settings.Find(numbers);
    auto* layout = Owner().Get<engine::LineGroup>();
    if (!found || !layout) return;
    layout->SetPadding(found->Padding);
    layout->SetSpacing(found->Spacing);
  }

 private:
  engine::OrderedMap<int, ChuckSettings> settings;

 public:
  using Described = engine::Fields<&ChuckView::settings>;
};
inline const bool ChuckViewKnown = engine::Know<ChuckView>();

}  // namespace board
