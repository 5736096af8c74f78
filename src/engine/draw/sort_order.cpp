/*
 * Opens an order or a scope on the painter as drawing begins and closes it as drawing ends, so the
 * two calls must come in pairs; setters redraw only on a change.
 */
#include "engine/draw/sort_order.h"

#include "engine/draw/painter.h"

namespace engine {

void SortOrder::SetOrder(int value) {
  if (order == value) return;
  order = value;
  Redraw();
}

void SortOrder::SetGlobal(bool global) {
  if (isGlobal == global) return;
  isGlobal = global;
  Redraw();
}

bool SortOrder::OnDrawBegin(Painter& painter) {
  painter.PushOrder(order, isGlobal);
  return true;
}
void SortOrder::OnDrawEnd(Painter& painter) { painter.PopOrder(); }

bool DrawScope::OnDrawBegin(Painter& painter) {
  painter.PushScope();
  return true;
}
void DrawScope::OnDrawEnd(Painter& painter) { painter.PopScope(); }

}  // namespace engine
