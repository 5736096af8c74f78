#pragma once
#include "engine/scene/node.h"
#include "engine/ui/graphics/graphic.h"

namespace ui {

// Tells a colour to whoever looks for one: node.GetInParents<IColorProvider>().
struct IColorProvider {
  virtual ~IColorProvider() = default;
  virtual engine::Color GetColor() const = 0;
};

// The colour of a graphic: a given one, or the one on its own node. Clear where there is none.
class ColorProviderGraphic : public engine::Component, public IColorProvider {
 public:
  engine::Color GetColor() const override {
    const auto* graphic = _graphic ? _graphic.Get() : Owner().Get<engine::Graphic>();
    return graphic ? graphic->CurrentColor() : engine::Clear;
  }

 private:
  engine::OptionalRef<engine::Graphic> _graphic;

 public:
  using Described = engine::Fields<&ColorProviderGraphic::_graphic>;
};
inline const bool ColorProviderGraphicKnown = engine::Know<ColorProviderGraphic>();

}  // namespace ui
