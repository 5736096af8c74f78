#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "ui/themes/palette_colors.h"

namespace ui {

// Gives the image or text of its node the colour of a place, for code that changes which. Where it
// never changes, the graphic itself can name it: <Image color="Settings_ControlColor"/>.
class GraphicThemeColor : public engine::Component {
 public:
  PaletteColors Color() const { return _color; }
  void SetColor(PaletteColors color);

  void OnCreate() override { SetColor(_color); }

 private:
  PaletteColors _color{};

 public:
  using Described = engine::Fields<&GraphicThemeColor::_color>;
};
inline const bool GraphicThemeColorKnown = engine::Know<GraphicThemeColor>();

// The same with another place on tablets.
class GraphicThemeColorDeviceSpecific : public engine::Component {
 public:
  void OnCreate() override;

 private:
  PaletteColors _colorPhone{}, _colorTablet{};

 public:
  using Described = engine::Fields<&GraphicThemeColorDeviceSpecific::_colorPhone,
                                   &GraphicThemeColorDeviceSpecific::_colorTablet>;
};
inline const bool GraphicThemeColorDeviceSpecificKnown =
    engine::Know<GraphicThemeColorDeviceSpecific>();

}  // namespace ui
