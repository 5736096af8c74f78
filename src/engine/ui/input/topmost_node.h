#pragma once
#include "engine/base/math.h"

namespace engine {

class Node;

// The node that is seen on top at a point of the world and can be touched there; null when there is
// none. Goes through the picture from front to back.
Node* TopmostNodeAt(Vec2 point);

}  // namespace engine
