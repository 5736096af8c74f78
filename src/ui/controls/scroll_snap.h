#pragma once
#include <algorithm>

#include "ui/controls/pager.h"

namespace ui {

// Marks a child of a row as a slide.
class ScrollSnapSlide : public engine::Component {};
inline const bool ScrollSnapSlideKnown = engine::Know<ScrollSnapSlide>();

// Turns the slides of a row, and leaves its other children alone. A row that fits into its window
// stands in the middle.
class ScrollSnap : public Pager {
 public:
  void MoveToNextSlide() { SetPage(CurrentPage() + 1, true); }  // at the last one: back into place
  void MoveToPreviousSlide() { SetPage(CurrentPage() - 1, true); }
  void OnArrow(const engine::KeyPress& key) {
    if (const int way = WayOf(key); way != 0) SetPage(CurrentPage() + way, true);
  }

  int PagesCount() const override {
    return static_cast<int>(std::ranges::count_if(Content().Children(), [](const auto* child) {
      return child->IsActiveSelf() && child->template Get<ScrollSnapSlide>();
    }));
  }

 private:
  void MovePages(float place) override {
    const float spare = Owner().Size().X - static_cast<float>(PagesCount()) * PageWidth();
    Content().SetX(spare > 0 ? spare / 2 : -place * PageWidth());
  }

 public:
  using Described = engine::Extends<Pager>;
};
inline const bool ScrollSnapKnown = engine::Know<ScrollSnap>();

}  // namespace ui
