#pragma once
#include "engine/scene/tween.h"
#include "ui/controls/drag_listener.h"

namespace ui {

// Marks a child of a row as a slide.
class ScrollSnapSlide : public engine::Component {};
inline const bool ScrollSnapSlideKnown = engine::Know<ScrollSnapSlide>();

// Turns a row by one slide after each drag, whichever its length. It stands on the row, and a
// scroll view moves the row under the finger:
//
//   <node id="area"><ScrollView content="row" isHorizontal="true"
//   hasInertia="false"/><DragListener/>
//     <node fill=""><ClipArea/>
//       <node id="row" at="left"><HorizontalGroup/><SizeFitter width="Preferred"/>
//         <ScrollSnap dragListener="area"/>
//         <use template="..."><ScrollSnapSlide/></use> ...
class ScrollSnap : public engine::Component {
 public:
  engine::Event<int, int> SlideChanged;  // to which one, from which one; it is on its way

  void MoveToNextSlide();  // at the last one: back into place
  void MoveToPreviousSlide();
  // Counts on from the first slide after the last. A row that fits into its window stays.
  void MoveContentToSlideIndex(int targetSlideIndex);
  // At once, and nobody is told: for a row with other slides than before.
  void ShowSlide(int index);

  int CurrentSlideIndex() const { return _currentSlideIndex; }
  std::vector<engine::Node*> GetSlides() const;

  void OnCreate() override;
  void OnSizeChanged() override;  // a row that fits stands in the middle

 private:
  static constexpr float MoveDuration = 0.33f;
  bool FitsIntoViewport() const { return Viewport().Size().X >= Owner().Size().X; }
  engine::Node& Viewport() const { return *Owner().Parent(); }
  float PlaceOf(int slide) const;
  void OnDragStarted();
  void OnDragEnded();

  engine::Ref<DragListener> _dragListener;
  float _dragStart = 0;
  bool _isAborted = false;  // the finger has stopped the row on its way
  int _currentSlideIndex = 0;
  engine::Tween _scrollAnimation;

 public:
  using Described = engine::Fields<&ScrollSnap::_dragListener>;
};
inline const bool ScrollSnapKnown = engine::Know<ScrollSnap>();

}  // namespace ui
