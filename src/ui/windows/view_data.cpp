#include "ui/windows/view_data.h"

#include <sstream>

#include "engine/base/type_info.h"

namespace ui {

const engine::Template* ViewData::View() const {
  if (_loaded) return _loaded.get();
  return _object.empty() ? nullptr : engine::Template::Named(_object);
}

void ViewData::SetView(const ViewData& other) {
  _object = other._object;
  _loaded = other._loaded;
}

std::optional<ViewData> ViewData::Parse(std::string_view text) {
  std::istringstream words{std::string(text)};
  ViewData data;
  std::string orientation, tooMuch;
  if (!(words >> data.TypeStr >> data._object)) return std::nullopt;
  if (words >> orientation) {
    const auto parsed = engine::EnumFrom<LumoScreenOrientation>(orientation);
    if (!parsed || words >> tooMuch) return std::nullopt;
    data.Orientation = *parsed;
  }
  return data;
}

std::string ViewData::ToText() const {
  std::string text = TypeStr + " " + TemplateName();
  if (Orientation != LumoScreenOrientation::Everything)
    text.append(" ").append(engine::EnumName(Orientation));
  return text;
}

}  // namespace ui
