#include "menus/help/tutorial_scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/curve.h"
#include "engine/scene/world.h"
#include "ui/localization/localization_controller.h"

namespace menus {

void TutorialScroll::SetPage(int page) {
  StopAnimation();
  _slideIndex = std::clamp(page, 0, std::max(PagesCount() - 1, 0));
  _x = static_cast<float>(-_slideIndex);
  CalculatePositions();
}

void TutorialScroll::StopAnimation() {
  _tween.Kill();
  _isChangeOpen = false;
}

// Dragging ---------------------------------------------------------------------------------------

void TutorialScroll::OnBeginDrag(engine::Pointer&) { _toNext = _isBeginDragSent = false; }

void TutorialScroll::OnDrag(engine::Pointer& pointer) {
  constexpr float Epsilon = 0.01f;
  const auto* languages = ui::LocalizationController::Instance;
  const float direction = languages && languages->IsArabic() ? -1.0f : 1.0f;
  _x += pointer.Delta.X * direction / engine::World::Get().ScreenSize().X;
  _x = std::clamp(_x, std::min(1.0f - static_cast<float>(PagesCount()), 0.0f), 0.0f);
  if (std::abs(static_cast<float>(_slideIndex) + _x) >= Epsilon && !_isBeginDragSent) {
    _isBeginDragSent = true;
    BeginDrag.Raise();
  }
  CalculatePositions();
}

void TutorialScroll::OnEndDrag(engine::Pointer&) {
  const float way = -static_cast<float>(_slideIndex) - _x;
  if (std::abs(way) <= _roundRatio) return MoveToSlideIndex();
  _toNext = true;
  MoveToDirection(way);
}

// Turning ----------------------------------------------------------------------------------------

void TutorialScroll::Turn(int direction) {
  _toNext = _isBeginDragSent = true;
  MoveToDirection(static_cast<float>(direction));
}

void TutorialScroll::MoveToDirection(float direction) {
  _slideIndex =
      std::clamp(_slideIndex + (direction >= 0 ? 1 : -1), 0, std::max(PagesCount() - 1, 0));
  MoveToSlideIndex();
}

void TutorialScroll::MoveToSlideIndex() {
  if (_isBeginDragSent) {
    _isChangeOpen = true;
    PageChanged.Raise(_slideIndex);
  }
  _tween.Kill();
  const auto goal = static_cast<float>(-_slideIndex);
  const float seconds = _duration * std::min(std::abs(goal - _x), 1.0f);
  if (seconds <= 0) return OnRest();
  _tween = engine::Tween::Value(
               this, [this] { return _x; }, goal, seconds,
               [this](float x) {
                 _x = x;
                 CalculatePositions();
               })
               .Then([this] { OnRest(); });
}

// A movement that was broken off by a smaller one has ended with that.
void TutorialScroll::OnRest() {
  if (std::exchange(_isChangeOpen, false)) PageChangeEnded.Raise(_slideIndex);
}

// Places -----------------------------------------------------------------------------------------

void TutorialScroll::CalculatePositions() {
  // Where the movement began.
  auto from = static_cast<float>(-_slideIndex);
  if (_toNext) from += _x >= from ? 1.0f : -1.0f;
  const float side = from <= _x ? 1.0f : -1.0f, way = std::abs(from - _x);
  const float words = from + side * engine::CurveAt(_curve, way);
  const float pictures = from + side * engine::CurveAt(_curve, way / _imageDurationCoefficient);
  for (std::size_t page = 0; page < _imageParts.size(); ++page) {
    Place(_imageParts[page], pictures + static_cast<float>(page));
    if (page < _textParts.size()) Place(_textParts[page], words + static_cast<float>(page));
  }
}

void TutorialScroll::Place(const Part& part, float pagesAway) const {
  part->Owner().SetX(pagesAway * Owner().Size().X);
  const float alpha = 1 - std::min(std::abs(pagesAway), 1.0f);
  part->SetAlpha(alpha);
  part->Owner().SetActive(alpha > 0);
}

}  // namespace menus
