/*
 * Runs the life of a window that is controller and view in one. Init must come first: it keeps the
 * manager that Show and Hide use, closes input and notes the orientation. Show and Hide switch
 * _isShown together with the listening to language and orientation, so a hidden window hears of
 * neither and catches up when it is shown.
 */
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
  RunHook("OnUnload", [this] { OnUnload(); });
  Owner().Destroy();
}

void AbstractWindowViewController::Subscribe() {
  if (IsSubscribed()) return;
  // Set before the hook, so a Subscribe from inside OnSubscribe finds the window subscribed and
  // returns.
  TakeInput(true);
  BeginInput(_multiTouch, [this] { OnSubscribe(); });
}

void AbstractWindowViewController::Unsubscribe() {
  if (!IsSubscribed()) return;
  TakeInput(false);
  EndInput(_multiTouch, [this] { OnUnsubscribe(); });
}

void AbstractWindowViewController::Show(bool playAnimation, Action onComplete) {
  const auto afterShow = [this] { RunHook("AfterShow", [this] { AfterShow(); }); };
  if (!_isShown) FinishAnimation();
  // Already shown, as when a pop-up over it goes: nothing is animated or listened to twice. Here
  // onComplete comes before AfterShow; in a full show without animation it comes after.
  if (_isShown) {
    if (onComplete) onComplete();
    return afterShow();
  }
  _isShown = true;
  ApplySafeArea();
  if (_localization)
    _localization->LocalizationChanged.Add<&AbstractWindowViewController::FollowLanguage>(this);
  _manager->OrientationChanged.Add<&AbstractWindowViewController::FollowOrientation>(this);
  // The screen may have been turned while the window was hidden.
  if (_orientation != _manager->Orientation()) FollowOrientation(_manager->Orientation());

  const auto showLogic = [this, afterShow](Action next) {
    const auto shown = [this, afterShow, next = std::move(next)] {
      // Sets the texts at each full show, since the language may have changed while the window did
      // not listen.
      if (_localization) FollowLanguage(_localization->GetLanguageCode());
      afterShow();
      if (next) next();
    };
    RunStep(
        "ShowLogic", [this](Action done) { ShowLogic(std::move(done)); }, shown);
  };
  if (playAnimation && ShowAnimation)
    Animate(
        *ShowAnimation, [showLogic] { showLogic({}); }, std::move(onComplete));
  else
    showLogic(std::move(onComplete));
}

void AbstractWindowViewController::Hide(bool beforePopup, bool playAnimation, Action onComplete) {
  if (!beforePopup) FinishAnimation();
  const auto done = [this, onComplete = std::move(onComplete)] {
    // The window may be gone by the time an animation ends; then AfterHide is left out, but
    // onComplete still runs.
    if (!IsGone()) RunHook("AfterHide", [this] { AfterHide(); });
    if (onComplete) onComplete();
  };
  // Before a pop-up the window only hears AfterHide: it stays shown and goes on listening, so the
  // next Show takes the short way.
  if (beforePopup || !_isShown) return done();
  _isShown = false;
  if (_localization)
    _localization->LocalizationChanged.Remove<&AbstractWindowViewController::FollowLanguage>(this);
  _manager->OrientationChanged.Remove<&AbstractWindowViewController::FollowOrientation>(this);
  const auto hideLogic = [this](Action next) {
    RunStep(
        "HideLogic", [this](Action done) { HideLogic(std::move(done)); }, std::move(next));
  };
  if (playAnimation && HideAnimation)
    Animate(
        *HideAnimation, [hideLogic] { hideLogic({}); }, done);
  else
    hideLogic(done);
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

void AbstractWindowViewController::FollowLanguage(const std::string& languageCode) {
  RunHook("ApplyLocalization", [&] { ApplyLocalization(languageCode); });
}

void AbstractWindowViewController::ApplyLocalization(const std::string&) {
  if (_localization) ArabicTransformFix(*_localization);
}

void AbstractWindowViewController::FollowOrientation(LumoScreenOrientation orientation) {
  RunHook("OnOrientationChanged", [&] { OnOrientationChanged(orientation); });
}

void AbstractWindowViewController::OnOrientationChanged(LumoScreenOrientation orientation) {
  // Show compares this with the manager's orientation. An override that does not call this method
  // keeps the old value, and is told of the same turn again at the next full Show.
  _orientation = _manager->Orientation();
  RotateSafeArea(orientation);
}

}  // namespace ui
