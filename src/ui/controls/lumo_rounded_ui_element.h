#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace ui {

// Which corners of a row are round: it depends on its place in the group.
enum class ButtonRounding { None, Top, Bottom, Around };

// The ground of a row in a group that looks like one card. The separator below it is seen only
// where another row follows. In a CardGroup a row learns by itself where it stands.
//
//   <LumoRoundedUiElement rounding="Top" color="#FFFFFF"/>
//   <Button><colors normal="surface" pressed="pressed"/></Button>
class LumoRoundedUiElement : public engine::Graphic {
 public:
  ButtonRounding Rounding() const { return _rounding; }
  void SetRounding(ButtonRounding rounding);

  void OnCreate() override { SetRounding(_rounding); }
  void OnDraw(engine::Painter& painter) override;

 private:
  ButtonRounding _rounding = ButtonRounding::None;
  float radius = 20;
  engine::OptionalRef<engine::Node> _nextSeparator;

 public:
  using Described =
      engine::Extends<Graphic, &LumoRoundedUiElement::_rounding, &LumoRoundedUiElement::radius,
                      &LumoRoundedUiElement::_nextSeparator>;
};
inline const bool LumoRoundedUiElementKnown = engine::Know<LumoRoundedUiElement>();

}  // namespace ui
