#pragma once
#include "engine/draw/palette.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace board {

// Base of solved boards that become quilts. At first such a board looks as it did in the game. Then
// it gets a binding, and patch by patch its tints. Its node is as large as all cells; at home the
// quilt fills its parent.
class WinQuilt : public engine::Component {
 public:
  // The cells cover this part of the screen, as they did in the game.
  virtual void MoveTo(const engine::Rect& cellsOnScreen);
  void MoveHome();
  engine::Tween GoHome(float seconds);
  engine::Rect PlaceOnScreen() const;  // of the whole quilt

  // How far it has come: each from 0, the game's board, to 1, the quilt.
  virtual void SetBound(float part);
  void SetSewn(float part);
  // How much of the binding's own seam there is.
  void SetSeam(float part);
  void SetShadow(const engine::Paint& paint);

 protected:
  static constexpr float SeamAlpha = 0.78f;  // of patches, too
  static constexpr float BoardRadius = 5;
  float Radius() const;  // of its corners

  // With its binding, as far as that has come.
  engine::Rect Quilt() const;
  void DrawQuiltShadow(engine::Painter& painter, float alpha) const;
  void DrawSeam(engine::Painter& painter) const;
  struct ShadowShape {
    float Radius, Drop, Blur;
  };
  // Its own scale is that of one end of the way, so that it is not made anew at every step.
  void DrawShadow(engine::Painter& painter, const ShadowShape& shape, float scale,
                  const engine::Color& color) const;
  // They begin one after the other, and a few are always on their way.
  float SewnPartOf(int patch, int count) const;
  // What is light on dark and will be dark on light changes fast, so that it can always be read.
  static float InkedPartOf(float sewn);

  float _bound = 0, _sewn = 0;

 private:
  float HomeScale() const;

  engine::Paint _shadow = engine::Paint::Named("WinScreen_FrameShadow");
  float _seam = 1;

 public:
  using Described = engine::Fields<>;
};

}  // namespace board
