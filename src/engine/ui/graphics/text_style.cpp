/*
 * Keeps the named styles in one table, read from the settings at first use, and counts its changes
 * so that a text can tell whether its arrangement is older.
 */
#include "engine/ui/graphics/text_style.h"

#include <map>
#include <string>

#include "engine/base/log.h"
#include "engine/scene/settings.h"

namespace engine::text_styles {
namespace {

struct AllStyles {
  std::map<std::string, TextStyle, std::less<>> Styles;
  int Version = 1;

  AllStyles() {
    if (auto read = LoadSettings<std::map<std::string, TextStyle>>("settings/text_styles.json"))
      for (auto& [name, style] : *read) Styles[name] = style;
  }
};

AllStyles& StyleTable() {
  static AllStyles table;
  return table;
}

}  // namespace

const TextStyle& Get(std::string_view name) {
  auto& styles = StyleTable().Styles;
  if (const auto found = styles.find(name); found != styles.end()) return found->second;
  LogWarning("no text style is called '" + std::string(name) + "'");
  // Stores a default style under the unknown name, so the next call finds it without logging. Map
  // entries do not move, so the reference outlasts later additions.
  return styles[std::string(name)];
}

void Set(std::string_view name, const TextStyle& style) {
  TextStyle& place = StyleTable().Styles[std::string(name)];
  if (place == style) return;
  place = style;
  ++StyleTable().Version;
}

int Version() { return StyleTable().Version; }

}  // namespace engine::text_styles
