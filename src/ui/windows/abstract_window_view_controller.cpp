#include "ui/windows/abstract_window_view_controller.h"

namespace ui {

void AbstractWindowViewController::Init(IWindowsManager& manager, AbstractWindowView*,
                                        ILocalizationListener* localization) {
  _manager = &manager;
  _localization = localization;
  InitShowHideAnimations();
  TakeInput(false);
  _orientation = manager.Orientation();
  OnInit();
}

void AbstractWindowViewController::Unload() {
  if (IsGone()) return;
  OnUnload();
  Owner().Destroy();
}

void AbstractWindowViewController::Subscribe() {
  // The window may open another one as soon as it takes input, so that comes last.
  if (_subscription) return;
  _subscription = std::make_unique<engine::Trackable>();
  TakeInput(true);
  _multiTouchPolicy.Apply(_multiTouch);
  OnSubscribe();
}

void AbstractWindowViewController::Unsubscribe() {
  if (!std::exchange(_subscription, {})) return;
  TakeInput(false);
  OnUnsubscribe();
  _multiTouchPolicy.Restore(_multiTouch);
}

void AbstractWindowViewController::Show(bool playAnimation, Action onComplete) {
  if (!_isShown) FinishAnimation();
  if (_isShown) {
    if (onComplete) onComplete();
    AfterShow();
    return;
  }
  _isShown = true;
  ApplySafeArea();
  if (_localization)
    _localization->LocalizationChanged.Add<&AbstractWindowViewController::ApplyLocalization>(this);
  _manager->OrientationChanged.Add<&AbstractWindowViewController::OnOrientationChanged>(this);

  const auto shown = [this] {
    if (_localization) ApplyLocalization(_localization->GetLanguageCode());
    AfterShow();
  };
  if (playAnimation && ShowAnimation) {
    Animate(*ShowAnimation, [this, shown] { ShowLogic(shown); }, std::move(onComplete));
  } else {
    ShowLogic([shown, onComplete = std::move(onComplete)] {
      shown();
      if (onComplete) onComplete();
    });
  }
  // The screen may have been turned while the window was hidden.
  if (_orientation != _manager->Orientation()) OnOrientationChanged(_manager->Orientation());
}

void AbstractWindowViewController::Hide(bool beforePopup, bool playAnimation, Action onComplete) {
  if (!beforePopup) FinishAnimation();
  const auto done = [this, onComplete = std::move(onComplete)] {
    if (!IsGone()) AfterHide();
    if (onComplete) onComplete();
  };
  if (beforePopup || !_isShown) return done();
  _isShown = false;
  if (_localization)
    _localization->LocalizationChanged.Remove<&AbstractWindowViewController::ApplyLocalization>(
        this);
  _manager->OrientationChanged.Remove<&AbstractWindowViewController::OnOrientationChanged>(this);
  if (playAnimation && HideAnimation)
    Animate(*HideAnimation, [this] { HideLogic({}); }, done);
  else
    HideLogic(done);
}

void AbstractWindowViewController::ShowLogic(Action onComplete) {
  Owner().SetActive(true);
  Owner().MoveLast();
  if (onComplete) onComplete();
}

void AbstractWindowViewController::HideLogic(Action onComplete) {
  Owner().SetActive(false);
  if (onComplete) onComplete();
}

void AbstractWindowViewController::ApplyLocalization(const std::string&) {
  if (_localization) ArabicTransformFix(*_localization);
}

void AbstractWindowViewController::OnOrientationChanged(LumoScreenOrientation orientation) {
  _orientation = _manager->Orientation();
  RotateSafeArea(orientation);
}

}  // namespace ui
