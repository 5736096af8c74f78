#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/template_plan.h"

namespace engine {

// Reads the text of a template. `find` gives those that it uses, null where one does not load. Null
// and an error with file and line when something is wrong.
std::unique_ptr<const TemplatePlan> ReadTemplate(
    std::string_view text, const std::string& file,
    const std::function<const TemplatePlan*(const std::string& name)>& find, std::string& error);

}  // namespace engine
