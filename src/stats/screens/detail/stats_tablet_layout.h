#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_element.h"

namespace stats {

// Where the parts of the page stand on a tablet: on its side, the cards are beside the chart;
// upright, below it. The chart takes the room of cards that are not there.
class StatsTabletLayout : public engine::Component {
 public:
  void OnEnable() override { Place(); }
  void OnSizeChanged() override { Place(); }
  void Place();

 private:
  engine::Ref<engine::Node> _heading, _gameTypes, _periods, _chartCard, _highlights;
  engine::Ref<engine::LayoutElement> _difficulties;

 public:
  using Described =
      engine::Fields<&StatsTabletLayout::_heading, &StatsTabletLayout::_gameTypes,
                     &StatsTabletLayout::_periods, &StatsTabletLayout::_chartCard,
                     &StatsTabletLayout::_highlights, &StatsTabletLayout::_difficulties>;
};
inline const bool StatsTabletLayoutKnown = engine::Know<StatsTabletLayout>();

}  // namespace stats
