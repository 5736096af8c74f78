#pragma once
#include <optional>

#include "engine/draw/palette.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace engine {

// A picture that is part of a board: it is never touched and takes no part in layouts. Without a
// sprite it is a plain rectangle.
//
//   <SpriteRenderer sprite="board/ray" color="hero 40%" order="3"/>
class SpriteRenderer : public Component {
 public:
  const Sprite& GetSprite() const { return sprite; }
  void SetSprite(const Sprite& value);

  const Paint& GetPaint() const { return color; }
  void SetPaint(const Paint& paint);
  void SetColor(const Color& value) { SetPaint(value); }
  // Lies over that of the colour.
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha);

  bool FlipX() const { return flipX; }
  bool FlipY() const { return flipY; }
  void SetFlip(bool x, bool y);

  // Around the middle of the node; the node's own size until it is set.
  Vec2 DrawnSize() const { return drawnSize.value_or(Owner().Size()); }
  void SetDrawnSize(Vec2 size);
  Rect WorldBounds() const;

  // Its place among others, as SortOrder gives it to a whole node; that of the node where it has
  // none.
  std::optional<int> Order() const { return order; }
  void SetOrder(std::optional<int> value);

  void OnDraw(Painter& painter) override;

 private:
  Rect DrawnRect() const;

  Sprite sprite;
  Paint color;
  bool flipX = false;
  bool flipY = false;
  std::optional<Vec2> drawnSize;
  std::optional<int> order;
  float _alpha = 1;

 public:
  using Described =
      Fields<&SpriteRenderer::sprite, &SpriteRenderer::color, &SpriteRenderer::flipX,
             &SpriteRenderer::flipY, &SpriteRenderer::drawnSize, &SpriteRenderer::order>;
};
inline const bool SpriteRendererKnown = Know<SpriteRenderer>();

Tween FadeTo(SpriteRenderer& sprite, float alpha, float seconds);
Tween ColorTo(SpriteRenderer& sprite, const Color& color, float seconds);

}  // namespace engine
