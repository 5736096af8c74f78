/*
 * Brings a row of slides to rest on one slide after a drag. The start of a drag stops a running
 * glide and notes where the row was; its end compares the two places and picks a neighbour.
 * MoveContentToSlideIndex then changes the index, starts the glide and raises SlideChanged, while
 * ShowSlide jumps without a glide or an event.
 */
#include "ui/controls/scroll_snap.h"

#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/layout/line_group.h"

namespace ui {

void ScrollSnap::OnCreate() {
  _dragListener->DragStarted.Add<&ScrollSnap::OnDragStarted>(this);
  _dragListener->DragEnded.Add<&ScrollSnap::OnDragEnded>(this);
}

std::vector<engine::Node*> ScrollSnap::GetSlides() const {
  std::vector<engine::Node*> slides;
  for (engine::Node* child : Owner().Children())
    if (child->IsActiveSelf() && child->Get<ScrollSnapSlide>()) slides.push_back(child);
  return slides;
}

void ScrollSnap::OnDragStarted() {
  // Has to be read before Kill ends the animation.
  _isAborted = _scrollAnimation.IsActive();
  _scrollAnimation.Kill();
  _dragStart = Owner().Position().X;
}

void ScrollSnap::OnDragEnded() {
  const float way = Owner().Position().X - _dragStart;
  // A touch that stopped a glide without moving the row may leave it between two slides, so it is
  // sent on to the current one.
  if (way == 0 && _isAborted) MoveContentToSlideIndex(_currentSlideIndex);
  if (way > 0) MoveToPreviousSlide();
  if (way < 0) MoveToNextSlide();
}

void ScrollSnap::MoveToNextSlide() {
  const int last = static_cast<int>(GetSlides().size()) - 1;
  // Without slides `last` is -1, but MoveContentToSlideIndex returns before it uses the index.
  MoveContentToSlideIndex(std::min(_currentSlideIndex + 1, last));
}

void ScrollSnap::MoveToPreviousSlide() {
  MoveContentToSlideIndex(std::max(_currentSlideIndex - 1, 0));
}

void ScrollSnap::MoveContentToSlideIndex(int targetSlideIndex) {
  const std::vector<engine::Node*> slides = GetSlides();
  // The check for an empty row also keeps the modulo below from dividing by zero.
  if (FitsIntoViewport() || slides.empty()) return;
  const int before = _currentSlideIndex;
  _currentSlideIndex = targetSlideIndex % static_cast<int>(slides.size());

  _scrollAnimation.Kill();
  _scrollAnimation =
      engine::MoveTo(Owner(), {PlaceOf(_currentSlideIndex), 0}, MoveDuration).Unscaled();
  // A row that was pulled beyond its end would spring back by itself, too.
  if (auto* view = Owner().GetInParents<engine::ScrollView>())
    _scrollAnimation.OnStep([view] { view->StopMovement(); });
  // Raised as the glide starts, not when it arrives; a return to the same slide raises nothing.
  if (_currentSlideIndex != before) SlideChanged.Raise(_currentSlideIndex, before);
}

float ScrollSnap::PlaceOf(int slide) const {
  const std::vector<engine::Node*> slides = GetSlides();
  const auto* group = Owner().Get<engine::LineGroup>();
  float x = 0;
  // Slides 300 wide with a spacing of 20 put slide 2 at -640. `slide` may not exceed the number of
  // slides.
  for (int i = 0; i < slide; ++i) x -= slides[i]->Size().X + (group ? group->Spacing() : 0);
  return x;
}

void ScrollSnap::ShowSlide(int index) {
  _scrollAnimation.Kill();
  _currentSlideIndex = index;
  Owner().SetX(PlaceOf(index));
}

void ScrollSnap::OnSizeChanged() {
  // A row of 600 in a viewport of 1000 is moved by 200; a wider row starts at 0.
  const float spare = Viewport().Size().X - Owner().Size().X;
  Viewport().SetX(std::max(spare / 2, 0.0f));
}

}  // namespace ui
