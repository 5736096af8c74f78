#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/base/event.h"

namespace engine {

// The texts that templates name by key: <Text key="pause_title"/>. The game says where they are.
namespace text_table {

using Finder = std::function<std::string(const std::string& key)>;

// Texts on the screen follow at once. Say it again when the language has changed.
void SetFinder(Finder finder);

// Nothing as long as there is no finder.
std::optional<std::string> Find(const std::string& key);

// Any key may have another text now.
Event<>& Changed();

}  // namespace text_table

}  // namespace engine
