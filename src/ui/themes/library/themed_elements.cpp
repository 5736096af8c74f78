/*
 * Carries values from ThemeManager to graphics, images, nodes and components. The data structs do
 * the work for one target each; the single components fill such a struct and apply it, and the
 * lists apply many. ThemedColorPropertyList goes another way and writes to fields found by name.
 */
#include "ui/themes/library/themed_elements.h"

#include "engine/base/log.h"

namespace ui::themes {
namespace {

// Does nothing where the component has no colour of that name.
void SetField(engine::Component& component, std::string_view name, const engine::Color& color) {
  // The field is found through the type's description, so only described fields can be reached.
  const engine::ComponentType* type = engine::FindComponentType(component);
  const engine::FieldInfo* field = type ? type->FindField(name) : nullptr;
  if (!field) return;
  void* value = engine::AddressIn(component, *field);
  // The types must match exactly; a field of any other type is left alone.
  if (field->Type().Id == typeid(engine::Paint)) *static_cast<engine::Paint*>(value) = color;
  if (field->Type().Id == typeid(engine::Color)) *static_cast<engine::Color*>(value) = color;
}

}  // namespace

void ThemedColorData::Apply() const {
  const auto color = ThemeManager::GetColorStatic(key);
  if (!graphic || !color) return;
  // For example, opaque red on a graphic of 50% becomes red at 50% when useAlpha is false, and
  // opaque red when it is true.
  const float alpha = useAlpha ? color->A : graphic->GetPaint().Get().A;
  graphic->SetColor(color->WithAlpha(alpha));
}

void ThemedSpriteData::Apply() const {
  const auto sprite = ThemeManager::GetSpriteStatic(key);
  if (!image || !sprite) return;
  image->SetSprite(*sprite);
  // After SetSprite, since the size is to be that of the new picture.
  if (isSetNativeSize) image->SetNativeSize();
}

void ThemedStateData::Apply() const {
  const auto state = ThemeManager::GetStateStatic(key);
  // Tests that there is a state, then uses its value; an unknown key must not hide the object.
  if (object && state) object->SetActive(*state);
}

void ThemedComponentStateData::Apply() const {
  const auto state = ThemeManager::GetStateStatic(key);
  if (component && state) component->SetEnabled(*state);
}

// Single ones -----------------------------------------------------------------------------------

void ThemedColorCommon::OnInitialize() {
  // A graphic named in the template takes precedence over the search.
  if (!_graphic) _graphic = Owner().GetInChildren<engine::Graphic>();
}

void ThemedColorCommon::OnApply() {
  // Only a missing graphic is logged; an unknown key passes silently in Apply.
  if (_graphic)
    ThemedColorData{_graphic, _useAlpha, _key}.Apply();
  else
    engine::LogError("[ThemeManager] ThemedColor. Try Apply without graphic object");
}

void ThemedSpriteCommon::OnInitialize() {
  if (!_image) _image = Owner().GetInChildren<engine::Image>();
}

void ThemedSpriteCommon::OnApply() {
  if (_image)
    ThemedSpriteData{_image, false, _key}.Apply();
  else
    engine::LogError("[ThemeManager] ThemedSprite. Try Apply without image");
}

void ThemedColorPropertyList::OnApply() {
  engine::Node& target = _target ? *_target : Owner();
  // Each colour goes to all components of the target that have a field of that name, not just to
  // the first.
  for (const auto& [key, name] : _properties)
    if (const auto color = ThemeManager::GetColorStatic(key))
      for (const auto& component : target.Components()) SetField(*component, name, *color);
  // The fields were written directly, without a setter, so the node is told to draw itself anew.
  target.Redraw();
}

}  // namespace ui::themes
