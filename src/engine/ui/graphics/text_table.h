#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/text_value.h"

namespace engine {

// The texts that templates name by key: <Text key="pause_title"/>. The game says where they are.
namespace text_table {

using Finder = std::function<std::string(const std::string& key)>;
// Puts values into the places that a text has for them, written as the player's language does.
using Filler = std::function<std::string(const std::string& text, const std::vector<TextValue>&)>;

// Texts on the screen follow at once. Say it again when the language has changed.
void SetFinder(Finder finder, Filler filler = {});

// Nothing as long as there is no finder.
std::optional<std::string> Find(const std::string& key, const std::vector<TextValue>& values = {});
// A value by itself, as it would stand in a text.
std::string Write(const TextValue& value);

// Any key may have another text now.
Event<>& Changed();

}  // namespace text_table

}  // namespace engine
