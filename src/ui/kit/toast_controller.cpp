/*
 * Slides a card in and out while fading it, and switches its node off once it has gone. Showing
 * and hiding both end in Move, which stops whatever was still running, so the latest call wins.
 * Tell builds on these to show a text that leaves by itself or with its cross.
 */
#include "ui/kit/toast_controller.h"

namespace ui {
namespace {

constexpr float SecondsToRead = 5;
constexpr float AnimationOffset = 142;
constexpr float Duration = 0.3f;

}  // namespace

void ToastController::OnCreate() {
  _closeButton->Clicked.Add(this, [this] {
    // The action may call OnInit and so replace the member while it runs; the copy keeps it alive
    // until it returns.
    if (const Action onClick = _onClickEvent) onClick();
  });
}

void ToastController::OnInit(ToastControllerSettings settings) {
  _onClickEvent = std::move(settings.OnClickEvent);
  OnLanguageChange(settings.TitleText, settings.DescriptionText);
  // Without colours the present ones stay, so those of an earlier OnInit are not taken back.
  if (settings.OverrideColors) ApplyColors(*settings.OverrideColors);
}

void ToastController::OnLanguageChange(std::string_view title, std::string_view description) {
  _title->SetText(title);
  _description->SetText(description);
}

void ToastController::ApplyColors(const ToastControllerSettings::Colors& colors) {
  _background->SetPaint(colors.Background);
  _iconOfflineBackground->SetPaint(colors.BackgroundIcon);
  _iconOffline->SetPaint(colors.IconOffline);
  _iconClose->SetPaint(colors.CloseButtonCrossIcon);
  _title->SetPaint(colors.Title);
  _description->SetPaint(colors.Description);
  engine::ColorBlock button = _closeButton->Colors();
  button.normal = colors.CloseButtonBackground;
  _closeButton->SetColors(button, true);
}

void ToastController::Tell(const std::string& titleKey, const std::string& descriptionKey) {
  const auto hide = [this] { PlayHide({}, true); };
  // This also empties both texts, so the keys have to be set after it.
  OnInit({.OnClickEvent = hide});
  _title->SetKey(titleKey);
  _description->SetKey(descriptionKey);
  PlayShow({}, true);
  // Has to follow PlayShow, because Move kills the timer. The five seconds include the 0.3 of the
  // slide, which leaves about 4.7 at rest.
  _timer = engine::Tween::Call(this, SecondsToRead, hide).Unscaled();
}

void ToastController::PlayShow(Action onComplete, bool needAnimation) {
  Owner().SetActive(true);
  // Each showing starts from the top and unseen, even when the card is halfway out.
  _content->Owner().SetY(AnimationOffset);
  _content->SetAlpha(0);
  Move(true, std::move(onComplete), needAnimation);
}

// From where it is: it may be asked to go twice, or on its way in.
void ToastController::PlayHide(Action onComplete, bool needAnimation) {
  Move(false, std::move(onComplete), needAnimation);
}

void ToastController::Move(bool isIn, Action onComplete, bool needAnimation) {
  const auto ease = [](engine::Tween tween) { return tween.Curve({0.64f, 0.04f}, {0.35f, 1}); };
  _isShown = isIn;
  // Otherwise the timer of an earlier Tell could hide a toast that has been shown again since.
  _timer.Kill();
  // The onComplete of a movement cut short here is dropped, not called.
  _sequence.Kill();
  _sequence = engine::Sequence(this)
                  .Append(ease(MoveYTo(_content->Owner(), isIn ? 0 : AnimationOffset, Duration)))
                  .Join(ease(FadeTo(*_content, isIn ? 1 : 0, Duration)))
                  .Then(std::move(onComplete))
                  .Then([toast = engine::Ref(this)] {
                    // Whoever heard of the end may have ended the toast, or shown it again.
                    if (toast && !toast->_isShown) toast->Owner().SetActive(false);
                  });
  // Runs to the end at once, so onComplete is called before PlayShow or PlayHide returns, and it
  // may already have destroyed this toast.
  if (!needAnimation) _sequence.Complete();
}

}  // namespace ui
