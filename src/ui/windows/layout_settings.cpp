/*
 * Writes records of settings onto engine objects, by setters where these are used and otherwise by
 * field name through SetField. Those for layout components end with Relayout, once all values are
 * in.
 */
#include "ui/windows/layout_settings.h"

namespace ui {
namespace {

// Sets a field as a template would: what is only ever set there has no function for it.
template <class T>
void SetField(engine::Component& component, std::string_view name, const T& value) {
  const engine::ComponentType* type = engine::FindComponentType(component);
  const engine::FieldInfo* field = type ? type->FindField(name) : nullptr;
  // The types have to be the same, as the cast below converts nothing: an int for a float field
  // throws.
  if (!field || field->Type().Id != typeid(T))
    throw std::logic_error(component.TypeName() + " has no such field: " + std::string(name));
  *static_cast<T*>(engine::AddressIn(component, *field)) = value;
}
template <class T>
void SetField(engine::Component& component, std::string_view name, const std::optional<T>& value) {
  // An empty value leaves what was applied before: after a portrait record with
  // childForceExpandWidth true, a landscape record without it keeps true.
  if (value) SetField(component, name, *value);
}

}  // namespace

void LayoutElementSettings::Apply(engine::LayoutElement& element) const {
  // A -1 is handed on as well, so a preferred size of 7 7 from the template becomes -1 -1 when the
  // record names none.
  element.SetMin({minWidth, minHeight});
  element.SetPreferred({preferredWidth, preferredHeight});
  element.SetFlexible({flexibleWidth, flexibleHeight});
  SetField(element, "priority", layoutPriority);
  element.Owner().Relayout();
}

void LayoutGroupSettings::Apply(engine::LineGroup& group) const {
  group.SetSpacing(spacing);
  group.SetPadding(padding);
  SetField(group, "controlsWidth", childControlWidth);
  SetField(group, "controlsHeight", childControlHeight);
  SetField(group, "expandsWidth", childForceExpandWidth);
  SetField(group, "expandsHeight", childForceExpandHeight);
  group.Owner().Relayout();
}

void RectTransformSettings::Apply(engine::Node& node) const {
  node.SetAnchors(anchorMin, anchorMax);
  node.SetPivot(pivot);
  node.SetSizeDelta(sizeDelta);
  node.SetPosition(anchoredPosition);
}

void GridSettings::Apply(engine::GridGroup& group) const {
  SetField(group, "padding", padding);
  SetField(group, "spacing", spacing);
  SetField(group, "alignment", childAlignment);
  SetField(group, "startCorner", startCorner);
  SetField(group, "startAxis", startAxis);
  SetField(group, "cellSize", cellSize);
  SetField(group, "columns", columns);
  SetField(group, "rows", rows);
  group.Owner().Relayout();
}

}  // namespace ui
