#pragma once
#include <string_view>

#include "engine/draw/text/text_layout.h"

namespace engine {

// The named ways to write: "Headline", "Body". They stand in the assets, settings/text_styles.json.
namespace text_styles {

// The pointer stays good. An unknown name is logged once and gives the default style.
const TextStyle& Get(std::string_view name);
// Changes a style, or adds one: another language may need other letters. Texts take it when they
// are told their style again, or at their next change.
void Set(std::string_view name, const TextStyle& style);
// Counts the changes.
int Version();

}  // namespace text_styles

}  // namespace engine
