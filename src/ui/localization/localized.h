#pragma once
#include "engine/ui/graphics/text_table.h"

namespace ui {

// The text of a key in the player's language, with values in it as that language writes them:
// Localized(key, 3, 1200) is "3 of 1,200". For a Text on the screen there is Text::SetKey, which
// also follows when the language changes.
template <std::convertible_to<engine::TextValue>... Values>
std::string Localized(const std::string& key, const Values&... values) {
  return engine::text_table::Find(key, {engine::TextValue(values)...}).value_or("");
}

// A number by itself: "1,200".
template <engine::TextNumber T>
std::string Localized(T number) {
  return engine::text_table::Write(number);
}

}  // namespace ui
