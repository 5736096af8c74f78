#pragma once
#include <array>

#include "engine/ui/canvas_group.h"
#include "ui/controls/pager.h"

namespace menus {

// Pages that consist of a picture and of words. Both go the same way on the same curve, but the
// picture runs ahead; each fades with its distance from the middle. All parts with the ids
// "_imageParts" and "_textParts" below its node belong to it, page by page.
class TutorialScroll : public ui::Pager {
 public:
  TutorialScroll() {
    duration = 0.4f;
    isSteady = true;
    threshold = 0.01f;
    edge = engine::ScrollView::Edge::Clamped;
  }

  void OnNextButton() { SetPage(CurrentPage() + 1, true); }
  void OnPreviousButton() { SetPage(CurrentPage() - 1, true); }
  int PagesCount() const override { return static_cast<int>(_imageParts.size()); }

  // As a fraction of a page's way: so soon the picture is there.
  void SetImageDurationCoefficient(float value) { _imageDurationCoefficient = value; }

  void OnCreate() override { SetPage(0); }

 private:
  using Part = engine::Ref<engine::CanvasGroup>;

  void MovePages(float place) override;
  void PlacePart(const Part& part, float pagesAway) const;

  std::vector<Part> _imageParts, _textParts;
  float _imageDurationCoefficient = 0.75f;
  std::array<engine::Vec2, 2> _curve{{{0.64f, 0.04f}, {0.35f, 1}}};
  float _from = 0;  // the page that was in the middle last

 public:
  using Described =
      engine::Extends<Pager, &TutorialScroll::_imageParts, &TutorialScroll::_textParts,
                      &TutorialScroll::_imageDurationCoefficient>;
};
inline const bool TutorialScrollKnown = engine::Know<TutorialScroll>();

}  // namespace menus
