#include "engine/ui/layout/layout_element.h"

namespace engine {

void LayoutElement::Set(Vec2& field, Vec2 value) {
  if (field == value) return;
  field = value;
  Relayout();
}

void LayoutElement::SetIgnoresLayout(bool ignores) {
  if (ignoresLayout == ignores) return;
  ignoresLayout = ignores;
  // Asking from the parent reaches the group, whether this node belongs to it or not.
  if (Owner().Parent()) Owner().Parent()->Relayout();
}

}  // namespace engine
