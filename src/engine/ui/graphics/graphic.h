#pragma once
#include <memory>

#include "engine/base/fields.h"
#include "engine/draw/palette.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/input/touch_target.h"

namespace engine {

// A paint, or something between two of them.
class Tint {
 public:
  Tint(const Paint& paint = {}) : _from(paint), _to(paint) {}
  Tint(const Color& color) : Tint(Paint(color)) {}
  Tint(const Paint& from, const Paint& to, float part) : _from(from), _to(to), _part(part) {}

  Color Get() const { return Blend(_from.Get(), _to.Get(), _part); }
  bool operator==(const Tint&) const = default;

 private:
  Paint _from, _to;
  float _part = 0;
};

// Base of everything that is seen and can be touched: images and texts.
class Graphic : public Component, public TouchTarget {
 public:
  const Paint& GetPaint() const { return color; }
  void SetPaint(const Paint& paint);
  void SetColor(const Color& value) { SetPaint(value); }
  // The colour as it is drawn now: palette, opacity and tints together.
  Color CurrentColor() const { return color.Get() * CurrentTint(); }

  // The opacity and the tint that animations put over the colour.
  float Alpha() const { return _multiplier.A; }
  void SetAlpha(float alpha);
  const Color& Multiplier() const { return _multiplier; }
  void SetMultiplier(const Color& multiplier);

  // The tint that a control puts over the colour, such as "pressed": fades to it from the one
  // before. Strength brightens or darkens it. It follows the theme as the colour does.
  void CrossFade(const Tint& tint, float seconds, float strength = 1);

  // Whether touches stop here. A graphic that is switched off can't be touched.
  void SetTouchable(bool isTouchable) { touchable = isTouchable; }
  bool IsHit(Vec2) const override { return touchable; }

 protected:
  // The opacity alone: for shadows and edges, which have colours of their own.
  float CurrentOpacity() const { return CurrentTint().A; }

  Paint color;
  bool touchable = false;

 private:
  Color CurrentTint() const;

  struct ControlTint {
    Tint From, To;
    float Strength = 1;
    float Part = 1;  // of the way between both
    Tween Fade;
    Color Get() const;
  };

  Color _multiplier = White;
  std::unique_ptr<ControlTint> _controlTint;  // few graphics have one

 public:
  using Described = Fields<&Graphic::color, &Graphic::touchable>;
};

Tween FadeTo(Graphic& graphic, float alpha, float seconds);
Tween ColorTo(Graphic& graphic, const Color& color, float seconds);

}  // namespace engine
