#pragma once
#include "engine/ui/controls/scroll_view.h"

namespace menus {

// Pages side by side, each as large as the window of this scroll view. However short a drag is, it
// turns a page.
class StatisticsScrollController : public engine::ScrollView {
 public:
  engine::Event<int> PageChanged;  // it is on its way
  engine::Event<> Swiped;          // the player has turned it by hand

  int Page() const { return _page; }
  void SetPage(int page, bool animate);

  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  void OnWheel(engine::Vec2 position, engine::Vec2 notches) override;
  void OnSizeChanged() override { LayOut(); }
  void LayOut();

 private:
  static constexpr float SnapTime = 0.4f;
  float PlaceOf(int page) const { return -static_cast<float>(page) * Owner().Size().X; }
  void Turn(int pages);
  int PagesCount() const { return static_cast<int>(Content().Children().size()); }

  int _page = -1;
  float _dragStart = 0;
  engine::Tween _turn;

 public:
  using Described = engine::Extends<ScrollView>;
};
inline const bool StatisticsScrollControllerKnown = engine::Know<StatisticsScrollController>();

}  // namespace menus
