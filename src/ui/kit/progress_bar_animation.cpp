/*
 * Counts seconds with two tweens that run side by side: a repeating one raises the number, a
 * linear one fills the ring. Play sets the state and starts them through OnEnable if the component
 * is active; otherwise they start when it is shown. Hiding kills both but keeps _isPlay, which is
 * how the count knows to go on.
 */
#include "ui/kit/progress_bar_animation.h"

#include "engine/base/log.h"

namespace ui {

void ProgressBarAnimation::Play(int totalSeconds, int startSeconds) {
  if (totalSeconds < 1) return engine::LogError("a counter needs a second to count");
  Stop();
  _currentSeconds = startSeconds;
  _totalSeconds = totalSeconds;
  _isPlay = startSeconds < totalSeconds;
  _target->SetProgressValue(Part());
  _target->SetTextValue(std::to_string(startSeconds));
  if (IsActive()) OnEnable();
}

void ProgressBarAnimation::Stop() {
  _isPlay = false;
  OnDisable();
}

void ProgressBarAnimation::OnEnable() {
  if (!_isPlay) return;
  _ticks = engine::Sequence(this).Wait(1).Call([this] { Tick(); }).Loops(-1).Unscaled();
  Fill(Part(), static_cast<float>(_totalSeconds - _currentSeconds));
}

void ProgressBarAnimation::OnDisable() {
  _ticks.Kill();
  _fill.Kill();
}

void ProgressBarAnimation::Tick() {
  ++_currentSeconds;
  _target->SetTextValue(std::to_string(_currentSeconds));
  if (_currentSeconds >= _totalSeconds) {
    Stop();
    _target->SetProgressValue(1);
  }
  // Comes after Stop, so a listener to the last second finds IsPlay false and may start a new
  // count.
  OnCurrentSeconds.Raise(_currentSeconds);
}

void ProgressBarAnimation::Fill(float from, float seconds) {
  _fill.Kill();
  _fillSeconds = seconds;
  _fill = engine::Tween::Value(this, from, 1, seconds, [this](float part) {
            _filled = part;
            _target->SetProgressValue(part);
          }).Ease(engine::Ease::Linear);
}

// The ring goes on from where it is, but slower.
void ProgressBarAnimation::UpdateMaximumValue(int totalSeconds) {
  if (totalSeconds <= _totalSeconds) return;
  const int more = totalSeconds - std::exchange(_totalSeconds, totalSeconds);
  // With 2 of 4 seconds gone and a new total of 6, the other half of the ring takes 4 - 2 + 2 = 4
  // seconds.
  if (_fill.IsActive()) Fill(_filled, _fillSeconds - _fill.Elapsed() + static_cast<float>(more));
}

}  // namespace ui
