#pragma once
#include <array>

#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/input/pointer.h"

namespace menus {

// Turns pages that consist of a picture and of words. Both go the same way on the same curve, but
// the picture runs ahead; each fades with its distance from the middle. All parts with the ids
// "_imageParts" and "_textParts" below its node belong to it, page by page.
class TutorialScroll : public engine::Component, public engine::DragListener {
 public:
  engine::Event<> BeginDrag;           // a finger has moved the pages; once for each drag
  engine::Event<int> PageChanged;      // a page is on its way, perhaps the same one again
  engine::Event<int> PageChangeEnded;  // after each of those: the pages have come to rest

  int CurrentPage() const { return _slideIndex; }
  int PagesCount() const { return static_cast<int>(_imageParts.size()); }

  // The page is there at once, and nobody is told.
  void SetPage(int page);
  void OnNextButton() { Turn(1); }
  void OnPreviousButton() { Turn(-1); }
  // The pages stay where they are: the player leaves them.
  void StopAnimation();

  // As a fraction of a page's way: so soon the picture is there.
  void SetImageDurationCoefficient(float value) { _imageDurationCoefficient = value; }

  void OnCreate() override { CalculatePositions(); }
  void OnSizeChanged() override { CalculatePositions(); }
  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;

 private:
  using Part = engine::Ref<engine::CanvasGroup>;

  void Turn(int direction);
  void MoveToDirection(float direction);
  void MoveToSlideIndex();
  void OnRest();
  void CalculatePositions();
  void Place(const Part& part, float pagesAway) const;

  std::vector<Part> _imageParts, _textParts;
  float _imageDurationCoefficient = 0.75f;
  float _duration = 0.4f;     // of a whole page's way
  float _roundRatio = 0.01f;  // pages; a shorter drag springs back
  std::array<engine::Vec2, 2> _curve{{{0.64f, 0.04f}, {0.35f, 1}}};

  int _slideIndex = 0;            // the page that is seen, or on its way
  float _x = 0;                   // how far the pages have moved: -1 is the second page
  bool _toNext = false;           // on the way to a neighbour, and not under a finger
  bool _isBeginDragSent = false;  // this movement counts, and is told
  bool _isChangeOpen = false;     // PageChanged was raised, PageChangeEnded not yet
  engine::Tween _tween;

 public:
  using Described = engine::Fields<&TutorialScroll::_imageParts, &TutorialScroll::_textParts,
                                   &TutorialScroll::_imageDurationCoefficient,
                                   &TutorialScroll::_duration, &TutorialScroll::_roundRatio>;
};
inline const bool TutorialScrollKnown = engine::Know<TutorialScroll>();

}  // namespace menus
