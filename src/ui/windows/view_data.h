#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/template.h"
#include "ui/windows/screen_orientation.h"

namespace ui {

// An entry of a catalogue: a component class, and the template that has it on its root. Nothing is
// loaded before it is needed. As text, with the orientation that it is made for, if it is not for
// both:
//
//   "PauseWindowView menus/pause"
//   "WinWindowView results/win_wide Landscape"
class ViewData {
 public:
  ViewData() = default;
  ViewData(std::string typeStr, std::string object,
           LumoScreenOrientation orientation = LumoScreenOrientation::Everything)
      : TypeStr(std::move(typeStr)), Orientation(orientation), _object(std::move(object)) {}
  // With a template that is not among the assets: one from a download.
  ViewData(std::string typeStr, std::shared_ptr<const engine::Template> object,
           LumoScreenOrientation orientation = LumoScreenOrientation::Everything)
      : TypeStr(std::move(typeStr)), Orientation(orientation), _loaded(std::move(object)) {}

  std::string TypeStr;
  LumoScreenOrientation Orientation = LumoScreenOrientation::Everything;

  // The template; null, and a line in the log, when it does not load.
  const engine::Template* View() const;
  std::string TemplateName() const { return _loaded ? _loaded->Name() : _object; }
  // Takes another's template and nothing else of it.
  void SetView(const ViewData& other);

  static std::optional<ViewData> Parse(std::string_view text);
  std::string ToText() const;

 private:
  std::string _object;
  std::shared_ptr<const engine::Template> _loaded;
};

}  // namespace ui
