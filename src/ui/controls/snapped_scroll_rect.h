#pragma once
#include "engine/ui/controls/scroll_view.h"

namespace ui {

// A scroll view over a row of equal items, each as wide as the window: it glides to the nearest one
// when the finger lets go. A way of one item takes a second.
class SnappedScrollRect : public engine::ScrollView {
 public:
  engine::Event<> BeginDrag;
  engine::Event<> EndDrag;  // the finger is off; the glide begins
  engine::Event<> Snapped;  // it has come to rest

  // Counts the items; those that are hidden take no room.
  void Refresh();

  int NearestItem() const;
  void GlideTo(int item);

  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  void OnStart() override { Refresh(); }

 private:
  float Step() const { return 1.0f / static_cast<float>(std::max(_itemsCount - 1, 1)); }

  int _itemsCount = 0;
  engine::Tween _anim;

 public:
  using Described = engine::Extends<ScrollView>;
};
inline const bool SnappedScrollRectKnown = engine::Know<SnappedScrollRect>();

}  // namespace ui
