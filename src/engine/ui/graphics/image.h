#pragma once
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/gradient_paint.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

// A picture over the rectangle of its node, or just a colour where it has no sprite. It has no wish
// of its own in a layout: the node keeps the size it was given.
//
//   <Image sprite="icons/gear" color="ink"/>
//   <Image sprite="frames/ring" type="Filled" fillWay="Radial" fillOrigin="2" fillAmount="0.3"/>
class Image : public Graphic {
 public:
  enum class Type {
    Simple,
    Sliced,  // corners keep their size
    Filled,  // a part of it, as on a progress bar
  };

  const Sprite& GetSprite() const { return sprite; }
  void SetSprite(const Sprite& value);
  // Makes the node as large as the picture is by itself.
  void SetNativeSize();

  float FillAmount() const { return fillAmount; }
  void SetFillAmount(float amount);
  void SetGradient(const GradientPaint& value);

  void OnDraw(Painter& painter) override;

 private:
  Rect PictureRect() const;
  void DrawPicture(Painter& painter, const Color& tint) const;
  void DrawPlain(Painter& painter, const Color& tint) const;
  void DrawInBands(Painter& painter, const Gradient& colors) const;

  Sprite sprite;
  Type type = Type::Simple;
  bool keepsAspect = false;           // as large as fits, in the middle
  float pixelsPerUnitMultiplier = 1;  // 2 makes the borders of a sliced picture half as wide
  // Filled; what the origins mean stands at FillPart.
  FillPart::Kind fillWay = FillPart::Kind::Horizontal;
  float fillAmount = 1;
  int fillOrigin = 0;
  bool isClockwise = true;
  GradientPaint gradient;  // instead of one colour; `color` tints it

 public:
  using Described =
      Extends<Graphic, &Image::sprite, &Image::type, &Image::keepsAspect,
              &Image::pixelsPerUnitMultiplier, &Image::fillWay, &Image::fillAmount,
              &Image::fillOrigin, &Image::isClockwise, &Image::gradient>;
};
inline const bool ImageKnown = Know<Image>();

Tween FillTo(Image& image, float amount, float seconds);

}  // namespace engine
