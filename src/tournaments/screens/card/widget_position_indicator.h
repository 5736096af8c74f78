#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"

namespace tournaments {

// A row of the card on the win screen: the player's place in a leaderboard, and by how many it has
// changed.
class WidgetPositionIndicator : public engine::Component {
 public:
  // Offline the place is not known.
  void Show(const std::string& nameKey, int place, int delta, bool isOffline);

 private:
  engine::Ref<engine::Text> _name, _position, _delta;
  engine::Ref<engine::Node> _container, _up, _down;  // of the change
  engine::Ref<engine::Node> _noInternetContainer;

 public:
  using Described =
      engine::Fields<&WidgetPositionIndicator::_name, &WidgetPositionIndicator::_position,
                     &WidgetPositionIndicator::_delta, &WidgetPositionIndicator::_container,
                     &WidgetPositionIndicator::_up, &WidgetPositionIndicator::_down,
                     &WidgetPositionIndicator::_noInternetContainer>;
};
inline const bool WidgetPositionIndicatorKnown = engine::Know<WidgetPositionIndicator>();

}  // namespace tournaments
