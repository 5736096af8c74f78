#pragma once
#include "engine/base/math.h"
#include "ui/windows/window_transition.h"

namespace ui {

// Which way windows move. Down brings the new one from below, DownUp from above.
enum class ESwipeAnimationType { FromLeftToRight, FromRightToLeft, Down, DownUp };

// The new window slides over the old one.
//
//   manager.Open<StatisticsWindow>(
//       std::make_shared<WindowSwipeTransitionForward>(ESwipeAnimationType::Down, 0.5f));
class WindowSwipeTransitionForward : public IWindowTransition {
 public:
  WindowSwipeTransitionForward(ESwipeAnimationType animationType, float duration)
      : _animationType(animationType), _duration(duration) {}
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) override;

 private:
  ESwipeAnimationType _animationType;
  float _duration;
};

// The old window slides away and uncovers the new one.
class WindowSwipeTransitionBack : public IWindowTransition {
 public:
  WindowSwipeTransitionBack(ESwipeAnimationType animationType, float duration)
      : _animationType(animationType), _duration(duration) {}
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) override;

 private:
  ESwipeAnimationType _animationType;
  float _duration;
};

// As forward, but a moment later: for a new window that needs a frame to lay itself out. It counts
// as done when its duration is over, though the slide goes on for that moment.
class WindowSwipeTransitionForwardSkipFrame : public IWindowTransition {
 public:
  WindowSwipeTransitionForwardSkipFrame(ESwipeAnimationType animationType, float duration)
      : _animationType(animationType), _duration(duration) {}
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) override;

 private:
  ESwipeAnimationType _animationType;
  float _duration;
};

}  // namespace ui
