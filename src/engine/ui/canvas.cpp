/*
 * Draws a canvas as one scope, within its sort order if it has one; OnDrawEnd undoes OnDrawBegin's
 * steps in reverse.
 */
#include "engine/ui/canvas.h"

#include "engine/draw/painter.h"

namespace engine {

void Canvas::SetShown(bool shown) {
  if (isShown == shown) return;
  isShown = shown;
  Redraw();
}

bool Canvas::OnDrawBegin(Painter& painter) {
  if (!isShown) return false;
  if (HasOrder()) SortOrder::OnDrawBegin(painter);
  painter.PushScope();
  return true;
}

void Canvas::OnDrawEnd(Painter& painter) {
  painter.PopScope();
  if (HasOrder()) SortOrder::OnDrawEnd(painter);
}

}  // namespace engine
