#pragma once
#include <string>
#include <string_view>

#include "engine/scene/world.h"

namespace engine {

// The first shown node with this id, or with a component of this class: "A/B" is B below A, "A#2" the
// second A. Null when there is none.
Node* FindShown(const World& world, std::string_view name);

// Where a node stands: "Menu/window/_startButton".
std::string PathOf(const Node& node);

// The texts shown in a node, in the order they are drawn, with " | " between them.
std::string TextsIn(const Node& node);

// A line for each node: depth, id, components, rectangle in the world, "hidden" where it is.
std::string TreeOf(const Node& node);

}  // namespace engine
