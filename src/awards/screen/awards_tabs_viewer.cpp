/*
 * Slides pages that lie side by side. The place is measured in pages, whole at rest and fractional
 * between two, and each page is set by its distance from it. A pull moves the place directly; its
 * end either glides back or raises PageRequested, and leaves the change of page to the listener.
 */
#include "awards/screen/awards_tabs_viewer.h"

#include <algorithm>
#include <cmath>

namespace awards {

using engine::Pointer;

void AwardsTabsViewer::ShowPage(int page, bool animated) {
  constexpr float Seconds = 0.33f;
  _page = page;
  _motion.Kill();
  if (!animated) return SetPlace(float(page));
  _motion = engine::Tween::Value(this, _place, float(page), Seconds, [this](float place) {
              SetPlace(place);
            }).Unscaled();
}

void AwardsTabsViewer::SetPlace(float place) {
  _place = place;
  const auto& pages = Owner().Children();
  // At place 0.25 and a width of 400, page 0 lies at -100 and page 1 at 300.
  for (std::size_t page = 0; page < pages.size(); ++page)
    pages[page]->SetX((float(page) - place) * Owner().Size().X);
}

// The way since the press as a share of the width, negative to the left.
float AwardsTabsViewer::WayOf(const Pointer& pointer) const {
  const engine::Vec2 way =
      Owner().ToLocal(pointer.Position) - Owner().ToLocal(pointer.PressPosition);
  return way.X / Owner().Size().X;
}

void AwardsTabsViewer::OnBeginDrag(Pointer& pointer) {
  const engine::Vec2 way = pointer.Position - pointer.PressPosition;
  // A mostly upright pull is ignored until it ends.
  _isPulled = std::abs(way.X) > std::abs(way.Y);
  if (!_isPulled) return;
  _motion.Kill();
  // A glide that was cut short leaves the place between pages, and the pull goes on from there.
  _dragStart = _place;
  DragStarted.Raise();
}

void AwardsTabsViewer::OnDrag(Pointer& pointer) {
  if (!_isPulled) return;
  const float last = float(Owner().Children().size()) - 1;
  SetPlace(std::clamp(_dragStart - WayOf(pointer), 0.0f, last));
}

void AwardsTabsViewer::OnEndDrag(Pointer& pointer) {
  if (!_isPulled) return;
  constexpr float Enough = 0.1f;
  const float way = WayOf(pointer);
  const int last = static_cast<int>(Owner().Children().size()) - 1;
  // A way of -0.2 from page 0 asks for page 1. Past either end the clamp gives the same page,
  // which glides back.
  const int page = std::clamp(_page + (way < 0 ? 1 : -1), 0, last);
  if (pointer.IsCancelled || std::abs(way) < Enough || page == _page) return ShowPage(_page, true);
  PageRequested.Raise(page);
}

}  // namespace awards
