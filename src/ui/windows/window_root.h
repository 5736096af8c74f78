#pragma once
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/touch_receiver.h"
#include "ui/windows/window_controller.h"

namespace ui {

// Components on the root of a window that animate it; often the window itself. They call showLogic
// or hideLogic when it has to appear or disappear, and onComplete when they have finished. The
// tween they answer is completed when the window has to do something else before that.
//
//   engine::Tween PlayHide(Action hideLogic, Action onComplete) override {
//     return FadeTo(*_content, 0, 0.2f).Then(hideLogic).Then(onComplete);
//   }
class IShowAnimation {
 public:
  virtual ~IShowAnimation() = default;
  virtual engine::Tween PlayShow(Action showLogic, Action onComplete) = 0;
};
class IHideAnimation {
 public:
  virtual ~IHideAnimation() = default;
  virtual engine::Tween PlayHide(Action hideLogic, Action onComplete) = 0;
};

// What the root nodes of all windows have in common: what their templates say of them, their
// animations, and the gate for touches.
class WindowRoot : public engine::Component {
 public:
  // Brings a show or hide that is still running to its end, with all that follows it.
  void FinishAnimation();

 protected:
  void FindParts();

  // Run an animation so that it can be finished early, and every step of it comes once.
  void Animate(IShowAnimation& animation, Action showLogic, Action onComplete);
  void Animate(IHideAnimation& animation, Action hideLogic, Action onComplete);

  void TakeInput(bool takes);
  void ApplySafeArea();
  void RotateSafeArea(LumoScreenOrientation orientation);
  // Languages that are written from right to left have the whole window the other way round.
  void ArabicTransformFix(const ILocalizationListener& localization);

  IShowAnimation* ShowAnimation = nullptr;
  IHideAnimation* HideAnimation = nullptr;

  bool _isStatusBar = false;
  StatusBarStyle _statusBarStyle = StatusBarStyle::Default;
  bool _isOneOff = false;
  LumoUiMultiTouch _multiTouch = LumoUiMultiTouch::Ignore;
  engine::OptionalRef<SafeAreaBase> _safeArea;

 private:
  struct Change;
  using Play = std::function<engine::Tween(Action logic, Action onComplete)>;
  void Run(const Play& play, Action logic, Action onComplete);

  std::shared_ptr<Change> _change;  // the show or hide that is running
  engine::Tween _tween;             // what moves it
  engine::Ref<engine::TouchReceiver> _raycaster;

 public:
  using Described =
      engine::Fields<&WindowRoot::_isStatusBar, &WindowRoot::_statusBarStyle,
                     &WindowRoot::_isOneOff, &WindowRoot::_multiTouch, &WindowRoot::_safeArea>;
};

}  // namespace ui
