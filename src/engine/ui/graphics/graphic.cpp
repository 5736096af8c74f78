/*
 * Draws together a graphic's own paint and two tints that are stored apart: the multiplier, set by
 * animations, and the control's tint, faded by CrossFade. So a control that changes its state
 * doesn't undo an animated opacity, and the other way round.
 */
#include "engine/ui/graphics/graphic.h"

#include <algorithm>

namespace engine {

void Graphic::SetPaint(const Paint& paint) {
  if (color == paint) return;
  color = paint;
  Redraw();
}

void Graphic::SetAlpha(float alpha) { SetMultiplier(_multiplier.WithAlpha(alpha)); }

void Graphic::SetMultiplier(const Color& multiplier) {
  if (_multiplier == multiplier) return;
  _multiplier = multiplier;
  Redraw();
}

Color Graphic::CurrentTint() const {
  return _controlTint ? _multiplier * _controlTint->Get() : _multiplier;
}

Color Graphic::ControlTint::Get() const {
  const Color mixed = Blend(From.Get(), To.Get(), Part);
  // Strength acts on the colour and not on the opacity, and stops at full: 0.8 at a strength of
  // 1.5 gives 1.
  const auto brighten = [this](float part) { return std::min(part * Strength, 1.0f); };
  return {brighten(mixed.R), brighten(mixed.G), brighten(mixed.B), mixed.A};
}

void Graphic::CrossFade(const Tint& tint, float seconds, float strength) {
  if (!_controlTint) _controlTint = std::make_unique<ControlTint>();
  ControlTint& control = *_controlTint;
  // Killed before Part is set anew, as the old fade writes to the same Part.
  control.Fade.Kill();
  // A fade that is cut short goes on from the colour it had reached.
  if (control.Part < 1) control.From = Blend(control.From.Get(), control.To.Get(), control.Part);
  else control.From = control.To;
  // Only now, since the new From was worked out from the old To.
  control.To = tint;
  control.Strength = strength;
  // Without a duration, or with the tint already reached, it is done at once and needs no tween. A
  // new strength isn't faded but applies from the next draw.
  control.Part = seconds > 0 && control.From != tint ? 0 : 1;
  Redraw();
  if (control.Part == 1) return;
  control.Fade = Tween::Value(this, 0, 1, seconds, [this](float part) {
                   _controlTint->Part = part;
                   Redraw();
                 }).Ease(Ease::Linear).Unscaled();
}

Tween FadeTo(Graphic& graphic, float alpha, float seconds) {
  return Tween::Value(&graphic, [&graphic] { return graphic.Alpha(); }, alpha, seconds,
                      [&graphic](float value) { graphic.SetAlpha(value); });
}

Tween ColorTo(Graphic& graphic, const Color& color, float seconds) {
  // Each step stores a plain colour, so the graphic loses the paint it had before.
  return Tween::Value(&graphic, [&graphic] { return graphic.GetPaint().Get(); }, color, seconds,
                      [&graphic](const Color& value) { graphic.SetColor(value); });
}

}  // namespace engine
