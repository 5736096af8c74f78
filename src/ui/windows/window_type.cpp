/*
 * Keeps window types by name, under the class of the window and that of its view, and looks them
 * up. A view controller that nobody has added is described from its component type at the first
 * request.
 */
#include "ui/windows/window_type.h"

#include <map>

#include "engine/base/type_info.h"
#include "engine/scene/template_component.h"

namespace ui {
namespace {

std::map<std::string, WindowType, std::less<>>& Known() {
  // Local, so that it exists when initializers in other files call AddWindowType before main.
  static std::map<std::string, WindowType, std::less<>> types;
  return types;
}

}  // namespace

bool AddWindowType(const WindowType& type) {
  Known().emplace(engine::ShortName(type.Id), type);
  if (type.View) Known().emplace(engine::ShortName(*type.View), type);
  return true;
}

const WindowType* FindWindowType(std::string_view name) {
  if (const auto found = Known().find(name); found != Known().end()) return &found->second;
  // One in one piece is known as a component, also when nobody opens it yet.
  const engine::ComponentType* component = engine::FindComponentType(name);
  if (!component || !component->IsKindOf(typeid(IWindowViewController))) return nullptr;
  AddWindowType(
      {*component->Id,
       [component](const IWindowController& window) { return typeid(window) == *component->Id; },
       true});
  // A map doesn't move its entries and none is erased here, so the pointer stays valid.
  return &Known().find(name)->second;
}

}  // namespace ui
