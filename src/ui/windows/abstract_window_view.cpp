/*
 * Makes a view seen and unseen, with its animation when one is set and asked for, and at once
 * otherwise. Show and Hide first finish what still runs, then lead to a logic step that sets
 * visibility. Init has to come before them, since it looks up the canvas group that decides how
 * hiding works.
 */
#include "ui/windows/abstract_window_view.h"

namespace ui {

void AbstractWindowView::Init() {
  FindParts();
  TakeInput(false);
  _canvasGroup = Owner().Get<engine::CanvasGroup>();
}

void AbstractWindowView::Show(bool playAnimation, Action onComplete) {
  FinishAnimation();
  ApplySafeArea();
  // Animate gets onComplete, so the logic is given an empty one and does not run it as well.
  if (playAnimation && ShowAnimation)
    Animate(*ShowAnimation, [this] { ShowLogic({}); }, std::move(onComplete));
  else
    ShowLogic(std::move(onComplete));
}

void AbstractWindowView::Hide(bool playAnimation, Action onComplete) {
  FinishAnimation();
  if (playAnimation && HideAnimation)
    Animate(*HideAnimation, [this] { HideLogic({}); }, std::move(onComplete));
  else
    HideLogic(std::move(onComplete));
}

void AbstractWindowView::ShowLogic(Action onComplete) {
  SetVisible(true);
  Owner().MoveLast();
  if (onComplete) onComplete();
}

void AbstractWindowView::HideLogic(Action onComplete) {
  SetVisible(false);
  if (onComplete) onComplete();
}

void AbstractWindowView::SetVisible(bool isVisible) {
  if (!_canvasGroup) return Owner().SetActive(isVisible);
  _canvasGroup->SetAlpha(isVisible ? 1 : 0);
  _canvasGroup->SetInteractable(isVisible);
  _canvasGroup->SetBlocksTouches(isVisible);
}

void AbstractWindowView::Unsubscribe() {
  TakeInput(false);
  OnUnsubscribe();
}

void AbstractWindowView::Unload() {
  OnUnload();
  Owner().Destroy();
}

void AbstractWindowView::OnDestroy() {
  if (_finalizeCallback) _finalizeCallback();
}

}  // namespace ui
