#pragma once
#include <string_view>

#include "engine/scene/template_plan.h"

namespace engine {

// Reads the attributes of a node: its id and its place. Those not given stay as they are. `other`
// names one more that the element may have; then it may also have those of parts: "_label.text".
void ReadPlace(NodePlan& node, const pugi::xml_node& element, std::string_view other = {});

}  // namespace engine
