#pragma once
#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/ui/input/pointer.h"

namespace ui {

// Tells when a drag begins and ends on its node. A scroll view beside it is dragged all the same.
class DragListener : public engine::Component, public engine::DragListener {
 public:
  engine::Event<> DragStarted, DragEnded;

  void OnBeginDrag(engine::Pointer&) override { DragStarted.Raise(); }
  void OnDrag(engine::Pointer&) override {}
  void OnEndDrag(engine::Pointer&) override { DragEnded.Raise(); }
};
inline const bool DragListenerKnown = engine::Know<DragListener>();

}  // namespace ui
