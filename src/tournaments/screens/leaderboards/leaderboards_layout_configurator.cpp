/*
 * Computes where each part stands from the size of the owner, and does so again whenever that size
 * or the need for tabs changes. Place chooses between a sheet, a column and two cards side by
 * side. The sheet and the left card share PlaceInCard, and all three end in PlacePages, which
 * gives the lists the room that is left.
 */
#include "tournaments/screens/leaderboards/leaderboards_layout_configurator.h"

#include <algorithm>

#include "core/util/screen_utils.h"

namespace tournaments {

using engine::Node;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr float TabsHeight = 46, ButtonHeight = 64;

// A rectangle from the upper left corner of the parent, y down.
void Put(Node& node, const Rect& place) {
  // The anchors are the parent's upper left corner with y up, hence the signs: a rectangle at y 60
  // with height 40 reaches from -100 to -60.
  node.SetAnchors({0, 1}, {0, 1});
  node.SetOffsets({place.X, -place.Y - place.Height}, {place.X + place.Width, -place.Y});
}

}  // namespace

void LeaderboardsLayoutConfigurator::ConfigureView(bool hasSegmentedControls) {
  // Kept for later changes of size, when Place runs without being told.
  _hasSegmentedControls = hasSegmentedControls;
  _segments->SetActive(hasSegmentedControls);
  Place();
}

void LeaderboardsLayoutConfigurator::Place() {
  constexpr float HeadingHeight = 60;
  const Vec2 room = Owner().Size();
  if (isSheet) {
    Put(*_header, {0, 0, room.X, HeadingHeight});
    // Nothing below may run for a sheet, as it lacks the parts used there.
    return PlaceInCard({0, 0, room.X, room.Y}, HeadingHeight);
  }
  const bool isWide = core::ScreenUtils::IsTablet() && room.X > room.Y;
  _timeLine->SetActive(!isWide);
  _timeRing->SetActive(isWide);
  _sideCard->SetActive(isWide);
  _whiteShelf->SetActive(!isWide);  // on the card it is darker
  _fade->SetActive(!isWide && _button->IsActiveSelf());
  isWide ? PlaceBeside(room) : PlaceBelow(room);
}

void LeaderboardsLayoutConfigurator::PlaceBelow(Vec2 room) {
  constexpr float Margin = 14, MostWidth = 648, Beyond = 28;  // the card goes on below the window
  constexpr float ButtonBottom = 18.5f, Fade = 57, Tabs = 228, TabsGap = 12, ListGap = 6;
  // A room 1024 wide gives a width of 648 and 188 at the left; one 375 wide gives 347 and 14.
  const float width = std::min(room.X - 2 * Margin, MostWidth), left = (room.X - width) / 2;
  // 286 with tabs, 228 without.
  const float list = Tabs + (_hasSegmentedControls ? TabsHeight + TabsGap : 0);
  const float button = _button->IsActiveSelf() ? room.Y - ButtonBottom - ButtonHeight : room.Y;
  Put(*_header, {0, 0, room.X, 76});
  PlaceShelf({(room.X - 320) / 2, 172, 320, 8}, 88);
  Put(*_timeLine, {left, 192, width, 24});
  Put(*_segments, {left, Tabs, width, TabsHeight});
  Put(*_leaderboards, {left, list, width, room.Y + Beyond - list});
  // The lower margin takes back what lies below the window and the room of the button. In a room
  // 800 high the button starts at 717.5 and the margin is 110.5, so the pages end at 828 - 110.5,
  // just where the button starts.
  PlacePages({0, ListGap, 0, room.Y + Beyond - button});
  Put(*_fade, {left, button - Fade, width, Fade});
  Put(*_button, {left, button, width, ButtonHeight});
}

void LeaderboardsLayoutConfigurator::PlaceBeside(Vec2 room) {
  constexpr float Width = 1024, Left = 45, ListWidth = 676, SideLeft = 753, SideWidth = 239;
  constexpr float Top = 45, Bottom = 47, Ring = 182;
  const float left = (room.X - Width) / 2, height = room.Y - Top - Bottom;
  const float side = left + SideLeft, button = Top + height - 20 - ButtonHeight;
  PlaceInCard({left + Left, Top, ListWidth, height}, 0);
  Put(*_sideCard, {side, Top, SideWidth, height});
  Put(*_header, {side + 5.5f, Top, SideWidth - 11, 70});
  Put(*_timeRing, {side + (SideWidth - Ring) / 2, Top + 100, Ring, Ring});
  PlaceShelf({side + 20, button - 105, SideWidth - 40, 8}, 66);
  Put(*_button, {side + 20, button, SideWidth - 40, ButtonHeight});
}

void LeaderboardsLayoutConfigurator::PlaceInCard(const Rect& card, float head) {
  constexpr float Margin = 16;
  Put(*_leaderboards, card);
  const float tabs = head > 0 ? head : Margin;
  Put(*_segments, {card.X + Margin, card.Y + tabs, card.Width - 2 * Margin, TabsHeight});
  // With a heading of 60 the list starts at 122 with tabs and at 60 without; with none, at 78 or
  // 16.
  const float list = tabs + (_hasSegmentedControls ? TabsHeight + Margin : 0);
  PlacePages({0, list, 0, 0});
}

void LeaderboardsLayoutConfigurator::PlacePages(const engine::Edges& margins) {
  _pages->Owner().Fill(margins);
  _pages->OnSizeChanged();  // it does not hear of it while it is switched off
}

void LeaderboardsLayoutConfigurator::PlaceShelf(const Rect& place, float cupsApart) {
  Put(*_shelf, place);
  _leftCup->SetX(-cupsApart);
  _rightCup->SetX(cupsApart);
}

}  // namespace tournaments
