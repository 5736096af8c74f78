#pragma once
#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/input/touch_target.h"

namespace awards {

// Its children are pages side by side, and the player pulls one after the other into sight. A list
// in them leaves it what is pulled sideways.
class AwardsTabsViewer : public engine::Component,
                         public engine::TouchTarget,
                         public engine::DragListener {
 public:
  engine::Event<> DragStarted;       // the neighbours are about to be seen
  engine::Event<int> PageRequested;  // let go far enough; whoever listens shows it

  void ShowPage(int page, bool animated);

  bool IsHit(engine::Vec2) const override { return true; }  // also where a page is empty
  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  void OnSizeChanged() override { SetPlace(_place); }
  void OnDisable() override { ShowPage(_page, false); }

 private:
  float WayOf(const engine::Pointer& pointer) const;  // in pages, to the right
  void SetPlace(float place);

  int _page = 0;
  float _place = 0, _dragStart = 0;
  bool _isPulled = false;
  engine::Tween _motion;

 public:
  using Described = engine::Fields<>;
};
inline const bool AwardsTabsViewerKnown = engine::Know<AwardsTabsViewer>();

}  // namespace awards
