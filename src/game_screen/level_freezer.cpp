/*
 * Translates windows, adverts and focus into freeze factors on the followed level's model. Follow
 * subscribes to the events and Release takes the subscriptions back; in between, each handler sets
 * or clears its own factor through Set. The factors are independent, so the end of one cause
 * leaves the others in force.
 */
#include "game_screen/level_freezer.h"

#include "app/contract/i_application_focus_observer.h"
#include "core/container/project_context.h"

namespace game_screen {

using core::Service;
using puzzle::TimerFreezeFactors;
using services::AdState;

void LevelFreezer::Follow(puzzle::IBoardModel& model, ui::IWindowsManager& windows,
                          const ui::IWindowController& window) {
  // Drops what was followed before, so that a second call doesn't leave handlers on the old
  // windows.
  Release();
  _model = &model;
  _windows = &windows;
  _window = &window;
  windows.OpenWindow.Add<&LevelFreezer::OnOpenWindow>(this);
  auto& ads = Service<services::IAdsSudokuManager>();
  ads.InterstitialStateChanged.Add<&LevelFreezer::OnInterstitialStateChanged>(this);
  // An advert or a lost focus may have begun before this level, with no event to come for it, so
  // both are read now. The model has to be stored by then, because Set does nothing without one.
  if (ads.IsInterstitialShown()) Set(TimerFreezeFactors::AdsShown, true);
  auto& focus = Service<app::IApplicationFocusObserver>();
  focus.FocusChanged.Add<&LevelFreezer::OnFocusChanged>(this);
  OnFocusChanged(focus.HasFocus());
}

void LevelFreezer::Release() {
  if (_windows) _windows->OpenWindow.Remove<&LevelFreezer::OnOpenWindow>(this);
  _windows = nullptr;
  _model = nullptr;
  Service<services::IAdsSudokuManager>()
      .InterstitialStateChanged.Remove<&LevelFreezer::OnInterstitialStateChanged>(this);
  Service<app::IApplicationFocusObserver>().FocusChanged.Remove<&LevelFreezer::OnFocusChanged>(
      this);
}

void LevelFreezer::Set(TimerFreezeFactors factor, bool isFrozen) {
  if (!_model) return;
  const TimerFreezeFactors factors = _model->TimerFreezeFactors();
  _model->SetTimerFreezeFactors(isFrozen ? With(factors, factor) : Without(factors, factor));
}

void LevelFreezer::SetInterrupted(bool isInterrupted) {
  // Kept even when no level is followed.
  _isInterrupted = isInterrupted;
  Set(TimerFreezeFactors::AdsShown, isInterrupted);
}

void LevelFreezer::OnOpenWindow(ui::IWindowController* opened) {
  Set(TimerFreezeFactors::GameWindowNotOnTop, opened != _window);
}

void LevelFreezer::OnInterstitialStateChanged(AdState state) {
  if (state == AdState::showing || state == AdState::shown) Set(TimerFreezeFactors::AdsShown, true);
  // During an interruption the end of the advert leaves the clock frozen, since the way back is
  // still to come; SetInterrupted(false) lifts it.
  const bool isOver = state == AdState::closed || state == AdState::noads;
  if (isOver && !_isInterrupted) Set(TimerFreezeFactors::AdsShown, false);
}

void LevelFreezer::OnFocusChanged(bool hasFocus) {
  Set(TimerFreezeFactors::ApplicationNotFocused, !hasFocus);
}

}  // namespace game_screen
