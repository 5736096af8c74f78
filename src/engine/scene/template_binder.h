#pragma once
#include <string>
#include <vector>

#include "engine/scene/template_plan.h"

namespace engine {

// What a reference is set to. Nodes are counted in the order they are drawn.
struct BoundTarget {
  int Node;
  int Component;  // -1: the node itself
};

// A field that holds references, with the targets of each of them (see ForEachReference).
struct BoundField {
  int Node;
  int Component;
  const FieldInfo* Field;
  std::vector<std::vector<BoundTarget>> Targets;
};

// Finds the targets of all references, for all instances to come. Where a required one has none,
// `error` says so.
std::vector<BoundField> BindReferences(const TemplatePlan& plan, std::string& error);

}  // namespace engine
