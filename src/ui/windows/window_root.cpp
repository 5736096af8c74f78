/*
 * Plays the show and hide animations of a window and gates its touches. Run hands an animation two
 * steps, the logic and what follows it, both kept in a shared Change, so that the animation and
 * FinishAnimation may both call them and each still runs once. FindParts comes before TakeInput,
 * as it finds or adds the receiver that TakeInput switches.
 */
#include "ui/windows/window_root.h"

#include "engine/base/log.h"

namespace ui {

struct WindowRoot::Change {
  Action Logic, OnComplete;

  // Empties the step before calling it, so that a second call, even one from within the step,
  // finds nothing to do.
  static void RunOnce(Action& step) {
    if (const Action action = std::exchange(step, {})) engine::Guard("a change of windows", action);
  }
};

void WindowRoot::FindParts() {
  ShowAnimation = Owner().Get<IShowAnimation>();
  HideAnimation = Owner().Get<IHideAnimation>();
  _raycaster = Owner().Get<engine::TouchReceiver>();
  if (!_raycaster) _raycaster = &Owner().Add<engine::TouchReceiver>();
}

// Animations ------------------------------------------------------------------------------------

void WindowRoot::Animate(IShowAnimation& animation, Action showLogic, Action onComplete) {
  Run([&](Action logic, Action done) { return animation.PlayShow(logic, done); },
      std::move(showLogic), std::move(onComplete));
}

void WindowRoot::Animate(IHideAnimation& animation, Action hideLogic, Action onComplete) {
  Run([&](Action logic, Action done) { return animation.PlayHide(logic, done); },
      std::move(hideLogic), std::move(onComplete));
}

void WindowRoot::Run(const Play& play, Action logic, Action onComplete) {
  const auto change = std::make_shared<Change>();
  change->Logic = std::move(logic);
  change->OnComplete = std::move(onComplete);
  _change = change;

  const auto runLogic = [self = engine::Ref(this), change] {
    if (self) Change::RunOnce(change->Logic);
  };
  const auto complete = [self = engine::Ref(this), change] {
    if (!self) return;
    // What follows may show or hide the window again.
    if (self->_change == change) self->_change = nullptr;
    Change::RunOnce(change->OnComplete);
  };
  engine::Tween tween;
  // When playing fails, both steps are run here, so that the window still changes; a step that had
  // already run is skipped.
  if (!engine::Guard("a window's animation", [&] { tween = play(runLogic, complete); })) {
    runLogic();
    complete();
  }
  // An animation that completes within play has cleared _change already, or a newer one has taken
  // its place, whose tween must not be overwritten.
  if (_change == change) _tween = tween;
}

void WindowRoot::FinishAnimation() {
  const auto change = std::exchange(_change, {});
  if (!change) return;
  // Both _change and _tween are emptied by now, as the steps this sets off may start another
  // animation.
  std::exchange(_tween, {}).Complete();
  // One that can't be finished early leaves its steps to us, and what it still does to nobody.
  Change::RunOnce(change->Logic);
  Change::RunOnce(change->OnComplete);
}

// The rest --------------------------------------------------------------------------------------

void WindowRoot::TakeInput(bool takes) {
  if (_raycaster) _raycaster->SetEnabled(takes);
  // Nor does what was selected in it hear the keyboard any more.
  engine::Input& input = engine::Input::Get();
  // A selection in another window is left as it is.
  if (!takes && input.Selected() && input.Selected()->IsBelow(Owner())) input.Select(nullptr);
}

void WindowRoot::ApplySafeArea() {
  if (_safeArea && !_safeArea->IsApplied) _safeArea->Apply();
}

void WindowRoot::RotateSafeArea(LumoScreenOrientation orientation) {
  if (_safeArea) _safeArea->OnRotate(orientation);
}

void WindowRoot::ArabicTransformFix(const ILocalizationListener& localization) {
  Owner().SetScale({localization.IsArabic() ? -1.0f : 1.0f, 1});
}

}  // namespace ui
