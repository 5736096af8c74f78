#pragma once
#include "ui/windows/windows.h"

namespace menus {

// The game's picture. It covers a game that nobody looks at.
class SplashWindowView : public ui::AbstractWindowView {
 public:
  std::function<void()> OnAnimationComplete;  // all of it is seen
  void StartAnimation();

 protected:
  void ShowLogic(ui::Action onComplete) override;

 private:
  bool _enableAnimation = false;  // it grows out of its middle
  engine::Ref<engine::CanvasGroup> _canvasGroup, _quilt;
  engine::Ref<engine::Node> _iconParent;

 public:
  using Described = engine::Extends<AbstractWindowView, &SplashWindowView::_enableAnimation,
                                    &SplashWindowView::_canvasGroup, &SplashWindowView::_quilt,
                                    &SplashWindowView::_iconParent>;
};
inline const bool SplashWindowViewKnown = engine::Know<SplashWindowView>();

// The same while the game itself is made.
class LoadingView : public SplashWindowView {
 public:
  void Open(std::function<void()> onComplete) {
    OnAnimationComplete = std::move(onComplete);
    StartAnimation();
  }
  using Described = engine::Extends<SplashWindowView>;
};
inline const bool LoadingViewKnown = engine::Know<LoadingView>();

// Both as windows, which wait for whoever opened them.
template <class View>
class SplashController : public ui::AbstractWindowController<View> {
 public:
  std::string ScreenId() const override { return "splash_window"; }
  void OnSubscribe() override {}
};
class SplashWindowController : public SplashController<SplashWindowView> {};
class LoadingWindowController : public SplashController<LoadingView> {};

}  // namespace menus
