/*
 * Draws the ground of a row with the corners its rounding asks for, and shows or hides the
 * separator to match.
 */
#include "ui/controls/lumo_rounded_ui_element.h"

#include "engine/draw/painter.h"

namespace ui {

void LumoRoundedUiElement::SetRounding(ButtonRounding rounding) {
  // Only the redraw depends on a change: OnCreate passes the present value, and the separator must
  // be set then, too.
  if (_rounding != rounding) Redraw();
  _rounding = rounding;
  if (_nextSeparator)
    _nextSeparator->SetActive(rounding == ButtonRounding::None || rounding == ButtonRounding::Top);
}

void LumoRoundedUiElement::OnDraw(engine::Painter& painter) {
  const engine::Rect room = Owner().LocalRect();
  if (_rounding == ButtonRounding::None) return painter.Fill(room, CurrentColor());
  // Corners that are not to be seen round lie outside of what is seen.
  engine::Rect shape = room;
  // A negative inset makes the shape larger: with a radius of 20, a row 60 high is drawn 80 high,
  // and the clip cuts off the other two corners.
  if (_rounding == ButtonRounding::Top) shape = shape.Shrunk({0, 0, 0, -radius});
  if (_rounding == ButtonRounding::Bottom) shape = shape.Shrunk({0, -radius, 0, 0});
  painter.PushClip(room);
  painter.RoundedRect(shape, radius, CurrentColor());
  painter.PopClip();
}

}  // namespace ui
