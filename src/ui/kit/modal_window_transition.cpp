/*
 * Slides the new window's content in on the way forward and the old one's out on the way back,
 * sideways for a change and vertically otherwise. A moving window that is no sheet slides as a
 * whole. A sheet that stays is darkened in a change and steps back otherwise; where there is none,
 * the background of the sheet that comes or goes is darkened instead. StepBack leaves its sheet
 * scaled and shifted, and OnDisable undoes that.
 */
#include "ui/kit/modal_window_transition.h"

#include "core/util/screen_utils.h"

namespace ui {

using window_motion::Darken;

void ModalWindowTransition::Transition(engine::Node* oldWindow, engine::Node* newWindow,
                                       Action onComplete) {
  const bool isForward = _type == LumoTransitionType::Forward;
  const bool isChange = _openType == ModalOpenType::Change;
  engine::Node& moved = isForward ? *newWindow : *oldWindow;
  const engine::Ref sheet = moved.Get<ModalWindowBehaviour>();
  const engine::Ref other = (isForward ? oldWindow : newWindow)->Get<ModalWindowBehaviour>();
  engine::Node& content = sheet ? sheet->Content() : moved;

  // The dark ground does not move: it belongs to the sheet that stays.
  if (sheet) sheet->SetBackground(false);
  if (sheet) sheet->SetMask(isChange);
  if (other && !isForward) other->SetBackground(true);
  // Runs when the slide is over. A forward change swaps the two backgrounds here, while a way back
  // has done so before the slide, so one ground stays in view throughout.
  const auto end = [=, onComplete = std::move(onComplete)] {
    onComplete();
    if (sheet) sheet->SetMask(false);
    if (!isChange || !isForward) return;
    if (other) other->SetBackground(false);
    if (sheet) sheet->SetBackground(true);
  };
  if (!isForward) oldWindow->MoveLast();
  const engine::Vec2 away =
      isChange ? engine::Vec2{content.Size().X, 0} : engine::Vec2{0, -oldWindow->Size().Y};
  window_motion::Slide(content, isForward ? away : engine::Vec2(),
                       isForward ? engine::Vec2() : away, end);

  if (other && isChange)
    Darken(other->ContentBlackout(), _type);
  else if (other)
    other->StepBack(_type);
  else if (sheet && !isChange)
    Darken(sheet->Background(), _type, window_motion::AnimationDuration,
           core::ScreenUtils::IsTablet());
}

void ModalWindowBehaviour::StepBack(LumoTransitionType type) {
  constexpr float ScaleFactor = 0.95f;
  constexpr float Offset = 12;  // so much of it is seen above the other sheet
  constexpr float DarkeningTime = window_motion::AnimationDuration / 2;
  const bool isBack = type == LumoTransitionType::Forward;

  engine::CompleteAll(_contentRect.Get());
  // Shrinking about the middle lowers the top edge by 2.5% of the height, and the second term
  // gives that back: at a height of 1000, y is 12.63 + 25 = 37.63, and the top ends 12.63 higher.
  const float y = Offset / ScaleFactor + _contentRect->Size().Y * (1 - ScaleFactor) / 2;
  const auto move = [](engine::Tween tween) { window_motion::Eased(tween); };
  move(ScaleTo(*_contentRect, isBack ? ScaleFactor : 1, window_motion::AnimationDuration));
  move(MoveYTo(*_contentRect, isBack ? y : 0, window_motion::AnimationDuration));
  // Dark only once the other one is near.
  Darken(*_modalFullBlackout, type, DarkeningTime, true).Delay(isBack ? DarkeningTime : 0);
}

void ModalWindowBehaviour::OnDisable() {
  engine::CompleteAll(_contentRect.Get());
  _contentRect->SetScale(1);
  _contentRect->SetPosition({});
  _modalContentBlackout->Owner().SetActive(false);
  _modalFullBlackout->Owner().SetActive(false);
}

}  // namespace ui
