/*
 * Lays the pages side by side and moves their content until one of them fills the view. Drags and
 * the wheel go through Turn, which keeps to the pages there are, and then SetPage, which does the
 * moving and tells of a new page.
 */
#include "menus/statistics/statistics_scroll_controller.h"

#include <algorithm>

namespace menus {

void StatisticsScrollController::LayOut() {
  const engine::Vec2 size = Owner().Size();
  const auto& pages = Content().Children();
  for (std::size_t i = 0; i < pages.size(); ++i)
    pages[i]->SetInset(engine::Node::Edge::Left, static_cast<float>(i) * size.X, size.X);
  Content().SetWidth(size.X * static_cast<float>(pages.size()));
  // The old position was right for the old width, so the present page is put in place again; below
  // 0 there is none yet.
  if (_page >= 0) SetPage(_page, false);
}

void StatisticsScrollController::SetPage(int page, bool animate) {
  // An earlier turn would go on pulling the content to its own page.
  _turn.Kill();
  StopMovement();
  // A far page comes from beside, as the next one does.
  if (animate && std::abs(page - _page) > 1)
    Content().SetX(PlaceOf(page > _page ? page - 1 : page + 1));
  if (animate)
    _turn = engine::MoveTo(Content(), {PlaceOf(page), Content().Position().Y}, SnapTime)
                .Ease(engine::Ease::OutCubic)
                .OnStep([this] { StopMovement(); });
  else
    Content().SetX(PlaceOf(page));
  // The new page is stored before the event, so its handlers see it. The same page raises nothing,
  // though the content has still been moved back to it.
  if (std::exchange(_page, page) != page) PageChanged.Raise(page);
}

void StatisticsScrollController::OnBeginDrag(engine::Pointer& pointer) {
  _turn.Kill();
  _dragStart = Content().Position().X;
  ScrollView::OnBeginDrag(pointer);
}

void StatisticsScrollController::OnEndDrag(engine::Pointer& pointer) {
  ScrollView::OnEndDrag(pointer);
  const float way = Content().Position().X - _dragStart;
  // Content moved to the left, say by -40, gives 1, the next page; to the right -1, and no
  // movement 0.
  Turn((way < 0) - (way > 0));
}

// A wheel that turns sideways, or two fingers on a touchpad: page by page.
void StatisticsScrollController::OnWheel(engine::Vec2, engine::Vec2 notches) {
  // Notches that come during a turn are dropped, so that one long swipe does not run through
  // several pages.
  if (_turn.IsActive() || std::abs(notches.X) <= std::abs(notches.Y)) return;
  Turn((notches.X > 0) != Owner().IsMirrored() ? 1 : -1);
}

void StatisticsScrollController::Turn(int pages) {
  const int page = std::clamp(_page + pages, 0, PagesCount() - 1);
  if (page != _page) Swiped.Raise();
  SetPage(page, true);
}

}  // namespace menus
