/*
 * Holds the finder and filler that the game gives, and answers keys through them. SetFinder stores
 * both before it raises Changed, because Text::ShowKey calls Find from within that event.
 */
#include "engine/ui/graphics/text_table.h"

namespace engine::text_table {
namespace {

struct Table {
  Finder Find;
  Filler Fill;
};
Table& TheTable() {
  static Table table;
  return table;
}

}  // namespace

void SetFinder(Finder finder, Filler filler) {
  TheTable() = {std::move(finder), std::move(filler)};
  Changed().Raise();
}

std::optional<std::string> Find(const std::string& key, const std::vector<TextValue>& values) {
  const Table& table = TheTable();
  if (!table.Find) return std::nullopt;
  const std::string text = table.Find(key);
  // Without values or a filler, the text goes back as the finder gave it.
  return values.empty() || !table.Fill ? text : table.Fill(text, values);
}

std::string Write(const TextValue& value) {
  const Filler& fill = TheTable().Fill;
  return fill ? fill("{0}", {value}) : value.ToText();
}

Event<>& Changed() {
  static Event<> changed;
  return changed;
}

}  // namespace engine::text_table
