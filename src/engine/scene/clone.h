#pragma once

namespace engine {

class Node;

// Copies a node and all below it under a parent, or beside the original when that is null: places,
// activity, components with their described fields. References into the original point into the
// copy. Throws when a component's class is not registered, since the copy would lack something.
Node& Clone(const Node& original, Node* parent = nullptr);

}  // namespace engine
