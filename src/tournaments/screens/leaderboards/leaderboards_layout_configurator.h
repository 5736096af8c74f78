#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "ui/controls/pager.h"

namespace tournaments {

// Where the parts of the leaderboards stand: one below the other, or on a tablet on its side the
// list beside all else. As a sheet there is the list alone, with a heading. Without tabs the list
// takes their place.
class LeaderboardsLayoutConfigurator : public engine::Component {
 public:
  void ConfigureView(bool hasSegmentedControls);
  void OnSizeChanged() override { Place(); }

 private:
  void Place();
  void PlaceBelow(engine::Vec2 room);
  void PlaceBeside(engine::Vec2 room);
  void PlacePages(const engine::Edges& margins);           // in the card
  void PlaceInCard(const engine::Rect& card, float head);  // tabs and list, below a heading
  void PlaceShelf(const engine::Rect& place, float cupsApart);

  bool isSheet = false;
  engine::Ref<engine::Node> _header, _leaderboards, _segments;
  engine::Ref<ui::Pager> _pages;
  // What a sheet has not.
  engine::OptionalRef<engine::Node> _button, _fade;  // the list fades towards the button below it
  engine::OptionalRef<engine::Node> _timeLine, _timeRing, _sideCard, _leftCup, _rightCup;
  engine::OptionalRef<engine::Node> _shelf, _whiteShelf;

  bool _hasSegmentedControls = false;

 public:
  using Described = engine::Fields<
      &LeaderboardsLayoutConfigurator::isSheet, &LeaderboardsLayoutConfigurator::_header,
      &LeaderboardsLayoutConfigurator::_leaderboards, &LeaderboardsLayoutConfigurator::_pages,
      &LeaderboardsLayoutConfigurator::_segments, &LeaderboardsLayoutConfigurator::_button,
      &LeaderboardsLayoutConfigurator::_fade, &LeaderboardsLayoutConfigurator::_timeLine,
      &LeaderboardsLayoutConfigurator::_timeRing, &LeaderboardsLayoutConfigurator::_sideCard,
      &LeaderboardsLayoutConfigurator::_leftCup, &LeaderboardsLayoutConfigurator::_rightCup,
      &LeaderboardsLayoutConfigurator::_shelf, &LeaderboardsLayoutConfigurator::_whiteShelf>;
};
inline const bool LeaderboardsLayoutConfiguratorKnown =
    engine::Know<LeaderboardsLayoutConfigurator>();

}  // namespace tournaments
