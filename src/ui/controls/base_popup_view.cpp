/*
 * Takes a bubble through its life: Show fades it in, the end of that fade starts the wait, the
 * wait ends in a fade out, and that ends in Close. One tween field holds whichever step is
 * running, so Close can stop it at any moment.
 */
#include "ui/controls/base_popup_view.h"

#include "engine/ui/input/input.h"

namespace ui {
namespace {

constexpr float FadeSeconds = 0.3f;
constexpr float BubbleRise = 8;  // canvas units

}  // namespace

void BasePopupView::OnCreate() {
  // Read before any fade moves the node; FadeTo counts from it and Close goes back to it.
  _restingY = Owner().Position().Y;
  if (_closeButton) _closeButton->Clicked.Add<&BasePopupView::Close>(this);
}

void BasePopupView::SetPosition(engine::Vec2 position) {
  if (!_arrowDir) return _contentTransform->SetWorldPosition(position);
  const float x = _posByArrow ? position.X : _contentTransform->WorldPosition().X;
  _contentTransform->SetWorldPosition({x, position.Y});
  _arrowDir->SetWorldPosition({position.X, _arrowDir->WorldPosition().Y});
}

void BasePopupView::UpdateText(const std::string& text) {
  if (_updateTextValue) _text->SetText(text);
}

void BasePopupView::Show(Action onShown, bool debugShow) {
  Owner().SetActive(true);
  if (_closesWithTouch) engine::Input::Get().Touched.Add<&BasePopupView::OnTouched>(this);
  Owner().Get<engine::CanvasGroup>()->SetAlpha(debugShow ? 1 : 0);
  if (debugShow) return;
  engine::Tween fade = FadeTo(1);
  if (!_autoHide) return;
  fade.Then([this, onShown] {
    if (onShown) onShown();
    Wait();
  });
}

void BasePopupView::Wait() {
  _tween = engine::Tween::Call(this, duration, [this] { FadeTo(0).Then([this] { Close(); }); });
  _tween.Unscaled();
}

// It rises as it appears, and sinks as it goes.
engine::Tween BasePopupView::FadeTo(float alpha) {
  auto* group = Owner().Get<engine::CanvasGroup>();
  // Two fades at once would both write the alpha and the height.
  _tween.Kill();
  _tween =
      engine::Tween::Value(this, group->Alpha(), alpha, FadeSeconds, [this, group](float part) {
        group->SetAlpha(part);
        // At alpha 0 the bubble is 8 units below its resting place, at 0.5 it is 4 below, and at 1
        // it is there.
        Owner().SetY(_restingY - BubbleRise * (1 - part));
      });
  return _tween.Ease(engine::Ease::InOutSine);
}

void BasePopupView::OnTouched(const std::string& key) {
  // Escape closes bubbles, and does nothing else then.
  if (key != "Escape") Close();
}

void BasePopupView::Close() {
  // A tap, the button and the timer can all lead here. Closed is raised once for each showing,
  // because a second call finds the node inactive.
  if (!Owner().IsActiveSelf()) return;
  _tween.Kill();
  engine::Input::Get().Touched.Remove<&BasePopupView::OnTouched>(this);
  Owner().SetY(_restingY);
  Owner().SetActive(false);
  Closed.Raise();
}

}  // namespace ui
