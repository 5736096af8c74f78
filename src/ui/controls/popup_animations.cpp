#include "ui/controls/popup_animations.h"

namespace ui {

engine::Tween PopupShowAnimation::PlayShow(Action showLogic, Action onComplete) {
  if (_background) _background->SetAlpha(0);
  if (_content) {
    _content->SetAlpha(0);
    _content->Owner().SetScale(_contentScale);
  }
  showLogic();

  engine::Sequence sequence(this);
  if (_background) sequence.Insert(0, FadeTo(*_background, 1, _durationShowingBack));
  if (_content) {
    const float seconds = _durationShowingContent;
    sequence.Insert(_contentAnimationStart, FadeTo(*_content, 1, seconds / 2));
    sequence.Insert(_contentAnimationStart,
                    ScaleTo(_content->Owner(), 1, seconds).Ease(engine::Ease::OutBack));
  }
  return sequence.CallAt(_contentAnimationStart + _durationShowingContent, std::move(onComplete))
      .Unscaled();
}

engine::Tween PopupHideAnimation::PlayHide(Action hideLogic, Action onComplete) {
  engine::Sequence sequence(this);
  if (_background) sequence.Insert(0, FadeTo(*_background, 0, _duration));
  if (_content) {
    sequence.Insert(0, FadeTo(*_content, 0, _duration));
    sequence.Insert(0, ScaleTo(_content->Owner(), _contentScale, _duration));
  }
  return sequence.CallAt(_duration, std::move(hideLogic))
      .Then([this] { Restore(); })
      .Then(std::move(onComplete))
      .Unscaled();
}

// Ready for the next time.
void PopupHideAnimation::Restore() {
  if (_background) _background->SetAlpha(1);
  if (!_content) return;
  _content->SetAlpha(1);
  _content->Owner().SetScale(1);
}

}  // namespace ui
