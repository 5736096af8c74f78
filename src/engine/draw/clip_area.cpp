/*
 * Clips drawing to the node's rectangle less its margins, from OnDrawBegin to OnDrawEnd.
 */
#include "engine/draw/clip_area.h"

#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace engine {

bool ClipArea::Shows(Vec2 localPoint) const {
  return Owner().LocalRect().Shrunk(margins).Contains(localPoint);
}

bool ClipArea::OnDrawBegin(Painter& painter) {
  const Rect seen = Owner().LocalRect().Shrunk(margins);
  if (radius > 0)
    painter.PushRoundedClip(seen, radius);
  else
    painter.PushClip(seen);
  if (!painter.IsAllClipped()) return true;
  // Nothing can be seen, so the clip just pushed goes again before false is returned.
  painter.PopClip();
  return false;
}

void ClipArea::OnDrawEnd(Painter& painter) { painter.PopClip(); }

}  // namespace engine
