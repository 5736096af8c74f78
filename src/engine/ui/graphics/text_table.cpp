#include "engine/ui/graphics/text_table.h"

namespace engine::text_table {
namespace {

Finder& TheFinder() {
  static Finder finder;
  return finder;
}

}  // namespace

void SetFinder(Finder finder) {
  TheFinder() = std::move(finder);
  Changed().Raise();
}

std::optional<std::string> Find(const std::string& key) {
  return TheFinder() ? std::optional(TheFinder()(key)) : std::nullopt;
}

Event<>& Changed() {
  static Event<> changed;
  return changed;
}

}  // namespace engine::text_table
