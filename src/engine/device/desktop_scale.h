#pragma once

namespace engine {

// Whether SDL 2 is a layer over SDL 3, where its versions count from 2.x.50. Some things are
// measured in another way there.
bool IsLayerOverSdl3();

// Whether this is a Wayland desktop that makes everything larger on one of its screens. There a
// window made for X11 is blurred, since the desktop stretches its picture. Ask before SDL shows
// anything. Where a player has chosen between the two by himself, the answer is no.
bool IsWaylandScaled();

}  // namespace engine
