#pragma once

namespace engine {
class Node;
}

namespace ui {

// Tells the adverts where a banner stands: at the lower edge, as wide as the screen. Answers the
// room that it takes there, in canvas units; 0 where there are none.
float PlaceBanner();

// Fits a screen above such a room. It is as in a lower window: all of it is there, and somewhat
// smaller.
void LeaveRoomBelow(engine::Node& screen, float height);

}  // namespace ui
