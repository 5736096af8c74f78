/*
 * Paints a node's graphic with the palette entry named like an enum member, either one that code
 * can change or one chosen by device when created.
 */
#include "ui/themes/graphic_theme_color.h"

#include "core/util/screen_utils.h"

namespace ui {
namespace {

void Colour(engine::Node& node, PaletteColors color) {
  const std::string_view name =
      engine::TypeOf<PaletteColors>().MemberName(static_cast<std::int64_t>(color));
  auto* graphic = node.Get<engine::Graphic>();
  // A value without a member name, or a node without a graphic, changes nothing.
  if (graphic && !name.empty()) graphic->SetPaint(engine::Paint::Named(name));
}

}  // namespace

void GraphicThemeColor::SetColor(PaletteColors color) {
  _color = color;
  Colour(Owner(), color);
}

void GraphicThemeColorDeviceSpecific::OnCreate() {
  Colour(Owner(), core::ScreenUtils::IsTablet() ? _colorTablet : _colorPhone);
}

}  // namespace ui
