/*
 * Leads a window with a view through its life: Init, showing, input, hiding and Unload. Init comes
 * first, as the other steps use the manager and the view that it sets. The flags for shown and
 * unloaded guard against repeated calls, while RunHook and RunStep surround the functions that a
 * window can override. When the screen is turned, the manager may name another view, which then
 * takes over the state of the old one.
 */
#include "ui/windows/abstract_window_controller.h"

namespace ui {

// There may be no view at the moment, so this and the questions below have an answer for that case
// too.
LumoUiMultiTouch ViewedWindowController::MultiTouch() const {
  const AbstractWindowView* view = CurrentView();
  return view ? view->MultiTouch() : LumoUiMultiTouch::Ignore;
}
bool ViewedWindowController::IsStatusBar() const {
  const AbstractWindowView* view = CurrentView();
  return view && view->IsStatusBar();
}
StatusBarStyle ViewedWindowController::StatusBar() const {
  const AbstractWindowView* view = CurrentView();
  return view ? view->StatusBar() : StatusBarStyle::Default;
}
bool ViewedWindowController::IsOneOff() const {
  const AbstractWindowView* view = CurrentView();
  return view && view->IsOneOff();
}
SafeAreaBase* ViewedWindowController::SafeArea() const {
  const AbstractWindowView* view = CurrentView();
  return view ? view->SafeArea() : nullptr;
}
engine::Node* ViewedWindowController::GetView() const {
  const AbstractWindowView* view = CurrentView();
  return view ? &view->Owner() : nullptr;
}

// Life ------------------------------------------------------------------------------------------

void ViewedWindowController::Init(IWindowsManager& manager, AbstractWindowView* view,
                                  ILocalizationListener* localization) {
  _manager = &manager;
  _localization = localization;
  SetView(*view);
  // The view lives until the end of the frame in which the window ends, and the window with it: it
  // may well be one of its own functions that has ended it.
  view->SetFinalizeCallback([self = shared_from_this()] { self->OnFinalize(); });
  // Show compares this with the manager's orientation to notice a turn that the hidden window did
  // not hear of.
  _orientation = manager.Orientation();
  OnInit();
}

void ViewedWindowController::Unload() {
  // The flag is set before the hook runs, so an Unload from within OnUnload returns at once.
  if (std::exchange(_isUnloaded, true)) return;
  RunHook("OnUnload", [this] { OnUnload(); });
  if (AbstractWindowView* view = CurrentView()) view->Unload();
  Expire();
}

void ViewedWindowController::Subscribe() {
  // Keeps the view from being subscribed twice. A current view is required from here on.
  if (IsSubscribed()) return;
  CurrentView()->Subscribe();
  BeginInput(MultiTouch(), [this] { OnSubscribe(); });
}

void ViewedWindowController::Unsubscribe() {
  if (!IsSubscribed()) return;
  RunHook("OnUnsubscribe of its view", [this] { CurrentView()->Unsubscribe(); });
  EndInput(MultiTouch(), [this] { OnUnsubscribe(); });
}

// Showing and hiding ----------------------------------------------------------------------------

void ViewedWindowController::Show(bool playAnimation, Action onComplete) {
  // The shared pointer keeps the window alive until the animation has ended. If it was unloaded
  // meanwhile, AfterShow is left out, but onComplete still runs.
  const auto afterShow = [self = shared_from_this()] {
    if (!self->_isUnloaded) self->RunHook("AfterShow", [&] { self->AfterShow(); });
  };
  if (!_isShown) FinishAnimation();
  // Asked again, because a callback of the animation just finished may have shown the window. Here
  // onComplete comes before AfterShow, whereas after OnShow it comes second.
  if (_isShown) {
    if (onComplete) onComplete();
    return afterShow();
  }
  // Set before anything can call FollowOrientation, which ignores a window that is not shown.
  _isShown = true;
  _manager->OrientationChanged.Add<&ViewedWindowController::FollowOrientation>(this);
  if (_localization) {
    _localization->LocalizationChanged.Add<&ViewedWindowController::FollowLanguage>(this);
    // A hidden window does not listen for the language, so it catches up here, before OnShow.
    FollowLanguage(_localization->GetLanguageCode());
  }
  RunStep(
      "OnShow", [=, this](Action done) { OnShow(playAnimation, std::move(done)); },
      [afterShow, onComplete = std::move(onComplete)] {
        afterShow();
        if (onComplete) onComplete();
      });
  // The screen may have been turned while the window was hidden.
  if (_orientation != _manager->Orientation()) FollowOrientation(_manager->Orientation());
}

void ViewedWindowController::Hide(bool beforePopup, bool playAnimation, Action onComplete) {
  if (!beforePopup) FinishAnimation();
  const auto done = [self = shared_from_this(), onComplete = std::move(onComplete)] {
    if (!self->_isUnloaded) self->RunHook("AfterHide", [&] { self->AfterHide(); });
    if (onComplete) onComplete();
  };
  // Beneath a popup the window still counts as shown and keeps its listeners; AfterHide and
  // onComplete run at once, as they do for a window that is hidden already.
  if (beforePopup || !_isShown) return done();
  // The state changes and the listeners go before the animation starts, so a window on its way out
  // follows neither language nor orientation.
  _isShown = false;
  if (_localization)
    _localization->LocalizationChanged.Remove<&ViewedWindowController::FollowLanguage>(this);
  _manager->OrientationChanged.Remove<&ViewedWindowController::FollowOrientation>(this);
  RunStep(
      "OnHide", [=, this](Action next) { OnHide(playAnimation, std::move(next)); }, done);
}

void ViewedWindowController::OnShow(bool playAnimation, Action onComplete) {
  CurrentView()->Show(playAnimation, std::move(onComplete));
}
void ViewedWindowController::OnHide(bool playAnimation, Action onComplete) {
  CurrentView()->Hide(playAnimation, std::move(onComplete));
}

void ViewedWindowController::FinishAnimation() {
  if (AbstractWindowView* view = CurrentView()) view->FinishAnimation();
}

// Language and orientation ----------------------------------------------------------------------

void ViewedWindowController::FollowLanguage(const std::string& languageCode) {
  RunHook("ApplyLocalization", [&] { ApplyLocalization(languageCode); });
}

void ViewedWindowController::ApplyLocalization(const std::string& languageCode) {
  if (_localization) CurrentView()->ArabicTransformFix(*_localization);
  OnLanguageChanged(languageCode);
}

void ViewedWindowController::FollowOrientation(LumoScreenOrientation orientation) {
  if (!_isShown) return;  // hidden by another listener of the same event
  // Brought up to date before the view may change: ChangeView calls Show, which would otherwise
  // see a difference and call this function again.
  _orientation = _manager->Orientation();
  RunHook("OnOrientationChanged", [&] { OnOrientationChanged(orientation); });
  RunHook("OnOrientationChanged of its view", [&] {
    AbstractWindowView& view = _manager->GetView(ViewType());
    // The swap comes first, so that it is the new view that hears of the orientation.
    if (&view != CurrentView()) ChangeView(view);
    view.OnOrientationChanged(orientation);
  });
}

void ViewedWindowController::ChangeView(AbstractWindowView& newView) {
  // Told while the old view is still the current one.
  RunHook("OnViewChange", [&] { TellViewChange(newView); });
  FinishAnimation();
  // Read before Unsubscribe ends the subscription, so that the new view gets input only if the old
  // one had it.
  const bool wasSubscribed = IsSubscribed();
  engine::Node& oldNode = CurrentView()->Owner();
  Unsubscribe();
  // Without this, Show would find the window already shown and return before it reaches the new
  // view. Hiding also removes the listeners that Show adds again.
  Hide(false, false, {});

  SetView(newView);
  Show(false, {});
  // What lies over the window stays over it.
  newView.Owner().SetSiblingIndex(oldNode.SiblingIndex() + 1);
  if (wasSubscribed) Subscribe();
}

}  // namespace ui
