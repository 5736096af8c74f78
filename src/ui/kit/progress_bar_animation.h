#pragma once
#include "ui/kit/rounded_progress_bar.h"

namespace ui {

// Lets a ring count seconds. Hidden, it waits, and goes on when it is seen again.
//
//   _counter->OnCurrentSeconds.Add<&BonusWindow::OnSecond>(this);
//   _counter->Play(10, 0);
class ProgressBarAnimation : public engine::Component {
 public:
  engine::Event<int> OnCurrentSeconds;  // with each new second

  // A total below 1 is refused.
  void Play(int totalSeconds, int startSeconds);
  void Stop();
  bool IsPlay() const { return _isPlay; }

  void UpdateCurrentValue(int currentSeconds) {
    if (_isPlay) Play(_totalSeconds, currentSeconds);
  }
  void UpdateMaximumValue(int totalSeconds);  // never less than before

  void OnEnable() override;
  void OnDisable() override;

 private:
  float Part() const {
    return static_cast<float>(_currentSeconds) / static_cast<float>(_totalSeconds);
  }
  void Tick();
  void Fill(float from, float seconds);

  engine::Ref<RoundedProgressBar> _target;

  int _currentSeconds = 0, _totalSeconds = 1;
  bool _isPlay = false;
  engine::Tween _ticks, _fill;
  float _filled = 0;       // how far the ring is
  float _fillSeconds = 0;  // how long the present fill lasts

 public:
  using Described = engine::Fields<&ProgressBarAnimation::_target>;
};
inline const bool ProgressBarAnimationKnown = engine::Know<ProgressBarAnimation>();

}  // namespace ui
