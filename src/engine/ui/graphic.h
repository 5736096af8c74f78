#pragma once
#include "engine/draw/palette.h"
#include "engine/base/fields.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"

namespace engine {

// Base of everything that is seen and can be touched: images and texts.
class Graphic : public Component {
 public:
  const Paint& GetPaint() const { return color; }
  void SetPaint(const Paint& paint);
  void SetColor(const Color& value) { SetPaint(value); }
  // The colour as it is drawn now: palette and opacity together.
  Color CurrentColor() const { return color.Get() * _multiplier; }

  // The opacity and the tint that controls and animations put over the colour.
  float Alpha() const { return _multiplier.A; }
  void SetAlpha(float alpha);
  const Color& Multiplier() const { return _multiplier; }
  void SetMultiplier(const Color& multiplier);

  // Whether touches stop here. A graphic that is switched off can't be touched.
  bool IsTouchable() const { return touchable; }
  void SetTouchable(bool isTouchable) { touchable = isTouchable; }

 protected:
  Paint color;
  bool touchable = false;

 private:
  Color _multiplier = White;

 public:
  using Described = Fields<&Graphic::color, &Graphic::touchable>;
};

Tween FadeTo(Graphic& graphic, float alpha, float seconds);
Tween ColorTo(Graphic& graphic, const Color& color, float seconds);

}  // namespace engine
